#pragma once

#include "inventory/BodyPartType.h"
#include "platform/base/Tables.h"
#include "player/CharacterGender.h"
#include "units/character/Character.h"

#include <string>

namespace Vantor {

// Somebody as the player may look, who falls now and then and gets up again.
class ShowPerson final : public Component {
public:
    void OnStarted() override;

    static void Describe(Describer<ShowPerson>& type) {
        type.Fields<&ShowPerson::_gender, &ShowPerson::_hair, &ShowPerson::_beard, &ShowPerson::_skinColor, &ShowPerson::_hairColor,
            &ShowPerson::_clothes, &ShowPerson::_push, &ShowPerson::_fallsAfter>();
    }

private:
    Routine FallAndStandUp();

    CharacterGender _gender = CharacterGender::Male;
    std::string _hair = "hair_short", _beard, _skinColor = "skin_1", _hairColor = "hair_brown";
    OrderedMap<BodyPartType, std::string> _clothes;
    Vector3 _push; // m/s
    float _fallsAfter = 0; // s; 0: he stands
};

} // namespace Vantor
