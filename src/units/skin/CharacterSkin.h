#pragma once

#include "units/character/Character.h"

namespace Vantor {

// The visible body: its bones, and the places where things hang on it.
class CharacterSkin final : public CharacterPart {
public:
    Object& RootBone() const { return *_rootBone; }

    Object& HitBone() const { return *_hitBone; }

    Object& SpineBone() const { return *_spineBone; }

    Object& RightHand() const { return *_handRight; }

    Object& PistolPoint() const { return *_pistolPoint; } // for guns and the bat

    Object& CargoPoint() const { return *_cargoPoint; } // for what is carried

    static void Describe(Describer<CharacterSkin>& type) {
        type.Fields<&CharacterSkin::_rootBone, &CharacterSkin::_hitBone, &CharacterSkin::_spineBone, &CharacterSkin::_handRight,
            &CharacterSkin::_pistolPoint, &CharacterSkin::_cargoPoint>();
    }

private:
    Ref<Object> _rootBone, _hitBone, _spineBone, _handRight, _pistolPoint, _cargoPoint;
};

} // namespace Vantor
