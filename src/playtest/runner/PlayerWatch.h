#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// Checks the player and the camera after every frame of a scripted run. A fault is thrown as InvalidData.
class PlayerWatch {
public:
    void Look(); // once a frame

private:
    struct Limb {
        Ref<Object> Bone;
        Quaternion Rotation; // relative to its parent, in the previous frame
        float Turned = 0; // degrees turned recently; decays over time
    };

    static void CheckCamera(Vector3 place);
    void FindLimbs(const Object& player);
    void CheckLimbs();

    Ref<const Object> _player;
    std::vector<Limb> _limbs;
};

} // namespace Vantor
