/*
 * Condenses the table of technologies, which has a record per level, into one entry per series
 * with the group's progress in it.
 */
#include "game/ui/group/GroupResearch.h"

#include "game/data/vocabulary.h"
#include "game/ui/group/groups.h"

std::vector<GroupResearch> GroupResearch::all() {
    std::vector<GroupResearch> list;
    const UserClub* group = groups::own();
    if (!group) return list;
    // The last digit of the designation is the title's level: 23 counts as 3.
    const int title = group->designation % 10;
    for (const auto& [id, tech] : tables().All<GameGroupTech>()) {
        // A new series starts where the series number changes. This needs the table to keep the
        // levels of a series together and rising, since `first` is the first one met and `current`
        // the last one reached.
        if (list.empty() || list.back().first->series != tech.series)
            list.push_back({.first = &tech, .current = &tech, .locked = title < tech.glv});
        GroupResearch& series = list.back();
        if (series.locked) continue;
        std::tie(series.level, series.experience) = group->getGroupTechExp(tech.series);
        // At level 2 the records of levels 1 and 2 each become `current` in turn, and that of
        // level 3 decides whether the series waits for a higher title.
        if (tech.lv <= series.level) series.current = &tech;
        if (tech.lv == series.level + 1) series.waits = title < tech.glv;
    }
    return list;
}
