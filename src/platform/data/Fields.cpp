/*
 * Cuts the names of struct fields and enum members out of the function signatures that the
 * compiler writes, and looks enum members up by number or name. The names are views into those
 * signatures, not copies.
 */
#include "platform/data/Fields.h"

#include "platform/data/Enums.h"

#include <algorithm>

namespace Vantor::Platform {

namespace {

// Calls back with each value in the last "= <...>" list of a function signature.
template <class F> void EachPart(std::string_view list, F&& use) {
    size_t start = list.rfind("= <");
    if (start == list.npos) return; // an empty list may be left out
    // Drops the "= <" in front and the ">]" at the end: three characters and two.
    list = list.substr(start + 3, list.size() - start - 5);
    while (!list.empty()) {
        size_t end = std::min(list.find(", "), list.size());
        use(list.substr(0, end));
        list.remove_prefix(std::min(end + 2, list.size()));
    }
}

} // namespace

std::vector<std::string_view> Fields::SplitNames(std::string_view list) {
    std::vector<std::string_view> names;
    EachPart(list, [&](std::string_view part) { names.push_back(part.substr(part.rfind('.') + 1)); });
    return names;
}

void Enums::AddNames(std::vector<Member>& members, std::string_view written, int first) {
    // Counts unnamed parts too: with `first` -1, "(Gang)-1, Gang::Razors, Gang::Moretti" gives
    // Razors 0 and Moretti 1.
    int64_t number = first;
    EachPart(written, [&](std::string_view part) {
        std::string_view name = part.substr(part.rfind(':') + 1);
        if (!name.contains(')')) members.push_back({number, name}); // "(Gang)2" is a number without a name
        ++number;
    });
}

const Enums::Member* Enums::Find(const std::vector<Member>& members, int64_t number) {
    // A binary search, so the members must be in rising order, and the numbers in EnumStarts too.
    auto found = std::ranges::lower_bound(members, number, {}, &Member::Number);
    return found != members.end() && found->Number == number ? &*found : nullptr;
}

const Enums::Member* Enums::Find(const std::vector<Member>& members, std::string_view name) {
    auto found = std::ranges::find(members, name, &Member::Name);
    return found == members.end() ? nullptr : &*found;
}

} // namespace Vantor::Platform
