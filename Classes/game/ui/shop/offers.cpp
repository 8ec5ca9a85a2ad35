/*
 * Puts into words what an offer of the mall brings, and passes orders for money to the host. The
 * helpers return either whole lines, each with its line break, or an empty string, so the two
 * public texts can simply join them in the order wanted.
 */
#include "game/ui/shop/offers.h"

#include "game/data/vocabulary.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/figures/item.h"

namespace offer {
namespace {

using std::to_string;

std::string word(const char* key) { return text("tech", key); }

std::string gain(int amount, const std::string& what) {
    return amount > 0 ? word("get") + to_string(amount) + what + "\n" : "";
}

// The amount is tested here too, since gain would return nothing for 0 and leave the word for
// every day standing alone.
std::string daily(int amount, const std::string& what) {
    return amount > 0 ? word("everyday") + gain(amount, what) : "";
}

// Hours of a kind of policy, from 1 on, go by the name of an offer.
std::string policies(const GameEmall& offer, std::initializer_list<int> namedBy) {
    std::string lines;
    for (const auto& [kind, hours] : offer.policy) {
        // Kind 2 with {9, 11, 12, 11, 12} goes by the name of offer 11. A kind outside the list
        // keeps its line and its hours, but without a name.
        const bool named = kind >= 1 && kind <= std::ssize(namedBy);
        const GameEmall* name = named ? tables().GetGameEmallByID(namedBy.begin()[kind - 1]) : nullptr;
        lines += word("get") + (name ? name->name : "") + " * " + to_string(hours) + word("hour") + "\n";
    }
    return lines;
}

std::string days(const GameEmall& offer) {
    return offer.date > 0 ? to_string(offer.date) + word("buycd") + "\n" : "";
}

} // namespace

void buyForMoney(int id) {
    const GameEmall* offer = tables().GetGameEmallByID(id);
    if (!offer) return;
    const int64_t player = self().getPlayerID();
    // Three numbers parted by bars: the player, the offer, and the upper 32 bits of the player's
    // id less 999999, so that an upper half of 1000007 gives 8.
    const std::string order =
        to_string(player) + "|" + to_string(id) + "|" + to_string((player >> 32) - 999999);
    UI_Setting::getInstance()->buyProduct(order, "0", offer->cstr, offer->name);
}

std::string mallText(const GameEmall& offer, bool firstCharge) {
    const std::pair<int, const char*> resources[] = {{offer.goldpd, "gold"},
                                                     {offer.croppd, "crop"},
                                                     {offer.steelpd, "steel"},
                                                     {offer.oilpd, "oil"},
                                                     {offer.metalpd, "metal"}};
    std::string lines = gain(offer.diamond, word("money"));
    for (const auto& [amount, name] : resources) lines += daily(amount, text("investreport", name));
    lines += daily(offer.diamondpd, word("money")) + daily(offer.favorpd, word("favor"));
    // Both helpers take the same arguments, so the type picks the function: skill points come
    // daily with a month card and once with other offers.
    lines += (offer.type == MonthCard ? daily : gain)(offer.skillpd, word("skill"));
    lines += policies(offer, {9, 11, 12, 11, 12});
    for (const auto& [id, count] : offer.item)
        if (const GameItem* item = tables().GetGameItemByID(id))
            lines += itemsText(*item, count) + "\n" + item->desc + "\n";
    lines += days(offer);
    if (firstCharge || offer.type == MonthCard) lines += offer.fgstr + "\n";
    return lines;
}

std::string cardText(const GameEmall& offer) {
    // Shorter than the mall's text: it leaves out resources, items and the closing words, and
    // names the policies by other offers.
    return gain(offer.diamond, word("money")) + daily(offer.diamondpd, word("money")) +
           daily(offer.favorpd, word("favor")) + daily(offer.skillpd, word("skill")) +
           policies(offer, {14, 15, 16, 17, 18}) + days(offer);
}

} // namespace offer
