/*
 * Registers combat's types with the rest of the program: one function names the component and
 * content kinds, the other the services. Both pass only types, so no finished object is handed
 * over here, and a new kind or service goes into the matching list.
 */
#include "combat/Kinds.h"

#include "combat/feel/MultiKillService.h"
#include "combat/hazards/CircleAreaView.h"
#include "combat/hazards/DamageOverTimeService.h"
#include "combat/hazards/HazardService.h"
#include "combat/hazards/NpcModifierAssets.h"
#include "combat/projectiles/Bomb.h"
#include "combat/projectiles/GrenadeService.h"
#include "combat/projectiles/ProjectileService.h"
#include "combat/weapons/WeaponAssets.h"
#include "combat/weapons/WeaponModificationsConfig.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddCombatKinds() {
    // The first template argument is the base under which the others are filed, so a config must
    // not slip into a Component list.
    AddKinds<Component, Bomb, Projectile, SniperLineView, WeaponView>();
    AddKinds<Component, CircleAreaView>();
    AddKinds<Content, NpcModifierAssets>();
    AddKinds<Content, MultiKillConfig, ProjectileServiceConfig, WeaponAddonConfigCollection, WeaponAssets, WeaponConfig,
        WeaponConfigCollection, WeaponModificationsConfig, WeaponStatsVisualConfig>();
}

void AddCombatServices(ServiceMakers& makers, const LevelSetup&) {
    makers.Add<ProjectileService>();
    makers.Add<GrenadeService>();
    makers.Add<DamageOverTimeService>();
    makers.Add<HazardService>();
    makers.Add<MultiKillService>();
    makers.Add<WeaponStatsCalculator>();
}

} // namespace Vantor
