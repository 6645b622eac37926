/*
 * Bends two-bone limbs so that their tips meet their targets. Apply passes each hold to Keep,
 * which solves the joints with Reach and blends the result over the pose the bones already have.
 */
#include "platform/animation/LimbRig.h"

#include "platform/animation/Reach.h"

namespace Vantor::Platform {

static void Keep(const LimbHold& hold, float weight) {
    if (!hold.Tip || !hold.Target) return;
    Object& tip = *hold.Tip;
    // The tip needs three ancestors, as the limb is solved in the frame of the upper bone's
    // parent.
    Object& lower = *tip.Parent();
    Object& upper = *lower.Parent();
    auto seen = [&](const Object& thing) { return upper.Parent()->PointToLocal(thing.Position()) - upper.LocalPosition(); };

    Vector3 target = seen(*hold.Target);
    LimbTurns turns = Reach({lower.LocalPosition(), tip.LocalPosition()}, target, Bends::Forward);
    if (hold.Hint) {
        // A roll about the line to the target keeps the tip in place and only swings the middle
        // joint towards the hint.
        Vector3 axis = Normalize(target);
        auto across = [&](Vector3 way) { return way - axis * Dot(way, axis); };
        float roll = SignedAngle(across(turns.Upper * lower.LocalPosition()), across(seen(*hold.Hint)), axis);
        turns.Upper = AngleAxis(roll, axis) * turns.Upper;
    }
    upper.SetLocalRotation(Slerp(upper.LocalRotation(), turns.Upper, weight));
    lower.SetLocalRotation(Slerp(lower.LocalRotation(), turns.Lower, weight));
    // Comes last, because this is a world rotation and turning the parents afterwards would carry
    // it along.
    tip.SetRotation(Slerp(tip.Rotation(), hold.Target->Rotation(), weight));
}

void LimbRig::Apply() {
    if (Weight <= 0) return;
    for (const LimbHold& hold : Holds) Keep(hold, Weight);
}

} // namespace Vantor::Platform
