/*
 * Derives a weapon's timing and damage per second from its base numbers, and reports numbers too
 * small for these formulas.
 */
#include "combat/weapons/PlayerAttackerStaticConfig.h"

#include "core/utility/NumberExt.h"

namespace Vantor {

float PlayerAttackerStaticConfig::GetTime(bool withReloading) const {
    // A magazine of 30 with 3 shots per volley takes 10 volleys; at 0.5 s each plus a 2 s reload
    // that makes 7 s.
    if (withReloading) return ReloadTime + GetVolleyTime() * (float(MagazineCapacity) / float(ShotsAmount));
    return ProjectilesPerShot == 0 ? GetVolleyTime() : GetVolleyTime() / float(ProjectilesPerShot);
}

// The time is already divided by the projectiles per shot, so they raise the result: 3 shots of 2
// projectiles with 10 damage in 0.5 s give 30 / 0.25 = 120.
int PlayerAttackerStaticConfig::GetDps(float damage) const { return RoundToInt(float(ShotsAmount) * damage / GetTime(false)); }

void Check(const PlayerAttackerStaticConfig& config, Problems& problems) {
    if (config.ShotsAmount < 1) problems.Add("ShotsAmount", "must be at least 1");
    if (config.MagazineCapacity < 1) problems.Add("MagazineCapacity", "must be at least 1");
    if (config.ReferenceDamage < 1) problems.Add("ReferenceDamage", "must be at least 1");
    if (config.GetVolleyTime() <= 0) problems.Add("AttackCooldown", "a volley must take some time");
}

} // namespace Vantor
