/*
 * Pairs the columns of the campaign, practice and dialogue tables with the fields of their
 * records, one KEYS list for each record. The armies myal and eyal name aid and anum as well,
 * since they hold units with their numbers.
 */
#include "game/data/BattleRecords.h"

#include "game/data/TableReader.h"

KEYS(GameBattle, battleid, K(camp), K(name), K(subname), K(time), K(target), K(topic), K(key), K(task),
     K(coordinater), K(subcoordinater), K(type), K(dialogue), K(helpid), K(image), K(ahonor), K(item))

KEYS(GameCampaignTroop, battleid, K(battletype), K(name), {"myal", &Record::myal, "aid", "anum"},
     {"eyal", &Record::eyal, "aid", "anum"}, K(camp), K(myoffi), K(eyoffi))

KEYS(GameBattleArrow, id, K(battleid), K(x), K(y), K(width), K(height), K(stencilX), K(stencilY), K(delay),
     K(movedelay), K(inv))

KEYS(GameDeltaLevelRate, delta, K(fhrate), K(ferate), K(phrate), K(perate))

KEYS(GamePractice, gridlv, K(money), K(exp), K(honor), K(name), K(time))

KEYS(GameDialogue, id, K(name), K(img), K(dia))
