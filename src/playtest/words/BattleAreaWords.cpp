#include "playtest/words/Words.h"

#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/battle_areas/SceneBattleAreaActivities.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/Helper.h"
#include "devtools/diagnostics/DebugStateService.h"
#include "platform/time/Clock.h"
#include "player/hub/Player.h"
#include "playtest/player/Dodging.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "units/model/UnitService.h"

namespace Vantor {

static BattleAreaActivityHandle ActivityNamed(std::string_view id) {
    return Services::Get<BattleAreaActivityDataService>().GetActivityHandle(id);
}

// "fight ba_yard 0 2" starts that layout at that level, in place of the area's last fight. "fight ba_yard" alone stops it.
static void StartFight(const std::string& rest) {
    size_t space = rest.find(' ');
    BattleAreaActivityHandle activity = ActivityNamed(rest.substr(0, space));
    auto& activities = Services::Get<BattleAreaActivityService>();
    activities.Stop(NavigationType::QuestLine, activity);
    if (space == rest.npos) return;
    auto [layout, level] = ReadNumbers<2>(rest.substr(space));
    activities.Start(NavigationType::QuestLine, activity, int(layout), int(level));
    if (auto* loaded = Services::Get<SceneBattleAreaActivities>().FindByActivityHandle(activity))
        loaded->Area().TrySetDoorEntranceOpened(true);
}

// "block ba_yard" raises the area's walls, "block ba_yard off" removes them.
static void BlockArea(const std::string& rest) {
    Services::Get<BattleAreaActivityService>().Block(ActivityNamed(rest.substr(0, rest.find(' '))), !rest.ends_with(" off"));
}

template <class F> static double CountLivingBandits(F counts) {
    return double(std::ranges::count_if(Services::Get<BanditsNpcService>().SpawnedContexts(),
        [&](const auto& entry) { return !entry.Value.IsDeathStarted() && counts(entry.Value); }));
}

static Character* NearestBandit() {
    Character* nearest = nullptr;
    auto distance = [](const Character& bandit) { return Distance(bandit.Position(), ThePlayer().Position()); };
    for (const auto& [point, context] : Services::Get<BanditsNpcService>().SpawnedContexts()) {
        if (context.IsDeathStarted() || Services::Get<UnitService>().IsDead(*context.Character)) continue;
        if (!nearest || distance(*context.Character) < distance(*nearest)) nearest = context.Character.Get();
    }
    return nearest;
}

// "strike 30": a hit of the player's on the nearest bandit, without a weapon.
static void StrikeBandit(const std::string& rest) {
    Character* bandit = NearestBandit();
    if (!bandit) throw InvalidData("no bandit is alive");
    Services::Get<UnitService>().TakeDamage({ThePlayer(), bandit, ReadNumbers<1>(rest)[0], DamageType::Instant, WorldUp});
}

// "win 60": plays until no bandit is alive, as a player would who only walks up to the nearest one and lets go of the stick.
// "win 60 dodging" also walks out of the circles and lanes that warn of an attack.
static Routine WinFight(std::string rest) {
    constexpr float range = 6, closeRange = 2; // m
    constexpr float reactionTime = 0.2f; // s
    constexpr double patience = 5; // s without a hit, after which the player goes closer: shots that graze a corner end there
    double end = Clock::Time() + ReadNumbers<1>(rest)[0], lastHit = Clock::Time();
    Owner listener;
    Services::Get<CharacterUnitService>().HealthChanged.Subscribe(listener, [&lastHit](Character& hit, float) {
        if (&hit != &ThePlayer()) lastHit = Clock::Time();
    });
    RoutineHandle walk;
    Vector3 goal;
    Undo stand([&walk] { walk.Stop(); });
    for (Character* bandit; (bandit = NearestBandit()); co_await Seconds(0.25f)) {
        Vector3 here = ThePlayer().Position(), there = bandit->Position();
        if (Services::Get<UnitService>().IsDead(ThePlayer())) throw InvalidData("the player has lost the fight");
        if (Clock::Time() > end)
            throw TimedOut(Format("{0} at {1} is not beaten from {2}", bandit->GetObject().Name(), PlaceText(there), PlaceText(here)));
        if (auto safe = rest.ends_with("dodging") ? FindDodge(here) : std::nullopt) {
            walk.Stop();
            co_await Seconds(reactionTime);
            walk = ThePlayer().StartRoutine(GoTo(ToXZ(*safe)));
            for (double giveUp = Clock::Time() + 2; walk.IsRunning() && Clock::Time() < giveUp;) co_await NextFrame();
            continue;
        }
        bool canShoot = Distance(here, there) < (Clock::Time() - lastHit > patience ? closeRange : range) && !HasObstacleOrCar(here, there);
        canShoot &= Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea();
        if (canShoot || Distance(goal, there) > range / 2) walk.Stop();
        if (canShoot || walk.IsRunning()) continue;
        co_await NextFrame(); // a finger can't lift and come down in one frame
        goal = there;
        walk = ThePlayer().StartRoutine(GoTo(ToXZ(goal)));
    }
}

void AddBattleAreaWords() {
    ScriptRunner::AddCommand("win", WinFight);
    ScriptRunner::AddAction("unhurt", [](const std::string& rest) { // "unhurt", "unhurt off"
        Services::Get<DebugStateService>().IsPlayerBlockingDamage = rest != "off";
    });
    ScriptRunner::AddAction("fight", StartFight);
    ScriptRunner::AddAction("block", BlockArea);
    ScriptRunner::AddAction("strike", StrikeBandit);
    GameFacts::Add("bandits", [] { return CountLivingBandits([](const BanditNpcContext&) { return true; }); });
    GameFacts::Add("bandits.aggressive",
        [] { return CountLivingBandits([](const BanditNpcContext& bandit) { return bandit.Behaviour->IsAggroed(); }); });
    GameFacts::Add("bandits.bodies", [] { return double(Services::Get<BanditsNpcService>().SpawnedContexts().size()); }); // the dying too
    GameFacts::Add("player.inBattleArea", [] { return Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea(); });
    GameFacts::Add("time.scale", [] { return Clock::Scale(); });
}

} // namespace Vantor
