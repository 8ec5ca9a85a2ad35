/*
 * Lists the table keys of goods, VIP levels and shops, and picks the folder of an item's picture.
 * In GameEmall, item, army and policy each join two table lists, ids under one key and counts
 * under another.
 */
#include "game/data/ShopRecords.h"

#include "game/data/TableReader.h"

KEYS(GameItem, id, K(name), K(desc), K(itemi), K(type), K(title), K(eqpart), K(sellpr), K(iid), K(istar),
     K(amount), K(avllv), K(teffe), K(istari))

KEYS(GameTier, tierid, K(tedes), K(teitem), K(teiid))

KEYS(GameVip, id, K(lv), K(desc), K(active), K(nlvsd), K(vipnr), K(pid), K(vpid))

KEYS(GameEmall, id, K(name), K(icon), K(type), K(cost), K(cstr), K(diamond), K(date), K(diamondpd), K(goldpd),
     K(croppd), K(steelpd), K(oilpd), K(metalpd), K(favorpd), K(skillpd), {"item", &Record::item, "itemn"},
     {"army", &Record::army, "armyn"}, {"policy", &Record::policy, "policyn"}, K(fgstr), K(insn), K(gold),
     K(iid), K(fgid))

KEYS(GameGoldShop, id, K(slot), K(pref), K(lref), K(itemadd), K(tref))

std::string GameItem::getItemImage() const {
    constexpr int material = 4, broken = 4;
    // These types get the bare file name, with no folder before it.
    if (type >= 10 && type <= 13) return itemi;
    // Type 4 goes to "items/" only with title 4; with title 3 it goes to "sale/".
    const bool worn = type == 2 || type == 15 || (type == material && title == broken);
    return (worn ? "items/" : "sale/") + itemi;
}
