#pragma once

#include "engine/ui/EditBox.h"
#include "game/ui/kit/Screen.h"

#include <cstdint>
#include <map>
#include <string>

namespace eng {
class Sprite;
} // namespace eng

// The settings screen, and the owner of what it sets: the stored choices, sound, and what the host does for
// the game (purchases, notifications, web pages).
class UI_Setting : public Single<UI_Setting>, public Screen {
public:
    static constexpr bool OfOnePlayer = false;

    void showmenu();
    void closemenu();

    // -- Stored choices
    bool GetUseMoneyNeedCheck() const; // ask before diamonds are spent
    void SetUseMoneyNeedCheck(bool ask);
    void saveserverid(int id);
    int loadserverid();
    int loadserveridForAndroid() const { return serverIdCopy; } // as last saved or loaded
    void saveguardid(int step);                                 // of the numbered tutorial
    int loadguardid() const;
    void setAEActive(bool on); // music and sound
    void setSEActive(bool on);

    // -- Sound
    void PreloadSE();
    void PlaySE(const std::string& file);
    // After a delay, run by the sprite. Of two that wait, both play the later one.
    void PlayFightSE(eng::Sprite* sprite, float delay, const std::string& file);
    void PlayFightDieSE(eng::Sprite* sprite, float delay, const std::string& file);
    void ChangeBGM(const std::string& file);
    void ChangeBGM(int mode); // 1 normal, 2 battle
    void update();            // changes the track now and then, when something calls it

    // -- What servers answer
    void onregistersuccess();
    void OnGetGift(bool success);

    // -- Purchases, by the host
    void buyProduct(const std::string& product, const std::string& user, const std::string& price,
                    const std::string& name);
    void buyProduct(int) {} // the host knows no product by a number
    void buyProductSuccessCallBack();
    void buyProductSuccessCallBackAndroid(); // the host reports
    void googleRechargeCallback(const std::string& order, const std::string& data);
    std::string rechargeOrder, rechargeData; // last reported by the host
    void runCheckRecharge();                 // every second
    void runCheckOrder();                    // every second; now and then it sends those again
    // Orders that wait for the game server's word.
    struct orderInfo {
        std::string data, sign, player;
    };
    void sendOrders() const; // the own player's, until an answer names them
    void loadCheckingOrder();
    void addCheckingOrder(const std::string& order, const std::string& data, const std::string& sign);
    void removeCheckingOrder(const std::string& order);
    const std::map<std::string, orderInfo>& checkingOrders() const { return pendingOrders; }

    // -- Notifications while the game is away, and web pages, by the host
    void ResetAllLocalNotification();
    void AddNewLocalNotification(int kind, int seconds);
    void resetNotificationBadgeNumber() {} // the host keeps no number
    void showUrl(const std::string& url);

private:
    friend class Single<UI_Setting>;
    friend class UI_Setting_Delegate;
    UI_Setting();
    void initcontrols() override;

    void createeditbox();
    void showaccountbox(int mode);
    void closeaccountbox();
    void changelabelstate(eng::EditBox* box);
    void confirmAccount();
    void redeemGift();
    void ShowNotification();
    void CloseNotification();
    static constexpr int NotificationKinds = 8;
    static std::string notificationKey(int kind); // the setting that wants it
    View notificationBox(int kind) const;

    void applySwitch() const;
    void playLater(eng::Sprite* sprite, float delay, std::string& waiting, const std::string& file);
    void refreshAfterPurchase();
    void saveOrders() const;

    View page, list, accountBox, notifications, confirm, accountEdit, passwordEdit, repeatEdit, giftEdit;
    std::string accountText, passwordText; // last typed into the account box
    bool reloadMapPending = false;
    int serverIdCopy = 0;

    bool musicOn, specialOn;
    int musicMode = 1;
    float trackCountdown = 80;
    int updateCalls = 0;
    std::string fightSoundPath, fightDieSoundPath;

    bool rechargeDone = false;
    int orderCheckCalls = 0;
    std::map<std::string, orderInfo> pendingOrders;
};

// Hears what is typed in the settings.
class UI_Setting_Delegate : public Single<UI_Setting_Delegate>, public eng::EditBoxDelegate {
public:
    void editBoxTextChanged(eng::EditBox* box, const std::string& text) override;
    void editBoxReturn(eng::EditBox* box) override;
};
