/*
 * Answers questions about the running game by name and compares the answers with text from a
 * script. Find tries the added readers first and then takes the name as a service with a path into
 * its fields. IsMet turns the wanted text into the type of the fact, so the fact decides whether
 * numbers, truth values or text are compared.
 */
#include "playtest/runner/GameFacts.h"

#include "core/services/Services.h"
#include "core/utility/StringExt.h"
#include "platform/base/Log.h"

#include <cmath>
#include <compare>
#include <map>

namespace Vantor {

// Built on the first call, so names can be added during static initialization. The transparent
// std::less<> lets Find search by string_view without making a string.
static std::map<std::string, std::function<Fact()>, std::less<>>& Named() {
    static std::map<std::string, std::function<Fact()>, std::less<>> facts;
    return facts;
}

// The reader is stored, not its result, so each Find gets a current value. Adding a name again
// replaces its reader.
void GameFacts::Add(std::string name, std::function<Fact()> read) { Named()[std::move(name)] = std::move(read); }

std::optional<Fact> GameFacts::Find(std::string_view name) {
    if (auto found = Named().find(name); found != Named().end()) return found->second();
    // "GameStateService.GameState.PlayerState" splits at the first dot into the service
    // "GameStateService" and the path "GameState.PlayerState". A service name without a path is no
    // fact.
    size_t end = name.find('.');
    Owner* service = Services::FindByName(name.substr(0, end));
    if (!service || end == name.npos) return std::nullopt;
    return FactOf(*service, name.substr(end + 1));
}

std::string PlaceText(Vector3 place) { return Format("({0:0.0}, {1:0.0}, {2:0.0})", place.x, place.y, place.z); }

std::string TextOf(const Fact& fact) {
    return std::visit([](const auto& value) { return ToText(value); }, fact);
}

// Numbers and bools compare by value, everything else as text.
static std::partial_ordering Compare(const Fact& fact, std::string_view wanted) {
    if (const bool* truth = std::get_if<bool>(&fact)) {
        std::optional<bool> other = TryConvert<bool>(wanted);
        if (!other) throw InvalidData(Format("\"{0}\" is neither true nor false", wanted));
        return *truth <=> *other;
    }
    if (const double* number = std::get_if<double>(&fact)) {
        std::optional<double> other = TryConvert<double>(wanted);
        if (!other) throw InvalidData(Format("\"{0}\" is no number", wanted));
        // The tolerance holds for every comparison: 5.5000005 meets "<= 5.5" but not "> 5.5".
        if (std::abs(*number - *other) < 1e-5) return std::partial_ordering::equivalent; // 5.5000005 is 5.5
        return *number <=> *other;
    }
    // Text is ordered character by character, so "10" comes before "9".
    return std::get<std::string>(fact) <=> wanted;
}

bool IsMet(const Fact& fact, std::string_view comparison, std::string_view wanted) {
    // A fact that is NaN comes out unordered, which meets only "!=".
    std::partial_ordering order = Compare(fact, wanted);
    if (comparison == "=") return order == 0;
    if (comparison == "!=") return order != 0;
    if (comparison == "<") return order < 0;
    if (comparison == "<=") return order <= 0;
    if (comparison == ">") return order > 0;
    if (comparison == ">=") return order >= 0;
    throw InvalidData(Format("\"{0}\" compares nothing; there are =, !=, <, <=, > and >=", comparison));
}

} // namespace Vantor
