/*
 * Reports each bullet, grenade and damage-over-time type that has no template, because the
 * config's lookups return null for such a type.
 */
#include "combat/projectiles/ProjectileServiceConfig.h"

#include "platform/base/Text.h"
#include "platform/data/Enums.h"

namespace Vantor {

void Check(const ProjectileServiceConfig& config, Problems& problems) {
    // Walks the members of the enum, not the entries of the table, so a newly added type is
    // reported until it gets a template.
    auto needsAll = [&]<class E, class T>(std::string_view field, const OrderedMap<E, T>& templates) {
        for (auto [type, name] : MembersOf<E>())
            if (!templates.Find(type)) problems.Add(field, Format("has no template for {0}", name));
    };
    needsAll("ProjectileByTypes", config.ProjectileByTypes);
    needsAll("GrenadeByTypes", config.GrenadeByTypes);
    needsAll("DamageOverTimeEffects", config.DamageOverTimeEffects);
}

} // namespace Vantor
