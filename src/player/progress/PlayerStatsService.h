#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "player/progress/PlayerStats.h"

#include <optional>

namespace Vantor {

// The player's stats with everything that modifies them. Nothing is saved: bought talents add their modificators in every level.
class PlayerStatsService final : public Owner, public IService, public IStart {
public:
    using Handlers = OrderedMap<PlayerStatType, Own<ModificatorHandler>>;

    const Handlers& ModificatorHandlers() const { return _modificatorHandlers; }

    bool AddModificator(PlayerStatType statType, const void* source, const Modificator& modificator); // false: no such stat
    std::optional<float> TryGetStatModifiedValue(PlayerStatType statType) const; // not used in this city
    float GetFactor(PlayerStatType statType) const; // the value divided by its base; 1 for an unknown stat or a base of 0

    void OnStart() override;

private:
    Handlers _modificatorHandlers;
    Own<Owner> _diagnostic;
};

} // namespace Vantor
