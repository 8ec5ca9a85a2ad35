/*
 * Takes the answers that wait on the game, fight and chat connections after each frame and hands
 * them to their presenters itself, some of them spoiled. An answer is damaged in a copy of its
 * body, either at a few random spots or in many numbers at once, and then written and read again
 * as a new response. What was delivered is kept by line, so that it can come a second time. The
 * seed decides it all, together with the order in which answers arrive.
 */
#include "Saboteur.h"

#include "base/JsonView.h"
#include "lines.h"

#include <boost/make_shared.hpp>

static const Json::Value Extremes[] = {Json::Int64(INT64_MAX), Json::Int64(INT64_MIN), INT32_MAX, -1, 0};

// The hook holds this, so the saboteur must stay at its address until the destructor removes the
// hook.
Saboteur::Saboteur(Tour& tour, unsigned seed) : tour(tour), dice(seed) {
    tour.afterFrame = [this] { forEachPresenter([this](auto& presenter) { handOver(presenter); }); };
}

std::string Saboteur::tally() const {
    return std::to_string(game.spoiled) + " game, " + std::to_string(fight.spoiled) + " fight, " +
           std::to_string(chat.spoiled) + " chat";
}

template<class Presenter> void Saboteur::handOver(Presenter& presenter) {
    Line& line = std::is_same_v<Presenter, LoginPresenter>   ? game
                 : std::is_same_v<Presenter, FightPresenter> ? fight
                                                             : chat;
    // The connection is fetched anew for each answer, since processing one may drop or replace it.
    while (const auto connection = presenter.connection) {
        Answer answer = connection->GetResponse();
        if (!answer) break;
        // The game would call whatever address a spoiled list names.
        if (answer->GetCommandId() != cmd::RefreshServerList && !roll(3)) {
            answer = spoiled(*answer);
            ++line.spoiled;
        }
        presenter.ProcessCommand(answer);
        // Kept as delivered, damage included. A log-in is never repeated.
        if (answer->GetCommandId() != cmd::Login) line.past.push_back(answer);
    }
    if (presenter.connection && !line.past.empty() && !roll(100))
        presenter.ProcessCommand(line.past[roll(line.past.size())]);
}

Saboteur::Answer Saboteur::spoiled(const BaseResponse& answer) {
    constexpr int Refused = 2;
    Json::Value body = answer.GetCommandBody();
    // Two answers of three get one to four separate damages, the third gets one extreme
    // throughout.
    if (roll(3))
        for (size_t left = 1 + roll(4); left > 0; --left) spoil(body);
    else
        inflate(body, Extremes[roll(std::size(Extremes))]);
    if (answer.GetCommandId() == cmd::Login && body.isObject()) // or he is a newcomer
        body["aexist"] = answer.GetCommandBody()["aexist"];
    const Answer made = boost::make_shared<BaseResponse>();
    made->Read(writeJson(object({{"CMD_ID", answer.GetCommandId()},
                                 {"CMD_STATUS", roll(15) ? answer.GetCommandStatus() : Refused},
                                 {"CMD_BODY", body}})));
    return made;
}

// One value somewhere in it goes, comes twice, or becomes what no server should send.
void Saboteur::spoil(Json::Value& holder) {
    // Only arrays and objects have a size; a plain value or an empty holder has nothing to damage.
    const auto holdsAny = [](const Json::Value& value) { return value.size() > 0; };
    if (!holdsAny(holder)) return;
    const auto member = std::next(holder.begin(), int(roll(holder.size())));
    // Goes deeper seven times of eight; otherwise the whole branch is the victim.
    if (holdsAny(*member) && roll(8)) return spoil(*member);
    // Four times of five the value is replaced, and an integer becomes its successor in a quarter
    // of these cases, reckoned in 64 bits so that INT32_MAX + 1 fits. Otherwise an object loses
    // the member and an array gets it twice.
    if (roll(5))
        *member = member->isInt() && !roll(4) ? Json::Value(member->asInt64() + 1) : oddValue();
    else if (holder.isObject())
        holder.removeMember(member.name());
    else
        holder.append(Json::Value(*member));
}

// Many of its numbers at once, but not those by which it finds its record and its screen.
void Saboteur::inflate(Json::Value& holder, const Json::Value& extreme) {
    for (auto member = holder.begin(); member != holder.end(); ++member) {
        // Elements of an array have no name, so no number directly in an array is spared.
        const std::string name = member.name();
        const bool leads =
            name.ends_with("id") || name.ends_with("ID") || name.ends_with("type") || name == "uiindex";
        if (!member->isNumeric())
            inflate(*member, extreme);
        else if (!leads && roll(2))
            *member = extreme;
    }
}

Json::Value Saboteur::oddValue() {
    constexpr int UnknownId = 987654;
    static const Json::Value wrongTypes[] =
        {Json::nullValue, Json::arrayValue, Json::objectValue, true, "%s%n", "", std::string(3000, 'W')},
                             numbers[] = {0,
                                          -1,
                                          7,
                                          UnknownId,
                                          INT32_MAX,
                                          1e300,
                                          -1e300,
                                          Json::Int64(INT64_MAX),
                                          INT32_MIN,
                                          0.5,
                                          Json::Int64(INT64_MIN)};
    // Two of three are numbers, which pass for the right type more often than the rest.
    return roll(3) ? numbers[roll(std::size(numbers))] : wrongTypes[roll(std::size(wrongTypes))];
}
