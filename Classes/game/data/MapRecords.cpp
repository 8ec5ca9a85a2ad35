/*
 * Ties the fields of each map record to the JSON keys of its table. The field after the record's
 * name is what it is stored under.
 */
#include "game/data/MapRecords.h"

#include "game/data/TableReader.h"

KEYS(GameCity, cityid, K(citytype), K(cityname), K(appe), K(cityLv), K(faction))

KEYS(GameWild, tcid, K(ttype), K(tlv), {"ttc", &Record::ttc, "id", "num"})

KEYS(GameGridInfo, grtype, K(grname), K(gotype), K(gobase), K(goaddi), K(goilwt), K(gspwt), K(gotname),
     {"goitem", &Record::goitem, "goiid", "goip"})

KEYS(GameGroupMap, id, K(posx), K(posy), K(regionid), K(open), K(name))

KEYS(GameNpcCity, bid, K(cname), K(iid), K(itemid), K(stype))
