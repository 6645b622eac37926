#include "playtest/words/Words.h"

#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/battle_areas/SceneBattleAreaActivities.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "core/utility/Helper.h"
#include "platform/time/Clock.h"
#include "playtest/player/Fighter.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "ui/developer/DebugStateService.h"
#include "units/character/Player.h"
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

// "strike 30": a hit of the player's on the nearest bandit, without a weapon.
static void StrikeBandit(const std::string& rest) {
    Character* bandit = NearestBandit(BanditsIn::City);
    if (!bandit) throw InvalidData("no bandit is alive");
    Services::Get<UnitService>().TakeDamage({ThePlayer(), bandit, ReadNumbers<1>(rest)[0], DamageType::Instant, WorldUp});
}

// "win 60" fights until no bandit is alive. "win 60 dodging" also walks out of the circles, lanes and red aim lines that warn of an attack.
static Routine WinFight(std::string rest) {
    double end = Clock::Time() + ReadNumbers<1>(rest)[0];
    Walker walker;
    Fighter fighter(walker, rest.ends_with("dodging") ? Fighter::Dodges::Yes : Fighter::Dodges::No);
    for (Character* bandit; (bandit = NearestBandit(BanditsIn::City)); co_await NextFrame()) {
        if (Services::Get<UnitService>().IsDead(ThePlayer())) throw InvalidData("the player has lost the fight");
        if (Clock::Time() > end)
            throw TimedOut(Format("{0} at {1} is not beaten from {2}", bandit->GetObject().Name(), PlaceText(bandit->Position()),
                PlaceText(ThePlayer().Position())));
        co_await fighter.Fight(bandit);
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
