/*
 * Collects the victims first and then hurts them one by one, since a hit can remove characters
 * that are still to come.
 */
#include "combat/projectiles/Explosion.h"

#include "core/geometry/VectorExtensions.h"
#include "units/model/UnitService.h"

namespace Vantor {

void Explosion::DamageAround(const HitAction& onHit) const {
    auto& units = Services::Get<UnitService>();
    std::vector<Character*> victims;
    Services::Get<CharacterUnitService>().GetAllCharactersInRangeByRole(Position, Radius, Role, victims);
    for (Character* victim : victims) {
        if (!units.IsExist(victim)) continue; // removed by a listener of an earlier hit
        // The height is set after flattening, so the upward tilt is the same at any distance: (1,
        // 0.5) becomes about (0.89, 0.45).
        Vector3 outward = Normalize(SetY(Normalize(Flat(units.GetPosition(*victim) - Position)), 0.5f));
        units.TakeDamage({Source, victim, Damage, DamageType::Instant, outward * Impulse});
        if (onHit) onHit(*victim);
    }
}

} // namespace Vantor
