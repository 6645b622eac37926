#pragma once

#include "platform/data/Enums.h"

namespace Vantor::Platform {
class Problems;
}

namespace Vantor {

enum class StatType {
    AttackDistance = 1,
    ShotsAmount = 2,
    ProjectilesPerShot = 3,
    Damage = 4,
    CriticalChance = 5,
    CriticalDamageCoefficient = 6,
    AimingTime = 7,
    AttackCooldown = 8,
    TimeBetweenShots = 9,
    FirstShotRecoil = 10,
    MaxRecoil = 11,
    MaxRecoilAtShotNumber = 12,
    PushPower = 13,
    ImpulsePower = 14,
    MagazineSize = 16,
    ReloadTime = 17,
    ExplosionRadius = 18,
    Accuracy = 100,
    Dps = 101,
    FireRate = 102 // seconds per shot: larger is slower
};

// In a rarity variation it replaces the base stat; in an addon it is added to it.
struct StatModification {
    StatType Type = StatType::AttackDistance;
    float AmountFloat = 0;
    int AmountInt = 0;

    bool IsIntType() const { return IsIntTypeStatic(Type); }

    static constexpr bool IsIntTypeStatic(StatType type) {
        using enum StatType;
        return type == Damage || type == ShotsAmount || type == ProjectilesPerShot || type == MaxRecoilAtShotNumber ||
               type == MagazineSize || type == Accuracy || type == Dps;
    }
};

void Check(const StatModification& change, Platform::Problems& problems);

struct StatMultiplication {
    StatType Type = StatType::AttackDistance;
    float Amount = 0; // the factor is 1 + Amount
};

} // namespace Vantor

template <> inline constexpr std::array Vantor::Platform::EnumStarts<Vantor::StatType>{0, 64};
