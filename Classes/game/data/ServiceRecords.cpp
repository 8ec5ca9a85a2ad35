/*
 * Lists the table keys of servers, tutorial steps, wiki texts, illegal names and notices for
 * loadRecords.
 */
#include "game/data/ServiceRecords.h"

#include "game/data/TableReader.h"

KEYS(GameServer, svid, K(svip), K(svport), K(svname), K(svtype), K(cport), K(fsvip))

KEYS(GameGuide, id, K(text), K(finish), K(earea))

KEYS(GameWiki, id, K(cont1))

KEYS(GameIllegalName, nameid, K(namestr))

KEYS(GameNotice, id, K(type), K(title), K(content), K(sender), K(date))
