/*
 * Clones destination zones from a common prefab or from a branch's prefab, places them under one
 * parent and initialises them before handing them out.
 */
#include "navigation/zones/SuckZoneService.h"

#include "core/utility/UtilityExtensions.h"
#include "platform/content/Content.h"

namespace Vantor {

SuckZone& SuckZoneService::InstantiateZone(const SuckZone& prefab, const Pose& pose) {
    SuckZone& zone = Clone(prefab, pose, _suckZoneParent.Get());
    // Done before the caller gets the zone, because validation needs the player that Init looks
    // up.
    zone.Init();
    return zone;
}

SuckZone& SuckZoneService::Create(Vector3 position, Quaternion rotation) {
    return InstantiateZone(Content::Get<SuckZone>("suck_zone"), {position, rotation});
}

SuckZone& SuckZoneService::Create(Vector3 position, Quaternion rotation, ProgressionBranch progressionBranch) {
    return InstantiateZone(*Content::Only<ProgressionBranchAssets>().GetBranchBinding(progressionBranch).SuckZone, {position, rotation});
}

void SuckZoneService::AnimateDisappearAndDestroy(SuckZone& zone, float delay) {
    AfterTime(zone, delay, [this, &zone] {
        // Started before the delayed destruction, which leaves the half-second tween time to
        // finish.
        zone.Disappear(false);
        DestroyZone(zone);
    });
}

} // namespace Vantor
