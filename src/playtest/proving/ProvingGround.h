#pragma once

#include "core/services/ServicesInitter.h"
#include "platform/physics/Collider.h"

namespace Vantor {

// How people and cars have come through so far.
struct ProvingReport {
    int Lost = 0; // below the ground
    float LongestStop = 0; // s that a person was stuck
    float HighestHop = 0; // m above the ground, of those who run without a mesh
    float SteepestTilt = 0; // degrees, of the cars
    int Falls = 0, Rises = 0;
    int FewestArrivals = 0, FewestRounds = 0; // of a person; of a car
    int Visits = 0; // to the yard behind the door
};

// Has all that makes bodies stumble. Its scene is opened without a level, so it is the only service there.
class ProvingGround final : public SceneServiceOf<ProvingGround> {
public:
    ProvingReport GetReport() const;
    Routine OpenDoor();

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;
    static void Describe(Describer<ProvingGround>& type);

private:
    Ref<Object> _door;
    Ref<Collider> _yard; // behind it
    int _visits = 0;
};

} // namespace Vantor
