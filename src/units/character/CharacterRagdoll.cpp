/*
 * Builds a temporary ragdoll on a skin from the configured bones and remembers each added
 * component, so that End can take off exactly those.
 */
#include "units/character/CharacterRagdoll.h"

#include "platform/base/Text.h"
#include "platform/physics/Joints.h"
#include "units/character/Character.h"
#include "units/skin/CharacterSkin.h"

namespace Vantor {

// Begin relies on this rule: it uses each limb it looks up without testing for null.
void Check(const RagdollConfig& config, Problems& problems) {
    for (const CharacterSkin* skin : Content::All<CharacterSkin>())
        for (const RagdollConfig::Bone& bone : config.Bones)
            if (!skin->GetObject().FindChild(bone.Path))
                problems.Add("Bones", Format("{0} has no {1}", skin->GetObject().Name(), bone.Path));
}

void CharacterRagdoll::Begin(Object& skin, Character& owner, Vector3 push) {
    constexpr float spinDrag = 4; // a swimmer's arm starts beyond its joint's limit, and must not whirl back
    // Clears an earlier fall first, so that a second Begin does not stack parts.
    End();
    Vector3 velocity = owner.PhysicsBody()->Velocity();
    for (const RagdollConfig::Bone& bone : Content::Only<RagdollConfig>().Bones) {
        Object& limb = *skin.FindChild(bone.Path);
        // Finds the nearest body above the limb. Parents must come first in Bones, since their
        // bodies are added in this same loop. A limb with none above it takes `push` and gets no
        // joint.
        Body* next = limb.Parent()->FindUp<Body>(Inactive::Include);
        auto& collider = limb.Add<Collider>();
        collider.SetShape(Shape::Box(bone.Size / 2), bone.Center);
        collider.BelongsTo = owner;
        auto& body = limb.Add<Body>();
        body.SetMass(bone.Mass);
        body.SetSpinDrag(spinDrag);
        body.SetInterpolation(Interpolation::Blend);
        body.SetVelocity(next ? velocity : push);
        _parts.insert(_parts.end(), {&collider, &body});
        if (!next) continue;
        auto& joint = limb.Add<BoneJoint>();
        joint.Middle = bone.Middle;
        joint.Swing1 = bone.Swing1;
        joint.Swing2 = bone.Swing2;
        joint.Twist = bone.Twist;
        joint.Connected = next;
        _parts.emplace_back(joint);
    }
}

void CharacterRagdoll::End() {
    // A part may already be gone, for instance with its limb, and is then skipped.
    for (const Ref<Component>& part : _parts)
        if (part) part->RemoveNow();
    _parts.clear();
}

} // namespace Vantor
