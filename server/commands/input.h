#pragma once
#include "base/JsonView.h"

#include <algorithm>
#include <initializer_list>
#include <ranges>

// The one reader of what a request may not choose freely. A member out of bounds ends the command, which is
// then answered as refused: so a command reads all that it needs before it changes the world.
//     const std::string title = input::line(body["tt"], 20);
//     const auto errand = input::oneOf(body["tat"], {Troop::Rob, Troop::Conquer});
namespace server::input {

struct OutOfBounds {};

// Texts are UTF-8 without control characters, and their lengths count characters.
std::string line(JsonView member, size_t longest);   // may be empty
std::string filled(JsonView member, size_t longest); // a line with more than blanks in it
std::string name(JsonView member);                   // one that formulas::isName allows
std::string prose(JsonView member, size_t longest);  // may be empty, and have line feeds

int64_t within(JsonView member, int64_t least, int64_t most);

template<class Value> Value oneOf(JsonView member, std::initializer_list<Value> allowed) {
    const auto found = std::ranges::find(allowed, member.big(), [](Value each) { return int64_t(each); });
    return found != allowed.end() ? *found : throw OutOfBounds();
}

// The entries on a page of a list. Pages count from 1, and those behind the end are empty.
template<std::ranges::viewable_range List> auto page(JsonView number, List&& list, int64_t size = 20) {
    const int64_t before = (std::max(1, number.integer()) - 1) * size;
    return std::forward<List>(list) | std::views::drop(before) | std::views::take(size);
}

} // namespace server::input
