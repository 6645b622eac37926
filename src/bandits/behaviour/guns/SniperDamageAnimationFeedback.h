#pragma once

#include "units/feedback/HealthChangeFeedbacks.h"

namespace Vantor {

// Makes a sniper flinch at a hit, except while aiming or shooting.
class SniperDamageAnimationFeedback final : public CharacterDamageAnimationFeedback {
public:
    void OnHealthChange(const HealthChangedContext& change) override;

    static void Describe(Describer<SniperDamageAnimationFeedback>&) {}
};

} // namespace Vantor
