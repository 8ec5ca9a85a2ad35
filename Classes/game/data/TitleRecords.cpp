/*
 * Ties four record types to their table columns: a KEYS line names the type, then its identifying
 * field, then each remaining field in K(), in an order that may differ from the struct's.
 */
#include "game/data/TitleRecords.h"

#include "game/data/TableReader.h"

KEYS(GameDesignation, did, K(dname), K(dlv), K(honor), K(diid), K(dtype))

KEYS(GameGroupDesignation, did, K(dname), K(honor), K(ppl), K(r2cbn), K(r2cb), K(d2cbn), K(d2cb), K(dtype),
     K(diid), K(dlv), K(unlock), K(r2cbb), K(d2cbt))

KEYS(GameGuildPost, postid, K(name), K(changedes), K(type), K(maxnum), K(needcon), K(invite), K(approve),
     K(exit), K(dissolve), K(kickoff), K(appchief), K(appadc), K(appelite), K(resign), K(depose), K(appcap),
     K(team), K(tactic), K(board), K(report), K(diplo))

KEYS(GameGroupTech, id, K(series), K(lv), K(tlv), K(glv), K(needcb), K(nextcb), K(iid), K(spinf), K(icon),
     K(name), K(desc), K(unlockdesc), K(sptype))
