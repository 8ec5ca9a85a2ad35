/*
 * Shows what the player has received, or which functions have opened, as a grid of entries on one
 * panel. The public methods turn a table row, a map, a list or a help id into descriptions. start
 * then opens the panel with a fitting title, a template is cloned and filled for each description,
 * and fill lays out the copies and sizes the panel around them. start has to come before the
 * entries, because the templates belong to the loaded layout.
 */
#include "game/ui/dialogs/UI_Reward.h"

#include "game/ui/figures/item.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/functions.h"

namespace {

// -- What the goods are called and look like

struct GoodLook {
    // `name` is a key into the "reward" texts, not the word that the player reads.
    const char *name, *icon;
};
const std::map<int, GoodLook> goods = {
    {UI_Reward::Crop, {"grain", "ui_hud/hud_grain.png"}},
    {UI_Reward::Steel, {"steel", "ui_hud/hud_steel.png"}},
    {UI_Reward::Metal, {"metal", "ui_hud/hud_metal.png"}},
    {UI_Reward::Oil, {"oil", "ui_hud/hud_oil.png"}},
    {UI_Reward::Gold, {"gold", "ui_hud/hud_gold.png"}},
    {UI_Reward::Diamond, {"diamond", "ui_hud/hud_diamond_yellow.png"}},
    {UI_Reward::Honour, {"honor", "ui_hud/honor.png"}},
    {UI_Reward::Favour, {"haogan", "sale/haogan.png"}},
    {UI_Reward::SkillPoint, {"skillpoint", "sale/skillpoint.png"}},
    {UI_Reward::PolicyHours, {"policytime", "sale/policy.png"}},
    {UI_Reward::Population, {"population", "ui_hud/hud_population.png"}},
};

constexpr float Step = 270, RowHeight = 300; // from entry to entry

} // namespace

eng::UiLayer* UI_Reward::stage() const { return hub().rewardLayer; }

void UI_Reward::initControls() {
    panel = ui[4000];
    title = panel[2000];
    content = panel[1000];
    close = panel[3000];
    close.onTap([this] { CloseMenu(); });
}

void UI_Reward::CloseMenu() { unload(); }

// -- What was received

std::string UI_Reward::iconOf(int good) { return goods.contains(good) ? goods.at(good).icon : ""; }

void UI_Reward::ShowResourceAndEquipReward(const std::vector<RewardInfo>& rewards) {
    if (!start("reward/word2.png")) return;
    std::vector<View> entries;
    for (const RewardInfo& reward : rewards) entries.push_back(rewardEntry(reward));
    fill(entries, 20000);
}

void UI_Reward::ShowRewardByInfluence(int influence) {
    const GameInfluence* gives = tables().GetGameInfluenceByID(influence);
    if (!gives) return;
    const RewardInfo all[] = {
        {RewardInfo::Resource, Crop, gives->crop},         {RewardInfo::Resource, Steel, gives->steel},
        {RewardInfo::Resource, Oil, gives->oil},           {RewardInfo::Resource, Metal, gives->metal},
        {RewardInfo::Resource, Gold, gives->gold},         {RewardInfo::Resource, Diamond, gives->money},
        {RewardInfo::Resource, Honour, gives->ihonor},     {RewardInfo::Item, gives->iitem, gives->iinum},
        {RewardInfo::Army, gives->iarmy, gives->ianum},    {RewardInfo::Resource, Favour, gives->icc},
        {RewardInfo::Resource, Population, gives->cpeople}};
    std::vector<RewardInfo> rewards;
    // A resource counts when its amount isn't 0, an item or army when its id isn't 0. A row with
    // 500 gold and no item id yields the gold alone.
    for (const RewardInfo& reward : all)
        if (reward.kind == RewardInfo::Resource ? reward.amount : reward.id) rewards.push_back(reward);
    if (rewards.empty()) return;
    ShowResourceAndEquipReward(rewards);
    // Reached only when the row gives something, so an empty one refreshes nothing.
    refreshCity(section::CityState);
}

void UI_Reward::ShowRewardByItemMap(const std::map<int, int>& items) {
    std::vector<RewardInfo> rewards;
    for (const auto& [item, count] : items) rewards.push_back({RewardInfo::Item, item, count});
    if (!rewards.empty()) ShowResourceAndEquipReward(rewards);
}

void UI_Reward::ShowRewardByItemList(const std::vector<int>& items) {
    // Equal items share one entry: 7, 5, 5 becomes two of 5 and one of 7, in order of id.
    std::map<int, int> counts;
    for (int item : items) ++counts[item];
    ShowRewardByItemMap(counts);
}

// -- Functions that have opened

void UI_Reward::ShowFunctionByHelpId(int helpId) {
    std::vector<FunctionInfo> opened;
    // Several ways may carry the same help id, and each of them gets its own entry.
    for (const function::Way& way : function::all())
        if (way.function == helpId)
            opened.push_back({"ui_new/ui_newicon/" + std::string(way.icon) + ".png",
                              "ui_text/" + std::string(way.title) + ".png"});
    if (!opened.empty()) ShowFunctionReward(opened);
}

