#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"

#include <string>
#include <vector>

namespace Vantor {

class Character;

// The limbs of a body as they fall: boxes, each hanging on the one before it in the skeleton.
struct RagdollConfig {
    struct Bone {
        std::string Path; // from the skin
        Vector3 Size, Center; // metres
        float Mass = 5; // kg
        Vector3 Middle; // of its range, degrees; see BoneJoint
        float Swing1 = 0, Swing2 = 0, Twist = 0; // to the side, forward and back, around itself
    };

    std::vector<Bone> Bones; // the root first
};

// What makes a skeleton fall. It is there only meanwhile.
class CharacterRagdoll {
public:
    void Begin(Object& skin, Character& owner, Vector3 push); // m/s, at the root; on top of how the owner moves
    void End(); // every limb stays where it is

private:
    std::vector<Ref<Component>> _parts;
};

} // namespace Vantor
