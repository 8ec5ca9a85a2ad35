#include "game/net/BaseCommand.h"

#include "base/JsonView.h"
#include "engine/core/log.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"

#include <algorithm>

void BaseCommand::AddPlayerId() {
    AddCommandBody("PLAYER_ID", QV7UserDataSys::GetInstance()->GetSelfInfo()->getPlayerID());
}

std::string BaseCommand::ToString() const {
    Json::Value line;
    line["CMD_BODY"] = body;
    line["CMD_ID"] = id;
    line["CMD_STATUS"] = 1;
    line["CMD_TYPE"] = 1;
    line["msgno"] = msgno;
    const std::string text = writeJson(line);
    if (!holdsSecret(body)) eng::logLine("Raw String:%s", text.c_str());
    return text + '\n';
}

bool holdsSecret(const Json::Value& body) {
    static constexpr const char* secrets[] = {"upwd", "nupwd", "mvalid", "lt",    "ctoken",
                                              "gn",   "asp",   "ctid",   "gdata", "gsign"};
    const JsonView view(body);
    return std::any_of(std::begin(secrets), std::end(secrets),
                       [&](const char* key) { return view.has(key); });
}
