#pragma once

#include "platform/navigation/NavAgent.h"
#include "units/character/Character.h"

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
    void Walk();
    void GiveWay(Vector3 wish);
    void Watch(Vector3 wish);
    Routine FallAndStandUp(Vector3 velocity);

    std::vector<Vector3> _points; // seen from where he begins
    float _speed = 6; // m/s
    float _stumbles = 0.02f; // times a second, by chance

    Ref<Character> _person;
    Ref<Body> _body;
    Ref<NavAgent> _agent;
    RoutineHandle _fall;
    size_t _next = 0;
    Vector3 _lastPlace; // since when he has been getting on
    float _stopped = 0;
};

} // namespace Vantor
