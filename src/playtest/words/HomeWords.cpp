/*
 * Gives scripts their words for the home, the heist house, the reward piles and the offers that
 * lie in the city. The actions prepare a situation, and the facts then ask the services or the
 * buttons on the screen each time they are read, so no state is kept here. The heist words work on
 * one building, which is looked up by its id on each use.
 */
#include "cameras/buildings/BuildingService.h"
#include "construction/heists/BuildingLockService.h"
#include "construction/heists/BuildingObjectsService.h"
#include "construction/home/HomeService.h"
#include "economy/world_items/GoldBatService.h"
#include "economy/world_items/RewardOfferServices.h"
#include "hud/buttons/UIInventoryBat.h"
#include "hud/transport/TransportButtons.h"
#include "online/ads/StubAdServices.h"
#include "player/hub/PlayerService.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/Words.h"
#include "quests/resource_lines/RewardPileService.h"
#include "quests/world/MotorbikeRewardedService.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"

namespace Vantor {

static Building& HeistHouse() { return Services::Get<BuildingService>().GetBuildingById("house_heist"); }

// The order of the tests decides when several hold: being inside a building comes before "closed",
// and "closed" before "open". "closed" asks about the heist house itself, while "open" means that
// the list of unlocked buildings is not empty, whichever building is in it.
static std::string HeistState() {
    const auto& locks = Services::Get<BuildingLockService>();
    std::vector<Building*> unlocked;
    locks.GetAllUnlockedBuildings(unlocked);
    if (locks.IsInsideBuilding()) return "entered";
    if (locks.IsBuildingRespawningObjects(HeistHouse())) return "closed";
    return unlocked.empty() ? "locked" : "open";
}

// Puts the player beside the next object, on the side of the room's middle.
static void StandAtLoot(const std::string&) {
    // Takes the first object left in the house. With none left, at() throws, so a script should
    // call this only while "heist.objects" is above 0.
    Vector3 loot = Services::Get<BuildingObjectsService>().ObjectsIn(HeistHouse()).at(0)->Position();
    // Goes 2 m from the object towards the position of the house. With the object at x = 10 and
    // the house at x = 4, both at the same height and z, the player stands at x = 8. The height is
    // then replaced by 0.1.
    Vector3 place = loot + Normalize(HeistHouse().GetObject().Position() - loot) * 2;
    Services::Get<PlayerService>().Teleport({place.x, 0.1f, place.z}, {});
}

// "piles 10 20 5 3 guided" asks for 5 planks and 3 screws with the places (10, 0, 20) and (25, 0,
// 20). Amounts are cut to whole numbers. Navigation is switched on only if the text ends with
// "guided".
static void LayPiles(const std::string& rest) {
    auto [x, z, planks, screws] = ReadNumbers<4>(rest);
    std::array needed{ResourceAmount{ResourceType::Plank, int(planks)}, ResourceAmount{ResourceType::Screw, int(screws)}};
    std::array places{Vector3(x, 0, z), Vector3(x + 15, 0, z)};
    Services::Get<RewardPileService>().ActivatePiles(needed, places, QuestKind::Line, NavigationType::QuestLine, rest.ends_with("guided"));
}

// Works for any service that has IsActive and NearestId. A running offer reads "active" even if an
// id is near; otherwise the fact is the nearest id, or "none" when that is empty.
template <class T> static void AddOfferFact(std::string name) {
    GameFacts::Add(std::move(name), [] {
        const T& offers = Services::Get<T>();
        return std::string(offers.IsActive() ? "active" : offers.NearestId().empty() ? "none" : offers.NearestId());
    });
}

// Both tests are needed: a label can be switched off itself while the objects above it are active.
static bool IsTimerLit(const Label& timer) { return timer.IsActiveInTree() && timer.IsEnabled(); }

void AddHomeWords() {
    ScriptRunner::AddAction("steal", StandAtLoot);
    // The cast is to a reference, so it throws std::bad_cast if the registered video service is
    // not the stub.
    ScriptRunner::AddAction("failvideo",
        [](const std::string&) { dynamic_cast<StubRewardedVideoService&>(Services::Get<IRewardedVideoService>()).FailNextVideo(); });
    ScriptRunner::AddAction("piles", LayPiles);
    GameFacts::Add("home.inside",
        [] { return Services::Get<HomeService>().IsInsideHome("home_1", Services::Get<PlayerService>().Player().Position()); });
    GameFacts::Add("video.isReady", [] { return Services::Get<IRewardedVideoService>().IsVideoAvailable(); });
    GameFacts::Add("heist", HeistState);
    GameFacts::Add("heist.objects", [] { return double(Services::Get<BuildingObjectsService>().ObjectsIn(HeistHouse()).size()); });
    GameFacts::Add("piles", [] { return Services::Get<RewardPileService>().HasActiveRewardPiles(); });
    GameFacts::Add("piles.guided", [] { return Services::Get<RewardPileService>().HasNavigation(); });
    GameFacts::Add("bat.isTimerLit", [] { return IsTimerLit(UISystem::Get<UIInventoryBat>().GoldenTimer()); });
    GameFacts::Add("bike.isTimerLit", [] { return IsTimerLit(UISystem::Get<UITransportSpawnButton>().BikeTimer()); });
    AddOfferFact<GoldBatService>("offer.bat");
    AddOfferFact<MotorbikeRewardedService>("offer.bike");
    AddOfferFact<ResourceRewardedCollectablesService>("offer.resource");
    AddOfferFact<WeaponCollectablesService>("offer.weapon");
}

} // namespace Vantor
