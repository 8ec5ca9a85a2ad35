/*
 * Measures turning the text of a long replay into frames against parsing the same text with
 * jsoncpp alone. The text comes from a battle fought once with the game's own tables and turns, so
 * the tables must be loaded before it is made. The number of frames is kept from the timed work
 * and checked at the end.
 */
#include "bench/Bench.h"

#include "engine/core/files.h"
#include "game/data/QV7GameDataSys.h"
#include "game/fight/model/readReports.h"
#include "server/commands/FightShapes.h"
#include "support/folders.h"

#include <json/reader.h>
#include <memory>

namespace {

// The answer that tells a siege in which all 33 slots last for 40 turns.
std::string longestReplay(const QV7GameDataSys& tables) {
    server::Fight siege{.btype = server::Fight::Siege};
    fight::Battle& battle = siege.battle;
    for (int slot = 0; slot < fight::LineSlots; ++slot) {
        // Field slots take the kinds 301 to 313 in turn, counted afresh for each side, and the
        // slots after them go on from 315. Kind 305 becomes army 30501 for an attacker and 30502
        // for a defender.
        const int kind =
            slot < fight::FieldSlots ? 301 + slot % fight::SideSlots % 13 : 315 + slot - fight::FieldSlots;
        battle.at(slot) = {.army = kind * 100 + (fight::attacks(slot) ? 1 : 2), .count = 300000};
    }
    battle.attacker.officer.skills = {1015, 1025};
    battle.defender.officer.skills = {1125};
    const fight::Additions tough{.range = 1000, .hitPoints = 20000};
    fight::drawUp(tables, battle, tough, tough);
    // playTurn has to advance battle.turn, or this never ends. As battle refers into siege, each
    // recorded shape and the final report see the state after the turn.
    while (battle.turn < fight::LastTurn)
        siege.turns.append(recordedTurnShape(siege, fight::playTurn(tables, battle)));
    return writeJson(fightReport(siege));
}

} // namespace

int main() {
    eng::files::setPackage(packageFolder());
    QV7GameDataSys& tables = *QV7GameDataSys::GetInstance();
    tables.InitArmyData();
    tables.InitGameData();
    const std::string text = longestReplay(tables);

    size_t frames = 0;
    const auto toFrames = [&] {
        Json::Value body;
        parseJson(text, body);
        // A new report for each run, so that frames of earlier runs cannot add to the count.
        ReplayReport report;
        fight::readReplay(body, report);
        report.PrepareFrames();
        frames = report.frames.size();
    };
    const auto parse = [&] {
        Json::CharReaderBuilder settings;
        settings["collectComments"] = false;
        Json::Value body;
        std::unique_ptr<Json::CharReader>(settings.newCharReader())
            ->parse(text.data(), text.data() + text.size(), &body, nullptr);
    };
    const int status =
        bench::run({{"replay of 40 turns, 33 slots, to frames / jsoncpp alone", 1.5, toFrames, parse}});
    // With 40 turns and 33 slots there must be more than 1320 frames. A shorter fight would make
    // the timing meaningless, so it fails whatever the timing says.
    return frames > fight::LastTurn * fight::LineSlots ? status : 1;
}
