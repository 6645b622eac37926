#pragma once

#include "platform/data/Type.h"
#include "platform/physics/Body.h"
#include "platform/scene/Object.h"

#include <memory>
#include <span>

namespace Vantor::Platform {

// Walks its object over the navigation mesh while it is enabled. If the object has a dynamic body, collisions can push it aside, and the
// walk continues from there.
class NavAgent : public Component, private BodyGuide {
public:
    NavAgent();
    ~NavAgent() override;

    float Speed = 3.5f, Acceleration = 8; // m/s, m/s2; it turns on the spot
    uint32_t Areas = ~0u;
    bool TurnsBody = true; // faces the walking direction
    bool Stopped = false; // keeps its path

    void SetDestination(Vector3 point); // may be called every frame; ignored if there is no ground within 4 m
    void SetPath(std::span<const Vector3> corners); // takes a path that was found earlier

    Vector3 Velocity() const { return _velocity; }

    Vector3 DesiredVelocity() const { return _desired; } // of the last step

    float RemainingDistance() const; // along the path; infinite without one

    static void Describe(Describer<NavAgent>& type);
    void OnEnabled() override;
    void OnDisabled() override;

    void Step(); // each physics step

private:
    struct Way;
    Vector3 WalkingVelocity() override;
    Vector3 GroundAt(Vector3 position) override;
    bool Stand(Vector3 here); // places it on the mesh; false if there is none
    void Search();
    void Plan(Vector3 here);
    void Turn();

    std::unique_ptr<Way> _way; // while it is enabled
    std::unique_ptr<Way> _spareWay; // kept for reuse while it is disabled: a chase toggles the agent at every stop
    Ref<Body> _body; // the body that it guides
    Vector3 _velocity, _desired;
};

} // namespace Vantor::Platform
