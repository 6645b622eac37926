/*
 * Puts policemen and patrol cars into the scene for test scripts, and reports what the police and
 * a heist are doing. Both actions read x, z and a heading, and both go through PlacePoliceman,
 * which makes the policeman known to the unit service before anything else uses him. The facts ask
 * the police and heist services directly, except for the number on duty, which is counted in the
 * scene.
 */
#include "city_life/police/Police.h"
#include "city_life/police/PoliceSystem.h"
#include "construction/heists/BuildingHeistArea.h"
#include "construction/heists/HeistService.h"
#include "platform/content/Content.h"
#include "platform/scene/Scenes.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/Words.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "units/model/CharacterUnitService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

static Policeman& PlacePoliceman(Vector3 place, float heading) {
    // The heading turns him about the vertical axis, so "policeman 10 20 90" stands at x 10, z 20,
    // turned by 90 degrees.
    Policeman& policeman = Clone(Content::Get<Policeman>("policeman"), Pose{place, FromEuler({0, heading, 0})});
    policeman.Init();
    Services::Get<CharacterUnitService>().CreateNpcCharacterUnit(policeman, UnitRole::Neutral, 100, {});
    return policeman;
}

static void PostPoliceman(const std::string& rest) {
    auto [x, z, heading] = ReadNumbers<3>(rest);
    PlacePoliceman({x, 0.15f, z}, heading);
}

static void ParkPatrol(const std::string& rest) {
    auto [x, z, heading] = ReadNumbers<3>(rest);
    // The driver is created first, at the car's own place, and seated without walking to a door.
    // Each "patrol" therefore adds a policeman as well as a car.
    Policeman& driver = PlacePoliceman({x, 0, z}, heading);
    Car& car =
        Services::Get<TransportService>().InstantiateTransport({&Content::Get<Car>("car_police"), {x, 0, z}, FromEuler({0, heading, 0})});
    Services::Get<CharacterTransportService>().EnterInstant(car, driver, true, false);
}

void AddPoliceWords() {
    ScriptRunner::AddAction("policeman", PostPoliceman);
    ScriptRunner::AddAction("patrol", ParkPatrol);
    GameFacts::Add("police.isAlarmed", [] { return Services::Get<PoliceSystem>().Alarmed(); });
    GameFacts::Add("police.onDuty", [] {
        // Policemen whose objects are inactive are skipped, so they don't count even if they are
        // on duty.
        return double(std::ranges::count_if(Scenes::FindAll<Policeman>(Inactive::Skip), [](const Policeman* p) { return p->IsOnDuty(); }));
    });
    GameFacts::Add("heist.isAlarmed", [] { return Services::Get<HeistService>().IsAlarmed(); });
    GameFacts::Add("heist.cameras", [] { return double(Services::Get<HeistService>().Cameras().ActiveCount()); });
    GameFacts::Add("heist.policemen", [] { return double(Services::Get<HeistService>().Police().Count()); });
    GameFacts::Add("heist.isInArea", [] { return Services::Get<BuildingHeistAreaPresenter>().IsInArea(); });
}

} // namespace Vantor
