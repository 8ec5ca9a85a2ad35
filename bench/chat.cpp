#include "game/data/vocabulary.h"
#include "game/net/BaseResponse.h"
#include "game/ui/group/chat/ChatPresenter.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "support/Shell.h"

#include <boost/make_shared.hpp>
#include <cstdio>
#include <ctime>
#include <malloc.h>

// The chat must not get slower or bigger with all that has been said. There is only one of it, so its young
// and its old age can't be measured in turn: of each the best of several rounds of processor time counts.

namespace {

constexpr int Round = 20; // lines; as many as a full page drops at once

struct Chat : Shell {
    void hear(int lines) {
        for (int i = 0; i < lines; ++i) {
            const auto answer = boost::make_shared<BaseResponse>();
            answer->Read(
                R"({"CMD_ID":28,"CMD_STATUS":1,"CMD_BODY":{"PLAYER_ID":2,"unick":"Penrow","cname":"Anvils","cpos":7,"cchan":2,"cmsg":"Convoy )" +
                std::to_string(100000 + heard++) + R"( leaves at nine"}})");
            presenter->ProcessCommand(answer);
            eng::Ref::freeUnheld();
        }
    }
    double millisecondsALine() {
        double best = 1e9;
        for (int round = 0; round < 10; ++round) {
            const std::clock_t start = std::clock();
            hear(Round);
            best = std::min(best, 1000. * double(std::clock() - start) / CLOCKS_PER_SEC / Round);
        }
        return best;
    }
    double megabytes() {
        rig->step();
        return double(mallinfo2().uordblks) / (1 << 20);
    }

    boost::shared_ptr<ChatPresenter> presenter = ChatPresenter::CreatePresenter();
    int heard = 0;
};

bool report(const char* name, double late, double early, double most) {
    const bool met = late / early <= most;
    std::printf("%-58s %10.3f %10.3f %7.2f %7.2f%s\n", name, late, early, late / early, most,
                met ? "" : "  MISSED");
    return met;
}

} // namespace

int main() {
    Chat chat;
    self().setPlayerID(1);
    UI_Chat::getInstance()->Show();
    UI_SocialInfo::getInstance()->showSocialInfo(UI_SocialInfo::ChatTab, UI_SocialInfo::WorldPage);
    chat.hear(100);
    const double early = chat.millisecondsALine(), small = chat.megabytes();
    chat.hear(10000 - chat.heard);
    const double late = chat.millisecondsALine(), large = chat.megabytes();
    if (!chat.shows("ui_mail:4441/4620/4669/4672/1219/100080")) return std::puts("the lines aren't shown"), 1;
    const bool quick = report("a chat line after 10,000 / after 100", late, early, 1.2);
    return report("megabytes in use after 10,000 chat lines / after 100", large, small, 1.02) && quick ? 0
                                                                                                       : 1;
}