void UI_Reward::ShowFunctionReward(const std::vector<FunctionInfo>& functions) {
    if (!start("reward/word3.png")) return;
    std::vector<View> entries;
    for (const FunctionInfo& function : functions) entries.push_back(functionEntry(function));
    fill(entries, 10000);
}

// -- Entries

View UI_Reward::copyOf(int model) const {
    const View entry = content[model]->clone();
    entry.show();
    return entry;
}

View UI_Reward::rewardEntry(const RewardInfo& reward) const {
    if (reward.kind == RewardInfo::Item) return itemEntry(reward.id, reward.amount);
    if (reward.kind == RewardInfo::Army) {
        // The reward's id leaves out the side; the player's faction added to it gives the id for
        // both the table and the icon. A unit missing from the table keeps the template's name.
        const int id = self().getPlayerFaction() + reward.id;
        const GameArmy* army = tables().GetGameArmyByID(id);
        return goodEntry(army ? army->aname : "", unitIcon(id), reward.amount);
    }
    const auto good = goods.find(reward.id);
    // An unknown good still shows its amount, with the template's name and picture.
    if (good == goods.end()) return goodEntry("", "", reward.amount);
    return goodEntry(text("reward", good->second.name), good->second.icon, reward.amount);
}

View UI_Reward::goodEntry(const std::string& name, const std::string& icon, int amount) const {
    const View entry = copyOf(100);
    if (!icon.empty()) entry["10/1"].picture(icon); // what is unknown keeps the template's
    if (!name.empty()) entry["20/2"].text(name);
    entry["20/1"].text("*" + std::to_string(amount));
    return entry;
}

View UI_Reward::itemEntry(int item, int amount) const {
    const View entry = copyOf(200), frame = entry[10], words = entry[20];
    // Written before the table is asked, so an unknown item shows its amount as well.
    words[2].text("*" + std::to_string(amount));
    if (tables().GetGameItemByID(item))
        showItem({.picture = frame[3], .frame = frame, .glow = frame[2], .mark = frame[1], .name = words[1]},
                 item);
    return entry;
}

View UI_Reward::functionEntry(const FunctionInfo& function) const {
    const View entry = copyOf(300);
    entry["10/1"].picture(function.title);
    entry["10/2"].picture(function.icon);
    return entry;
}

// -- The panel

bool UI_Reward::start(const char* titlePicture) {
    // A panel that is already up stays as it is, and the new call shows nothing.
    if (isLoaded() || !show()) return false;
    title[1].picture(titlePicture);
    return true;
}

void UI_Reward::fill(const std::vector<View>& entries, int firstTag) {
    // Rows are filled evenly, with at most 6 entries in each: 6 entries make two rows of 3, 7 make
    // rows of 4 and 3, and 13 make 5, 5 and 3. An empty list gives perRow 0, but the loop that
    // divides by it doesn't run then.
    const int count = int(entries.size()), rows = count / 6 + 1, perRow = (count + rows - 1) / rows;
    const eng::Size area{Step * float(perRow), RowHeight * float(rows)};
    content->setSize(area);
    for (int i = 0; i < count; ++i) {
        const View entry = entries[size_t(i)];
        const int row = i / perRow, place = i % perRow;
        // Counted from the middle of the content. Two rows of 4 cover 1080 by 600, so the first
        // entry stands at (-500, 50), the next at (-230, 50) and the second row at -250.
        entry->setPos({-area.w / 2 + 40 + Step * float(place), area.h / 2 - 250 - RowHeight * float(row)});
        if (place == perRow - 1 || i == count - 1) entry.optional(30).hide(); // the line between two
        // These tags start at 10000 or 20000, well away from the templates 100, 200 and 300 in the
        // same parent.
        content->addChild(entry.widget(), 0, firstTag + i);
    }

    // More than two rows fit the screen only when they are smaller and stand closer to title and button.
    const bool crowded = rows > 2;
    // One row makes the panel 730 high and two make it 1030. Three rows are 900 high and shrink by
    // 760 / 900, about 0.84, in a panel that stays at 1060 for any larger number.
    const float scale = crowded ? 760 / area.h : 1, height = crowded ? 1060 : 430 + area.h;
    content->setScale(scale);
    content->setPos({0, crowded ? -24.f : 0.f});
    // 1100 is wide enough for three in a row and each further one adds a scaled step: 4 at full
    // size give 1370.
    const eng::Size size{1100 + Step * scale * float(std::max(perRow - 3, 0)), height};
    panel->setSize(size);
    // Title and button keep their distance from the upper and lower edge: at a height of 730 they
    // stand at 257 and -235.
    title->setPos({0, height / 2 - (crowded ? 80 : 108)});
    close->setPos({0, (crowded ? 70 : 130) - height / 2});
    CommmonOp::ShowSmallLayoutCommon(panel);
    // The point is the upper left corner of a panel centred on (960, 540): 1100 by 730 gives (410,
    // 905).
    CommmonOp::getInstance()->ShowRewardParticle(ui.widget(), size, {960 - size.w / 2, size.h / 2 + 540},
                                                 1.5f);
}
