#include "platform/data/Fields.h"

#include "platform/data/Enums.h"

namespace Vantor::Platform {

namespace {

// What stands between the last '<' that opens a list of values and its end, cut at the commas.
template <class F> void EachPart(std::string_view list, F&& use) {
    size_t start = list.rfind("= <");
    if (start == list.npos) return; // no values: "... = <>" is written as nothing at all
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

std::vector<std::pair<int64_t, std::string_view>> Enums::SplitNames(std::string_view list, int first) {
    std::vector<std::pair<int64_t, std::string_view>> names;
    int64_t number = first;
    EachPart(list, [&](std::string_view part) {
        std::string_view name = part.substr(part.rfind(':') + 1);
        if (!name.contains(')')) names.emplace_back(number, name); // "(Gang)2" has none
        ++number;
    });
    return names;
}

} // namespace Vantor::Platform
