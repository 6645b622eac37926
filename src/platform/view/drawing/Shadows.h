#pragma once

#include "platform/look/Camera.h"

namespace Vantor::Platform {

class Program;

// The one shadow map: a square of ground ahead of the camera, seen from the sun.
struct ShadowView {
    static constexpr float Width = 92, Ahead = 37, Depth = 240, Strength = 0.92f; // metres
    static constexpr float Tallest = 12; // metres: up to this height things receive shadows all over the square
    static constexpr float LowestCaster = 0.45f; // metres above the ground; lower things cast no shadow
    static constexpr float Small = 1.6f; // metres: smaller things cast no shadow from behind the camera
    static constexpr float SmallReach[] = {16, 50, 50}; // metres ahead, by quality, beyond which small things cast none

    bool IsOn = false;
    float Height = Width; // metres of the map from bottom to top
    Matrix4 ToMap; // from the world to 0..1
    Vector3 Eye, Forward; // along the ground

    static ShadowView For(const Camera& camera);
    void Gather() const; // adds the shadow casters to the batches
    void Begin() const;
    const Program& Shader(bool isTogether) const; // together: several shapes in one call
    void End() const; // afterwards the shaders can read the map
};

} // namespace Vantor::Platform
