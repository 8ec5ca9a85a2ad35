/*
 * Holds the one context of the process, made on first use, and writes its server time as text,
 * alone or behind the player's id.
 */
#include "game/net/GameContext.h"

#include "engine/core/log.h"
#include "game/net/Encryptor.h"

GameContext& GameContext::GetInstance() {
    static GameContext instance;
    return instance;
}

std::string GameContext::timeText() const {
    char text[80];
    // Braces evaluate from left to right before the string is built, so strftime has filled the
    // buffer by then and its result is the length.
    return {text, std::strftime(text, sizeof text, "%Y-%m-%d %T", &serverTime)};
}

std::string GameContext::GetServerTimestamp() const {
    const std::string text = timeText();
    eng::logLine("=========================%s", text.c_str());
    return text;
}

std::string GameContext::GetEncryptTimestamp() const {
    return player ? Encryptor::B64EncCompress_Encode(std::to_string(player->id) + "-" + timeText()) : "";
}
