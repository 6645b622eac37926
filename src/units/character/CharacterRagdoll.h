#pragma once

#include "core/Core.h"
#include "platform/content/Content.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"

#include <string>
#include <vector>

namespace Vantor {

class Character;

// The ragdoll's limbs: boxes, each jointed to its parent in the skeleton.
struct RagdollConfig {
    struct Bone {
        std::string Path; // relative to the skin
        Vector3 Size, Center; // metres
        float Mass = 5; // kg
        Vector3 Middle; // degrees: the center of the joint's range; see BoneJoint
        float Swing1 = 0, Swing2 = 0, Twist = 0; // degrees: sideways, forward and back, about its own axis
    };

    std::vector<Bone> Bones; // the root first
};

void Check(const RagdollConfig& config, Problems& problems);

// Adds bodies, colliders and joints to a skeleton for a fall, and removes them afterwards. Owned by CharacterSkin.
class CharacterRagdoll {
public:
    void Begin(Object& skin, Character& owner, Vector3 push); // push: the root's velocity in m/s; the other limbs keep the owner's
    void End(); // every limb stays where it is

private:
    std::vector<Ref<Component>> _parts;
};

} // namespace Vantor
