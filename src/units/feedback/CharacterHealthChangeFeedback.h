#pragma once

#include "units/model/Unit.h"

namespace Vantor {

// Shows a change of a character's health. `Character` finds these components below itself and calls them.
class CharacterHealthChangeFeedback : public Component {
public:
    virtual void OnHealthChange(const HealthChangedContext& change) = 0;

protected:
    // False for healing and for indirect damage.
    static bool IsDirectDamage(const HealthChangedContext& change) { return change.Delta < 0 && change.Type != DamageType::Indirect; }
};

} // namespace Vantor
