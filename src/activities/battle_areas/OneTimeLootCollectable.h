#pragma once

#include "activities/battle_areas/BattleAreaFlowConfig.h"
#include "activities/battle_areas/IOneTimeController.h"
#include "economy/collectables/CollectableRewardRequest.h"
#include "economy/rewards/CollectWeaponCore.h"
#include "navigation/guidance/GuidanceMark.h"
#include "platform/time/Routine.h"

namespace Vantor {

// A reward that hovers at a fixed place until the player picks it up, once in a saved game.
class OneTimeLootCollectable final : public IOneTimeController {
public:
    OneTimeLootCollectable(const OneTimeLootCollectableConfig& config, NavigationLayer layer, NavigationType type)
        : _config(config), _layer(std::move(layer)), _type(type) {}

    bool IsCompleted() const override { return _isCompleted; }

    Routine Run() override;
    void SetFarNavigationEnabled(bool isEnabled) override; // it can only be switched on

    Routine Complete() override { co_return; }

private:
    const OneTimeLootCollectableConfig& _config;
    NavigationLayer _layer;
    NavigationType _type;
    Own<CollectWeaponCore> _weapon;
    CollectableRewardItem _loot;
    GuidanceMark _mark;
    bool _isFarNavigationEnabled = false, _isReached = false, _isCompleted = false;
};

} // namespace Vantor
