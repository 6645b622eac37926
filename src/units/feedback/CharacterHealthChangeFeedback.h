#pragma once

#include "units/model/Unit.h"

namespace Vantor {

// How somebody shows that his health has changed. His `Character` finds and calls them.
class CharacterHealthChangeFeedback : public Component {
public:
    virtual void OnHealthChange(const HealthChangedContext& change) = 0;

protected:
    // Somebody hit him: neither a heal nor what burns or poisons him.
    static bool IsDirectDamage(const HealthChangedContext& change) { return change.Delta < 0 && change.Type != DamageType::Indirect; }
};

} // namespace Vantor
