#pragma once

#include "bandits/behaviour/IBanditNpcBehaviour.h"
#include "bandits/spawning/BanditHandles.h"
#include "bandits/spawning/NpcContext.h"
#include "core/persistence/GangType.h"
#include "navigation/guidance/NavigationLayer.h"
#include "units/feedback/NavigationType.h"

#include <utility>
#include <vector>

namespace Vantor {

class BanditSpawnPoint;
class NavigationPointerView;

// A kind of guidance that is wanted for a bandit.
struct BanditGuidance {
    Vantor::NavigationLayer NavigationLayer;
    Vantor::NavigationType NavigationType{};

    bool operator==(const BanditGuidance&) const = default;
};

using BanditNpcPointerFeature = BanditGuidance; // a pointer over the bandit's head
using BanditNavigationTargetSpecification = BanditGuidance; // a point on the minimap

// One spawned bandit, until its body is gone.
struct BanditNpcContext : NpcContext<IBanditNpcBehaviour> {
    Ref<BanditSpawnPoint> SpawnPoint;
    BanditSpawnGroupHandle SpawnGroupHandle{};
    int Level = 0;
    Vantor::GangType GangType = Vantor::GangType::None;
    std::vector<std::pair<BanditNpcPointerFeature, Ref<NavigationPointerView>>> NavigationPointerViews;
    Own<Owner> HitRewardGiver;
    RoutineHandle Dying;
};

} // namespace Vantor
