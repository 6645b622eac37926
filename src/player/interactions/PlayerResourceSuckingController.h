#pragma once

#include "bandits/spawning/BanditsGroupService.h"
#include "core/services/Services.h"
#include "player/combat/PlayerCombatController.h"

namespace Vantor {

// Decides whether loot flies to the player: outside combat, and for a moment after a bandit group has died.
class PlayerResourceSuckingController final : public Owner {
public:
    explicit PlayerResourceSuckingController(const PlayerCombatController& combatController) : _combatController(combatController) {
        Services::Get<BanditsGroupService>().GroupDied.Subscribe(*this, &PlayerResourceSuckingController::OnGroupDeath);
    }

    bool SuckingEnabled = true;

    void Update(float deltaTime) {
        _timer -= deltaTime;
        if (_timer < 0) SuckingEnabled = !_combatController.InCombat;
    }

    void OnGroupDeath() {
        _timer = 1;
        SuckingEnabled = true;
    }

private:
    const PlayerCombatController& _combatController;
    float _timer = -1; // seconds
};

} // namespace Vantor
