#pragma once

#include "platform/navigation/NavAgent.h"
#include "units/character/Character.h"

#include <vector>

namespace Vantor {

// A test character that loops through its points: with a navigation agent if it has one, otherwise in straight lines as the stick would
// steer it. It falls as a ragdoll at random or when a car hits it, and stands up again.
class ProvingPerson final : public Component {
public:
    void Fall(Vector3 velocity);

    bool IsDown() const { return _fall.IsRunning(); }

    // Measurements for ProvingReport.
    int Arrivals = 0, Falls = 0, Rises = 0;
    float LongestStop = 0; // s spent stuck
    float HighestHop = 0; // m above the ground while running

    void OnStarted() override;
    void OnPhysicsStep() override;
    static void Describe(Describer<ProvingPerson>& type);

private:
    void Walk();
    void GiveWay(Vector3 wish);
    void Watch(Vector3 wish);
    Routine FallAndStandUp(Vector3 velocity);

    std::vector<Vector3> _points; // relative to the start
    float _speed = 6; // m/s
    float _stumbles = 0.02f; // times a second, by chance

    Ref<Character> _person;
    Ref<Body> _body;
    Ref<NavAgent> _agent;
    RoutineHandle _fall;
    size_t _next = 0;
    Vector3 _lastPlace; // where progress was last made
    float _stopped = 0;
};

} // namespace Vantor
