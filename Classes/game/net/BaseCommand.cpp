/*
 * Turns a request into the text to be sent: the filled body is wrapped with its id and number,
 * written as JSON, logged unless it holds a secret, and packed by Encryptor. The number and any
 * further keys must be set before ToString, which takes them as they stand.
 */
#include "game/net/BaseCommand.h"

#include "base/JsonView.h"
#include "engine/core/log.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/net/Encryptor.h"

#include <algorithm>

BaseCommand::BaseCommand(_CMD_ID id) : id(id) {
    static constexpr _CMD_ID fleeting[] = {cmd::Ping,    cmd::GetTaskInfo, cmd::FinishTask,
                                           cmd::NewTask, cmd::Chat,        cmd::FinishFightStep};
    // Both flags get the same value: false for Ping, true for an id outside the list.
    canResend = canBlockPipeline = !std::ranges::count(fleeting, id);
}

void BaseCommand::AddPlayerId() { SetPlayerId(QV7UserDataSys::GetInstance()->GetSelfInfo()->getPlayerID()); }

std::string BaseCommand::ToString() const {
    Json::Value line;
    line["CMD_BODY"] = body;
    line["CMD_ID"] = id;
    line["CMD_STATUS"] = 1;
    line["CMD_TYPE"] = 1;
    line["msgno"] = msgno;
    const std::string text = writeJson(line);
    if (!holdsSecret(body)) eng::logLine("Raw String:%s", text.c_str());
    return Encryptor::B64EncCompress_Encode(text + '\n');
}

bool holdsSecret(const Json::Value& body) {
    // A command that gets a new key with a secret in it needs that key here, or its text is
    // logged.
    static constexpr const char* secrets[] = {"mobile", "upwd", "nupwd", "mvalid", "lt",   "ctoken",
                                              "gn",     "asp",  "ctid",  "gdata",  "gsign"};
    const JsonView view(body);
    return std::any_of(std::begin(secrets), std::end(secrets),
                       [&](const char* key) { return view.has(key); });
}
