#include "game/data/UI_DataSimulate.h"

#include "engine/core/clock.h"
#include "game/data/DataCalls.h"
#include "game/data/ResourceDataUtil.h"
#include "game/data/RuleInputs.h"

using namespace inputs;

UI_DataSimulate* UI_DataSimulate::getInstance() {
    static UI_DataSimulate instance;
    return &instance;
}

int64_t UI_DataSimulate::serverTime() { return eng::clk::sec() - dataCalls.timeOffset(); }
int64_t UI_DataSimulate::remainingSeconds(int64_t finish) { return finish / 1000 - serverTime(); }

int32_t UI_DataSimulate::elapsed(int64_t& lastCall) {
    int64_t now = eng::clk::sec();
    int32_t seconds = lastCall ? int32_t(now - lastCall) : 0;
    lastCall = now;
    return seconds;
}

static int64_t storageLimit(const UserCity& city, int32_t type) {
    return 10000 + sumOfBuildings(city, resource(type).storage);
}

// 1 for 100 percent. Order and single precision are the server's.
static float productionFactor(const UserCity& city, int32_t type, int32_t techPercent) {
    auto additions = UI_DataSimulate::getInstance();
    float rate = float(100 + techPercent) + additions->getCityOfficerResourceAddition();
    rate += float(mayorSkillEffect(city, resource(type).rate));
    return (rate + float(additions->calculatePolicyAdditionByType(resource(type).policy))) / 100;
}

// What the city would make in an hour with no addition; nothing once its storage is full.
static int64_t baseProduction(const UserCity& city, int32_t type) {
    bool full = city.*resource(type).stock >= storageLimit(city, type);
    return full ? 0 : 500 + sumOfBuildings(city, resource(type).production);
}

int64_t UI_DataSimulate::countcitycurrentcrop() {
    auto city = currentCity();
    if (!city) return 0;
    float factor = productionFactor(*city, ResCrop, sumOfTechs(*city, &GameInfluence::cropir));
    int64_t hourly = int64_t(float(baseProduction(*city, ResCrop)) * factor);
    hourly -= ResourceDataUtil::CalcCropConsumeRate(city);
    city->crop += hourly * elapsed(lastResource[ResCrop]) / 3600;
    if (hourly <= 0 && city->crop < 0) city->crop = 0;
    return city->crop;
}

int64_t UI_DataSimulate::countSingle(int32_t type) {
    auto city = currentCity();
    if (!city) return 0;
    float factor = productionFactor(*city, type, sumOfTechs(*city, resource(type).rate));
    float seconds = float(elapsed(lastResource[type]));
    int64_t& stock = city->*resource(type).stock;
    stock = int64_t(float(stock) + ((float(baseProduction(*city, type)) * factor) * seconds) / 3600);
    return stock;
}

int64_t UI_DataSimulate::countcitycurrentsteel() { return countSingle(ResSteel); }
int64_t UI_DataSimulate::countcitycurrentoil() { return countSingle(ResOil); }
int64_t UI_DataSimulate::countcitycurrentmetal() { return countSingle(ResMetal); }

int64_t UI_DataSimulate::countcitycurrentgold() {
    auto city = currentCity();
    if (!city) return 0;
    float seconds = float(elapsed(lastResource[ResGold]));
    bool full = city->gold >= storageLimit(*city, ResGold);
    float factor = full ? 0 : productionFactor(*city, ResGold, 0);
    float taxes = factor * float(countcitycurrentpopulation()) * float(city->tax) * seconds / 100 / 3600;
    city->gold = int64_t(float(city->gold) + taxes);
    return city->gold;
}
