/*
 * Shared UI and text helpers whose `return {}` takes its meaning from the result type: false for
 * bool, 0 for int, an empty string, or a null widget pointer. The void helpers leave the widgets
 * they are given untouched.
 */
#include "game/ui/CommmonOp.h"

bool CommmonOp::checkInputValidity(const std::string&, int, int) { return {}; }
int CommmonOp::getRealCharacterNumInString(const std::string&) { return {}; }
std::string CommmonOp::utf8_substr(const std::string&, unsigned long, unsigned long) { return {}; }
// The result is a new empty string, not the input: Trim("abc") yields "".
std::string CommmonOp::Trim(const std::string&) { return {}; }
// The first string is the in-out argument and keeps its text.
void CommmonOp::string_replace(std::string&, const std::string&, const std::string&) {}
std::string CommmonOp::TimeToString(int64_t, int, bool) { return {}; }
std::string CommmonOp::LeftTimeToString(int64_t) { return {}; }
void CommmonOp::ShowSmallLayoutCommon(eng::Widget*) {}
// Null for any number, so test the result before adding it to a parent.
eng::Widget* CommmonOp::GetArtNumbers(int, int, int, float) { return {}; }
void CommmonOp::ShowRewardParticle(eng::Widget*, eng::Size, eng::Point, float) {}
void CommmonOp::HideRewardParticleCallback() {}
void CommmonOp::controlshowMonthCardParticle(eng::Widget*, bool) {}
void CommmonOp::AddPlayerAbilityMap(const std::list<float>&, eng::ImageView*) {}
void CommmonOp::AddPlayerAbilityMapAndSelf(const std::list<float>&, const std::list<float>&,
                                           eng::ImageView*) {}
int CommmonOp::ChangeTabInWideScreen(const std::vector<eng::Widget*>&, const std::vector<eng::Widget*>&,
                                     const std::vector<int>&, int, int) {
    return {};
}
void CommmonOp::ShowNote(int, eng::Widget*) {}
void CommmonOp::FinishOpeningAnimation() {}
void CommmonOp::InitNoteMap() {}
