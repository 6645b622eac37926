#include "city_life/police/Police.h"
#include "city_life/police/PoliceSystem.h"
#include "construction/heists/BuildingHeistArea.h"
#include "construction/heists/HeistService.h"
#include "platform/data/Content.h"
#include "platform/scene/Scenes.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/Words.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

// "guard" starts with the layout that has no cameras; "guard learning" and "guard normal" move on to the other two.
static void GuardHeistBuildings(const std::string& layout) {
    if (!Services::TryGet<HeistService>()) {
        Services::Register<HeistService>(Make<HeistService>(), ServiceLifetime::Gameplay);
        Services::Register<BuildingHeistAreaPresenter>(Make<BuildingHeistAreaPresenter>(), ServiceLifetime::Gameplay);
        Services::Get<HeistService>().OnStart();
        Services::Get<BuildingHeistAreaPresenter>().OnStart();
        Services::Get<BuildingHeistAreaPresenter>().ShowMinimapIcons();
    }
    if (layout == "learning") Services::Get<HeistService>().StartDetectTutorialState();
    if (layout == "normal") Services::Get<HeistService>().SwitchBuildingsToNormalLayout();
}

static Policeman& PlacePoliceman(Vector3 place, float heading) {
    if (!Services::TryGet<PoliceSystem>()) Object::Create("police").Add<PoliceSystem>().Register(ServiceLifetime::Gameplay);
    Policeman& policeman = Clone(Content::Get<Policeman>("policeman"), Pose{place, FromEuler({0, heading, 0})});
    policeman.Init();
    return policeman;
}

// The policeman watches all cars that exist by now.
static void PostPoliceman(const std::string& rest) {
    auto [x, z, heading] = ReadNumbers<3>(rest);
    Policeman& policeman = PlacePoliceman({x, 0.15f, z}, heading);
    for (Car* car : Scenes::FindAll<Car>(Inactive::Include)) policeman.Detector().OnAddCar(*car);
}

static void ParkPatrol(const std::string& rest) {
    auto [x, z, heading] = ReadNumbers<3>(rest);
    Policeman& driver = PlacePoliceman({x, 0, z}, heading);
    Car& car =
        Services::Get<TransportService>().InstantiateTransport({&Content::Get<Car>("car_police"), {x, 0, z}, FromEuler({0, heading, 0})});
    Services::Get<CharacterTransportService>().EnterInstant(car, driver, true, false);
}

void AddPoliceWords() {
    ScriptRunner::AddAction("guard", GuardHeistBuildings);
    ScriptRunner::AddAction("policeman", PostPoliceman);
    ScriptRunner::AddAction("patrol", ParkPatrol);
    GameFacts::Add("police.isAlarmed", [] { return Services::Get<PoliceSystem>().Alarmed(); });
    GameFacts::Add("heist.isAlarmed", [] { return Services::Get<HeistService>().IsAlarmed(); });
    GameFacts::Add("heist.cameras", [] { return double(Services::Get<HeistService>().Cameras().ActiveCount()); });
    GameFacts::Add("heist.policemen", [] { return double(Services::Get<HeistService>().Police().Count()); });
    GameFacts::Add("heist.isInArea", [] { return Services::Get<BuildingHeistAreaPresenter>().IsInArea(); });
}

} // namespace Vantor
