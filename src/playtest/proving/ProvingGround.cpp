/*
 * Sets up the test scene and sums up how it went. At the start it bakes the mesh from the scene's
 * colliders and begins to count entries into the yard; persons and cars keep their own records,
 * which GetReport gathers on demand.
 */
#include "playtest/proving/ProvingGround.h"

#include "core/utility/LayerMasks.h"
#include "platform/data/Describe.h"
#include "platform/navigation/Baking.h"
#include "platform/navigation/NavObstacle.h"
#include "platform/navigation/NavSurface.h"
#include "platform/scene/Scenes.h"
#include "playtest/proving/ProvingCar.h"
#include "playtest/proving/ProvingPerson.h"

#include <algorithm>

namespace Vantor {

void ProvingGround::Describe(Describer<ProvingGround>& type) {
    type.Fields<&ProvingGround::_door, &ProvingGround::_yard>().View<&ProvingGround::GetReport>();
}

void ProvingGround::OnCreated() { Register(ServiceLifetime::Gameplay); }

void ProvingGround::OnStarted() {
    // Colliders that are switched off at this moment leave no trace in the mesh, which is baked
    // only here.
    NavSource source = GatherGround(GetObject().GetScene().Components<Collider>(Inactive::Skip), {}, LayerMasks::Ground, LayerMasks::Walls);
    GetObject().Get<NavSurface>().SetMesh(std::make_shared<BakedMesh>(BakeMesh(source)));
    // Counts entries, not visitors: one that leaves and returns counts twice.
    _yard->TriggerEntered.Subscribe(*this, [this](Collider&) { ++_visits; });
}

void ProvingGround::OnDestroyed() { Services::Clear(ServiceLifetime::Gameplay); }

ProvingReport ProvingGround::GetReport() const {
    constexpr float deepest = -3; // m; nothing is built below
    Scene scene = GetObject().GetScene();
    // The minima start at INT_MAX so that the first person or car sets them; without any, they
    // stay there.
    ProvingReport report{.FewestArrivals = INT_MAX, .FewestRounds = INT_MAX, .Visits = _visits};
    // Inactive ones count too, or a person switched off would drop out of the report.
    for (const ProvingPerson* person : scene.Components<ProvingPerson>(Inactive::Include)) {
        report.LongestStop = std::max(report.LongestStop, person->LongestStop);
        report.HighestHop = std::max(report.HighestHop, person->HighestHop);
        report.Falls += person->Falls;
        report.Rises += person->Rises;
        report.FewestArrivals = std::min(report.FewestArrivals, person->Arrivals);
    }
    for (const ProvingCar* car : scene.Components<ProvingCar>(Inactive::Include)) {
        report.SteepestTilt = std::max(report.SteepestTilt, car->SteepestTilt);
        report.FewestRounds = std::min(report.FewestRounds, car->Rounds);
    }
    // Written as "not above" so that a position that is NaN counts as lost as well.
    for (const Body* body : scene.Components<Body>(Inactive::Include)) report.Lost += !(body->Position().y > deepest);
    return report;
}

// The door slides into the ground.
Routine ProvingGround::OpenDoor() {
    constexpr float seconds = 1, height = 2.6f;
    // Opens the way for paths before the slide, while the door still stands there.
    _door->Get<NavObstacle>().SetEnabled(false);
    Vector3 closed = _door->Position();
    // Measured from the closed position, so frame times add no error: halfway it is 1.3 m down.
    co_await EachFrame(seconds, [&](float progress) { _door->SetPosition(closed - WorldUp * (height * progress)); });
}

} // namespace Vantor
