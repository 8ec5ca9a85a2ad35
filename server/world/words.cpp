/*
 * Looks up the server's sentences by id and builds replies and letters from them. The table is
 * read once, at the first call.
 */
#include "server/world/words.h"

#include "base/JsonView.h"
#include "game/data/TableReader.h"

#include <boost/algorithm/string/replace.hpp>

namespace server {

std::string words(const std::string& id, const std::string& name) {
    static const Json::Value all = readTable("table/server.bct");
    for (JsonView text : JsonView(all))
        if (text["id"].text() == id) return boost::replace_all_copy(text["value"].text(), "%s", name);
    // An unknown id comes back as its own text.
    return id;
}

std::string replyTo(const std::string& nick, int64_t choice) {
    constexpr int Replies = 4;
    // A choice of 6 gives reply2. It must not be negative: -1 would ask for reply-1.
    return words("reply" + std::to_string(choice % Replies), nick);
}

Mail gifts(const std::string& title, const std::string& text, std::vector<int32_t> items) {
    return {.msender = words("headquarters"),
            .mtitle = title,
            .mcontent = text,
            .mtype = Mail::System,
            .items = std::move(items)};
}

} // namespace server
