/*
 * Turns a stored line into display text: a shared report by its description, other lines by their
 * own words, both flattened by oneLine.
 */
#include "game/data/SocialChatMsgInfo.h"

#include "game/data/vocabulary.h"
#include "game/intel/IntelSystemUtil.h"
#include "game/ui/group/groupWords.h"

bool SocialChatMsgInfo::isOwn() const { return sender.id == self().getPlayerID(); }

std::string SocialChatMsgInfo::shownText() const {
    const bool shared = IntelSystemUtil::isCommand(text, IntelSystemUtil::ShareTag);
    return oneLine(shared ? IntelSystemUtil::ParseShareCmdDescription(text) : text);
}

// A line without a nick gives one blank, which clears the ticker.
std::string SocialChatMsgInfo::tickerText() const {
    return sender.nick.empty() ? " " : oneLine(sender.nick, LongestNick) + ": " + shownText();
}
