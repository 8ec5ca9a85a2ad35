#pragma once

#include "game/ui/kit/Rows.h"

#include <array>
#include <cstdint>

// Sends goods from the capital to another of the player's cities; a page of the city panel.
class ResourceTransportMenu {
public:
    void bind(View page, View sendButton);
    void initializeView();
    void DoSelectCity(); // the chosen city's data have come
    void OnSuccess();
    void OnRefusal(); // the player may choose anew

private:
    static constexpr int Goods = 5;

    void listCities();
    bool hasTarget();
    void onCitylistLabelTouch(int64_t id);
    void requestCityResource();
    void setOperationEnabled(bool on) const;
    void setAllSliderZero();
    void setAmount(int good, int64_t amount);
    void onSliderChange(int good, int percent);
    void onInputImageTouch(int good);
    void OnLabelChanged(int good, int64_t amount);
    void onConfirmBtnTouch(View sender);
    void doTransport();

    View page, send, head;
    Rows cities;
    int64_t target = 0;
    std::array<int64_t, Goods> stocks{}, amounts{}; // crop, steel, oil, metal, gold
};
