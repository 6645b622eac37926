#pragma once

#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <cstdint>

namespace Vantor::Platform {

struct NavSolid;

// Cuts its shape out of the navigation mesh while it is enabled, starting with the next frame.
class NavObstacle : public Component {
public:
    enum class Cuts : uint8_t { Always, WhenStill, Never }; // WhenStill: after half a second at rest

    Cuts Mode = Cuts::Always;
    Vector3 Center, Size{1}; // in its object's frame
    bool Round = false;

    static void Describe(Describer<NavObstacle>& type) {
        type.Fields<&NavObstacle::Mode, &NavObstacle::Center, &NavObstacle::Size, &NavObstacle::Round>();
    }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnPlaced(uint8_t what) override;

    // For the Ground class:
    NavSolid Shape() const;
    Vector3 Corner() const; // of its shape, in the world: turning moves it too
    Vector3 RestCorner; // the corner when it last moved
    float Rests = 0; // s since then
    bool IsWaiting = false; // queued for the next frame's update

private:
    void Switch(bool on);
    bool _lies = false;
};

} // namespace Vantor::Platform
