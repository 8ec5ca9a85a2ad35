#pragma once

#include "engine/scene/Particles.h"
#include "game/ui/kit/Single.h"
#include "game/ui/kit/View.h"

#include <cstdint>
#include <list>
#include <map>
#include <string>
#include <vector>

namespace eng {
class ImageView;
class Widget;
} // namespace eng

// What many screens do alike.
class CommmonOp : public Single<CommmonOp> {
public:
    // -- Texts

    // Kinds of typed text. Lengths are counted in UTF-16 units, as getRealCharacterNumInString does.
    enum InputType {
        NickOrGroupName,
        PhoneNumber,
        PasswordText, // 6 to 18 letters and digits
        FreeText,
        BoundedText,
        CityName,
        NotEmpty,
        AccountText // 6 to 12 letters and digits
    };
    // `maxLength` 0: any. An empty text is never valid.
    static bool checkInputValidity(const std::string& text, int kind, int maxLength);
    static int getRealCharacterNumInString(const std::string& text); // 0 also when it is no UTF-8

    // `count` characters from character `start` on; all that is left when there are fewer.
    static std::string utf8_substr(const std::string& text, unsigned long start, unsigned long count);
    static std::string Trim(const std::string& text);
    static void string_replace(std::string& text, const std::string& from, const std::string& to);

    // Local time: format 1 "07:05:09", 2 "07:05", 3 "3-8 07:05:09".
    static std::string TimeToString(int64_t milliseconds, int format, bool = false);
    static std::string LeftTimeToString(int64_t seconds); // "01:02:05"

    // -- Widgets

    // The small panel pops in.
    static void ShowSmallLayoutCommon(View panel);
    // A row of digit pictures. Kind 1 green, 2 red, 3 white, 4 ranks, else the power of a player. Sign 1
    // puts a minus in front, 2 a plus. alignX: 0 begins at x 0, 0.5 is centred on it, 1 ends there.
    static eng::Widget* GetArtNumbers(int value, int kind, int sign, float alignX);

    // Sparkles run round a rectangle whose upper left corner is given, in the widget's box.
    void ShowRewardParticle(eng::Widget* widget, eng::Size size, eng::Point corner, float seconds);
    void HideRewardParticleCallback();
    static void controlshowMonthCardParticle(eng::Widget* widget, bool show);

    // The eight abilities of a player, 0 to 100, as an octagon; with the player's own behind it.
    static void AddPlayerAbilityMap(const std::list<float>& values, eng::ImageView* view);
    static void AddPlayerAbilityMapAndSelf(const std::list<float>& values, const std::list<float>& own,
                                           eng::ImageView* view);

    // Tabs with rows that unfold below them: closes one tab and opens another. 0 when the lists don't agree.
    static int ChangeTabInWideScreen(const std::vector<View>& tabs, const std::vector<View>& rows,
                                     const std::vector<int>& rowsPerTab, int openTab, int closeTab);

    // A note of "table/note.bct" that fades in and out over the widget's upper edge.
    void ShowNote(int id, eng::Widget* widget);

    // -- The opening animation

    void CallOpeningAnimationSystem() {} // there is none
    static void FinishOpeningAnimation();
    bool openingFinished = false;

private:
    friend class Single<CommmonOp>;
    CommmonOp() = default;
    void InitNoteMap();

    eng::Ptr<eng::Particles> sparkles[2];
    std::map<int, std::string> notes;
    bool notesLoaded = false;
};
