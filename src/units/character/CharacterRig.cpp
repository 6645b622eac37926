/*
 * Turns pairs of body part and point into the holds of the LimbRig on the same object. Each
 * EnableRig replaces the earlier holds, while DisableRig only takes the weight to 0 and leaves
 * them in the list.
 */
#include "units/character/CharacterRig.h"

namespace Vantor {

void CharacterRig::EnableRig(std::span<const RigPoint> points) {
    auto& rig = GetObject().Get<LimbRig>();
    rig.Holds.clear();
    for (const auto& [part, point] : points) {
        switch (part) {
        case BodyPart::LeftHand: rig.Holds.push_back({.Tip = _handLeft, .Target = point}); break;
        case BodyPart::RightHand: rig.Holds.push_back({.Tip = _handRight, .Target = point}); break;
        case BodyPart::LeftFoot: rig.Holds.push_back({.Tip = _footLeft, .Target = point}); break;
        case BodyPart::RightFoot: rig.Holds.push_back({.Tip = _footRight, .Target = point}); break;
        // There is no tip for the head, so its point is dropped.
        case BodyPart::Head: break;
        }
    }
    rig.Weight = 1;
}

void CharacterRig::DisableRig() { GetObject().Get<LimbRig>().Weight = 0; }

} // namespace Vantor
