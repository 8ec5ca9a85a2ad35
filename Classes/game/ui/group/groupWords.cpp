/*
 * Words for titles, posts and ages, and the flattening of text that other players wrote. A title
 * code is split into table id and number: 30012 is title 12 with number 3.
 */
#include "game/ui/group/groupWords.h"

#include "base/utf8.h"
#include "game/data/TitleRecords.h"
#include "game/data/vocabulary.h"
#include "game/ui/kit/words.h"

template<class Title> static std::string nameOf(const Title* title, int64_t number) {
    return title ? titleText(title->dname, int(number)) : "-";
}

std::string groupTitleText(int64_t code) {
    return nameOf(tables().GetGameGroupDesignationByID(int32_t(code % 10000)), code / 10000);
}

std::string playerTitleText(int64_t code) {
    return nameOf(tables().GetGameDesignationByID(int32_t(code % 10000)), code / 10000);
}

std::string postText(int post, const std::string& unknown) {
    const GameGuildPost* record = tables().GetGameGuildPost(post);
    return record ? record->name : unknown;
}

std::string ageText(int64_t seconds) {
    // The limits are exclusive: 3600 seconds still read as 60 minutes, 7300 as 2 hours. Less than
    // a minute counts as 1.
    if (seconds > 86400) return std::to_string(seconds / 86400) + text("item", "daysago");
    if (seconds > 3600) return std::to_string(seconds / 3600) + text("item", "hoursago");
    return std::to_string(std::max<int64_t>(seconds / 60, 1)) + text("item", "minitesago");
}

std::string oneLine(const std::string& words, size_t longest) {
    std::string line;
    for (std::string_view rest = words; !rest.empty();) {
        // Counts characters, not bytes. The dots come only when something is left over, and are
        // added beyond the limit.
        if (!longest--) return line + "...";
        const utf8::Character next = utf8::take(rest);
        line += next.printable ? next.bytes : " ";
    }
    return line;
}
