#pragma once

#include "platform/animation/LimbRig.h"
#include "units/character/Character.h"

#include <span>

namespace Vantor {

enum class BodyPart { Head, LeftHand, RightHand, LeftFoot, RightFoot };

struct RigPoint {
    BodyPart BodyPart = BodyPart::LeftHand;
    Ref<Object> Point;
};

// Keeps the hands on the handlebar of a motorbike.
class CharacterRig final : public CharacterPart {
public:
    void EnableRig(std::span<const RigPoint> points); // what each limb holds on to
    void DisableRig();

    static void Describe(Describer<CharacterRig>& type) {
        type.Fields<&CharacterRig::_handLeft, &CharacterRig::_handRight, &CharacterRig::_footLeft, &CharacterRig::_footRight>();
    }

private:
    Ref<Object> _handLeft, _handRight, _footLeft, _footRight;
};

} // namespace Vantor
