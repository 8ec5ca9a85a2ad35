#pragma once

#include "game/ui/Single.h"

#include <string>

// The settings screen, the stored settings, sound, and the host's purchases.
class UI_Setting : public Single<UI_Setting> {
public:
    void showmenu();
    void PreloadSE();
    void PlaySE(const std::string& file);
    void ChangeBGM(int mode);
    int loadserverid();
    int loadserveridForAndroid() const;
    void saveserverid(int id);
    int loadguardid();
    void saveguardid(int step);
    bool GetUseMoneyNeedCheck() const;
    void onregistersuccess();
    void OnGetGift(bool success);
    void ResetAllLocalNotification();
    void buyProduct(const std::string& product, const std::string& user, const std::string& price,
                    const std::string& name);
    void buyProductSuccessCallBack();
    void buyProductSuccessCallBackAndroid();
    void loadCheckingOrder();
    void removeCheckingOrder(const std::string& order);
    void runCheckRecharge();
    void runCheckOrder();
    void showUrl(const std::string& url);
};
