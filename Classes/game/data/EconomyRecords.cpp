/*
 * Pairs the columns of the building, influence and policy tables with the fields of their records.
 * Each list begins with the number of the row itself, bid, iid or id. Buildings and policies also
 * carry an iid, which leads to the GameInfluence with their effects. K is given one name for field
 * and column alike, so a field can't be renamed without regard to the table.
 */
#include "game/data/EconomyRecords.h"

#include "game/data/TableReader.h"

// series and blv have columns of their own, though bid holds both: 10103 is level 3 of series 101.
// The table has to keep the three in step.
KEYS(GameBuilding, bid, K(series), K(blv), K(bname), K(bdesc), K(bimage), K(btype), K(bftime), K(bdep),
     K(bccrop), K(bcsteel), K(bcoil), K(bcmetal), K(bcgold), K(bcnec), K(bhpopu), K(iid), K(bcpopu), K(bhds),
     K(bpid))

KEYS(GameInfluence, iid, K(iname), K(idesc), K(cropi), K(steeli), K(metali), K(oili), K(goldi), K(cropir),
     K(steelir), K(metalir), K(oilir), K(goldir), K(mcrop), K(msteel), K(mmetal), K(moil), K(mgout),
     K(mpeople), K(pratea), K(mwdspace), K(wda), K(mdefunit), K(matroop), K(mcity), K(mwres), K(mtroops),
     K(moffunit), K(moffunita), K(ibsa), K(irsa), K(itsa), K(mspeed), K(isa), K(imcca), K(imoca), K(ica),
     K(iaaa), K(iaa), K(ira), K(iahp), K(tdefa), K(mires), K(wdrec), K(ihwar), K(iala), K(crop), K(steel),
     K(metal), K(oil), K(gold), K(money), K(ihonor), K(cpeople), K(icc), K(iarmy), K(ianum), K(iitem),
     K(iinum), K(irear), K(imilit), K(iwis), K(mtwait), K(vipexp), K(mrbding), K(mgouta), K(mpeoplea),
     K(mdefunita), K(mronum), K(mofficer), K(mbuild), K(mdwait), K(mwdis), K(idetail), K(mwdura), K(wdra),
     K(mgold), K(nuclear), K(offsd), K(effdura), K(efftar), K(fftime), K(ide), K(icpos), K(iccon), K(iana),
     K(iada), K(iasa), K(mtrain), K(ioo), K(iod), K(freeWar), K(self))

KEYS(GamePolicy, id, K(name), K(desc), K(icon), K(type), K(price), K(cdbase), K(cdaddi), K(iid), K(cid),
     K(cnn), K(bn), K(dn), K(tn), K(hn), K(ccn), K(cn))
