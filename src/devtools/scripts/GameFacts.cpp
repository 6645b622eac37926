#include "devtools/scripts/GameFacts.h"

#include "core/services/Services.h"

#include <map>

namespace Vantor {

static std::map<std::string, std::function<Fact()>, std::less<>>& Named() {
    static std::map<std::string, std::function<Fact()>, std::less<>> facts;
    return facts;
}

void GameFacts::Add(std::string name, std::function<Fact()> read) { Named()[std::move(name)] = std::move(read); }

std::optional<Fact> GameFacts::Find(std::string_view name) {
    if (auto found = Named().find(name); found != Named().end()) return found->second();
    size_t end = name.find('.');
    Owner* service = Services::FindByName(name.substr(0, end));
    if (!service || end == name.npos) return std::nullopt;
    return FactOf(*service, name.substr(end + 1));
}

} // namespace Vantor
