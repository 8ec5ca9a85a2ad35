/*
 * Lists the JSON keys that fill each officer and club record. The field after the record's name is
 * the one it is stored under. A field that is left out, such as OfficerSkill::targets, keeps its
 * default however the table is written.
 */
#include "game/data/OfficerRecords.h"

#include "game/data/TableReader.h"

KEYS(GameOfficer, otid, K(otvalue), K(otforen), K(otgender), K(otnation), K(ottype))

KEYS(GameOfficerLv, lv, K(ntexp))

KEYS(OfficerSkill, skid, K(sklv), K(name), K(desc), K(sklife), K(ski), K(atype), K(ptbuy), K(iid), K(skmt),
     K(ptsell), K(skcdt))

KEYS(GameOfficerRank, rankid, K(name), K(iid), {"inid", &Record::inid, "innum"},
     {"itemnid", &Record::itemnid, "num"}, K(iname), K(ranki), K(des), K(lvneed))

KEYS(GameOfficerStar, star, K(sgener), K(maxprop), K(prob), K(sbonus), K(sdesc), K(sari))

KEYS(GameInscription, insid, K(name), K(des), K(funcid), K(pvp), K(insreq), K(preins), K(isshow), K(img_al),
     K(img_ax), K(inst_al), K(inst_ax), K(type))

KEYS(OfficerEvent, cisid, K(type), K(cis))

KEYS(GameClubOfficerSaying, id, K(sayingtype), K(faction), K(officername), K(officerhead), K(saying))

KEYS(GameClubWaiterTalk, id, K(talk))
