#pragma once

#include "core/persistence/AnalyticsState.h"
#include "core/persistence/GameState.h"

#include <string>

namespace Vantor {

// What a player would miss of a saved game, by name, and how much of it. What was paid counts as what it was paid for.
using Earnings = OrderedMap<std::string, int>;

// `tasksDone`: of the quest under way, in a game that is running.
Earnings EarningsOf(const GameState& game, const AnalyticsState& analytics, int tasksDone = 0);

// False while the player has done no more than make a person.
bool HasEarned(GameState game, int tasksDone = 0);

// Whether the other game has at least as much of everything. Of two games that began anew, neither is ever in the other one.
bool IsAllIn(const Earnings& earned, const Earnings& other);

} // namespace Vantor
