/*
 * Disturbs the running game on purpose, and takes the player back over a border just crossed.
 * PlayMishap draws one of four kinds from its seed and acts through the game's services, except
 * for walking, which goes through a Walker. Threshold compares a text of where the player is from
 * call to call and keeps the last places, from which TurnBack derives its two goals.
 */
#include "playtest/player/Mishaps.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "cameras/buildings/Building.h"
#include "core/persistence/ResourceService.h"
#include "platform/base/Random.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "playtest/player/Walker.h"
#include "playtest/words/PlayerWords.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"
#include "vehicles/body/Car.h"

#include <cstdio>

namespace Vantor {

static constexpr float DeadlyDamage = 10000;

static void WreckCarsAround() {
    constexpr float reach = 25; // m
    std::vector<Car*> cars;
    Services::Get<TransportService>().GetCarsInRadius(ThePlayer().Position(), reach, cars);
    auto& units = Services::Get<UnitService>();
    for (Car* car : cars)
        if (units.IsExist(car)) units.TakeDamage({nullptr, *car, DeadlyDamage, DamageType::Instant, {}});
}

// Planks and screws are left alone: only quests spend them.
static void SpendEverything() {
    auto& wallet = Services::Get<ResourceService>();
    for (ResourceType type : {ResourceType::Dollar, ResourceType::BlueprintPistol})
        if (int amount = wallet.Get(type)) wallet.Spend(type, amount);
}

// Counts real time and ends early when the player is gone. A place reached sooner is held by
// standing there until the time is up.
static Routine WalkAway(Vector3 place, float seconds) {
    Walker walker;
    constexpr float arrived = 0.6f; // m; running on, the player would turn round in every other frame
    for (double end = Clock::RealTime() + seconds; Clock::RealTime() < end && HasPlayer(); co_await NextFrame())
        FlatDistanceTo(place) < arrived ? walker.Stand() : walker.Towards(place);
}

Routine PlayMishap(uint32_t seed) {
    RandomSource dice(seed);
    if (!Services::Get<PlayerService>().HasPlayer() || Clock::Scale() == 0) co_return;
    const char* names[] = {"dies", "wrecks the cars around", "spends everything", "walks away"};
    int kind = dice.Below(std::size(names));
    std::printf("  the player %s\n", names[kind]);
    if (kind == 0) Services::Get<UnitService>().TakeDamage({nullptr, ThePlayer(), DeadlyDamage, DamageType::Instant, WorldUp});
    if (kind == 1) WreckCarsAround();
    if (kind == 2) SpendEverything();
    if (kind == 3) co_await WalkAway({dice.Between(-110, -25), 0, dice.Between(-90, 90)}, dice.Between(5, 25));
}

static std::string SideOfThresholds() {
    auto& player = Services::Get<PlayerService>();
    const Building* building = player.BuildingWithPlayer();
    std::string side = building ? building->Id() : "street";
    if (Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea()) side += ", in a fight";
    if (!Services::Get<CharacterTransportService>().IsOnFoot(player.Player())) side += ", in a car";
    return side;
}

bool Threshold::IsCrossed() {
    constexpr size_t remembered = 15;
    if (!HasPlayer()) return false;
    _way.push_back(ThePlayer().Position());
    if (_way.size() > remembered) _way.erase(_way.begin());
    std::string side = SideOfThresholds();
    // The new side is stored even while fewer than 15 places are known, so a change in the first
    // 14 calls is swallowed, not reported late. That covers the first call too, which differs from
    // the empty text.
    return std::exchange(_side, side) != side && _way.size() == remembered;
}

Routine Threshold::TurnBack(uint32_t seed) {
    RandomSource dice(seed);
    // With the oldest place at x = 0 and the newest at x = 3, `beyond` lies at x = 6.
    Vector3 before = _way.front(), beyond = before + 2 * (_way.back() - before);
    // The last leg leads to `before`: 3 turns give back, beyond, back, beyond, back.
    for (int turns = 1 + dice.Below(3); turns > 0; --turns) {
        co_await WalkAway(before, dice.Between(0.2f, 3));
        if (turns > 1) co_await WalkAway(beyond, dice.Between(0.2f, 3));
    }
}

} // namespace Vantor
