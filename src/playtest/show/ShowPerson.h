#pragma once

#include "core/persistence/BodyPartType.h"
#include "core/persistence/CharacterGender.h"
#include "platform/base/Tables.h"
#include "units/character/Character.h"
#include "units/feedback/NavigationType.h"

#include <optional>
#include <string>

namespace Vantor {

// A person in one of the player's looks, who is hit now and then, falls at zero health and gets up again.
class ShowPerson final : public Component {
public:
    void OnStarted() override;

    static void Describe(Describer<ShowPerson>& type) {
        type.Fields<&ShowPerson::_gender, &ShowPerson::_hair, &ShowPerson::_beard, &ShowPerson::_skinColor, &ShowPerson::_hairColor,
            &ShowPerson::_clothes, &ShowPerson::_outline, &ShowPerson::_hit, &ShowPerson::_push>();
    }

private:
    Routine TakeHits();

    CharacterGender _gender = CharacterGender::Male;
    std::string _hair = "hair_short", _beard, _skinColor = "skin_1", _hairColor = "hair_brown";
    OrderedMap<BodyPartType, std::string> _clothes;
    std::optional<NavigationType> _outline;
    float _hit = 0; // damage of each hit, of 100 health; 0: never hit
    Vector3 _push; // the ragdoll's velocity at the fatal hit
};

} // namespace Vantor
