#pragma once

#include "core/Core.h"
#include "platform/data/Facts.h"
#include "platform/math/Math.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace Vantor {

// What scripted runs can ask of the game: short names that folders add ("player.x"), and every service's described fields by their path
// ("GameStateService.GameState.PlayerState.PlayerName").
struct GameFacts {
    static void Add(std::string name, std::function<Fact()> read);
    static std::optional<Fact> Find(std::string_view name);
};

std::string PlaceText(Vector3 place); // for messages: "(1.0, 0.0, -2.5)"
std::string TextOf(const Fact& fact);
bool IsMet(const Fact& fact, std::string_view comparison, std::string_view wanted); // "=", "!=", "<", "<=", ">", ">="

} // namespace Vantor
