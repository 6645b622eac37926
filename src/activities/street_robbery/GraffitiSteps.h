#pragma once

#include "activities/battle_areas/BattleAreaFlowConfig.h"
#include "activities/battle_areas/IOneTimeController.h"
#include "navigation/guidance/GuidanceMark.h"
#include "platform/base/Tables.h"
#include "quests/steps/Segment.h"
#include "story/LootConfigs.h"

#include <string>

namespace Vantor {

// Picks a random wall from its list, leads the player there, and completes when it is sprayed.
class SprayGraffiti final : public RoutineSegment<SprayGraffitiConfig> {
public:
    using RoutineSegment::RoutineSegment;

private:
    Routine Run() override;
};

// Walls that are sprayed once in a saved game, in any order.
class OneTimeSprayGraffiti final : public IOneTimeController {
public:
    OneTimeSprayGraffiti(const OneTimeSprayGraffitiConfig& config, NavigationLayer layer, NavigationType type)
        : _config(config), _layer(std::move(layer)), _type(type) {}

    bool IsCompleted() const override;
    Routine Run() override;
    void SetFarNavigationEnabled(bool isEnabled) override; // it can only be switched on
    Routine Complete() override; // only ends the guidance

private:
    Routine TrackingRoutine();

    const OneTimeSprayGraffitiConfig& _config;
    NavigationLayer _layer;
    NavigationType _type;
    OrderedSet<std::string> _completed;
    RoutineHandle _tracking;
};

} // namespace Vantor
