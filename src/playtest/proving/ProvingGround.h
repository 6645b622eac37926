#pragma once

#include "core/services/ServicesInitter.h"
#include "platform/physics/Collider.h"

namespace Vantor {

// What the proving ground has measured of its people and cars so far.
struct ProvingReport {
    int Lost = 0; // bodies that fell through the ground
    float LongestStop = 0; // s that a person was stuck
    float HighestHop = 0; // m above the ground, of the people without a navigation agent
    float SteepestTilt = 0; // degrees, of the cars
    int Falls = 0, Rises = 0;
    int FewestArrivals = 0, FewestRounds = 0; // of a person; of a car
    int Visits = 0; // to the yard behind the door
};

// A test scene with seams, kerbs, stairs and slopes for physics bodies. It opens without a level, so this is its only service.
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
