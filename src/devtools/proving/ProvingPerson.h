#pragma once

#include "core/Core.h"
#include "platform/animation/Animator.h"
#include "platform/data/Type.h"
#include "platform/navigation/NavAgent.h"
#include "platform/physics/Body.h"

#include <vector>

namespace Vantor {

// Goes from point to point for ever: along the ground's mesh with an agent, else straight on, as a player's stick would have it. Now and
// then he stumbles, and a car throws him over; then he falls as a ragdoll and stands up again.
class ProvingPerson final : public Component {
public:
    void Fall(Vector3 velocity);

    bool IsDown() const { return _fall.IsRunning(); }

    // What the ground is judged by.
    int Arrivals = 0, Falls = 0, Rises = 0;
    float LongestStop = 0; // s without getting on, although he wanted to
    float HighestHop = 0; // m above the ground while he ran

    void OnStarted() override;
    void OnPhysicsStep() override;
    static void Describe(Describer<ProvingPerson>& type);

private:
    struct Limb {
        Ref<Body> Bone;
        Ref<Collider> Flesh;
        Pose Rest; // in its parent
    };

    void Walk();
    void GiveWay(Vector3 wish);
    void Watch(Vector3 wish);
    void SwitchRagdoll(bool falls);
    Routine FallAndStandUp(Vector3 velocity);
    void StandUp();

    std::vector<Vector3> _points;
    float _speed = 6; // m/s
    float _stumbles = 0.02f; // times a second, by chance

    Ref<Body> _body;
    Ref<Collider> _capsule;
    Ref<NavAgent> _agent;
    Ref<Animator> _animator;
    std::vector<Limb> _limbs; // the root bone first
    RoutineHandle _fall;
    size_t _next = 0;
    Vector3 _lastPlace; // since when he has been getting on
    float _stopped = 0;
};

} // namespace Vantor
