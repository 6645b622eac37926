/*
 * Registers the kinds and services of the bandits by passing the work on to the behaviour and
 * spawning parts, adding only the character pool itself.
 */
#include "bandits/Kinds.h"

#include "bandits/behaviour/Kinds.h"
#include "bandits/spawning/CharacterPool.h"
#include "bandits/spawning/Kinds.h"
#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"

namespace Vantor {

void AddBanditKinds() {
    AddBanditBehaviourKinds();
    AddBanditSpawningKinds();
}

void AddBanditServices(ServiceMakers& makers, const LevelSetup& level) {
    // Captures the level by reference, so it must still exist when the maker runs.
    makers.Add<CharacterPool>([&level] { return Make<CharacterPool>(level.PooledObjectsParent); });
    AddBanditBehaviourServices(makers);
    AddBanditSpawningServices(makers);
}

} // namespace Vantor
