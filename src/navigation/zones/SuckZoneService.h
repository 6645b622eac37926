/*
 * Creates zones under a shared root object and destroys them at once or after a delay. The public
 * Create overloads differ in how they choose rotation and prefab.
 */
#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "navigation/zones/ProgressionBranchAssets.h"
#include "navigation/zones/SuckZone.h"

namespace Vantor {

// Makes and removes destination zones.
class SuckZoneService final : public Owner, public IService, public IStart {
public:
    // Zones made from now on are cloned under this root.
    void OnStart() override { _suckZoneParent = Object::Create("SuckZoneRoot"); }

    // True keeps the prefab's own orientation; false turns it 90 degrees about the vertical axis.
    SuckZone& Create(Vector3 position, bool isWideAlongWorldX) { return Create(position, AngleAxis(isWideAlongWorldX ? 0 : 90, WorldUp)); }

    SuckZone& Create(Vector3 position, Quaternion rotation);
    SuckZone& Create(Vector3 position, Quaternion rotation, ProgressionBranch progressionBranch);

    void AnimateDisappearAndDestroy(SuckZone& zone, float delay); // not used in this city

    void DestroyZoneInstantly(SuckZone& zone) { zone.GetObject().Destroy(); } // not used in this city

    // The delay lets a disappearing animation play out first.
    void DestroyZone(SuckZone& zone) { zone.GetObject().Destroy(2); }

private:
    SuckZone& InstantiateZone(const SuckZone& prefab, const Pose& pose);

    Ref<Object> _suckZoneParent;
};

} // namespace Vantor
