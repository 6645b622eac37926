/*
 * Stages fights between the player and chosen bandits, and counts the hits the player takes. The
 * "duel" word parses its arguments, resolves perks, calls StartDuel and only then prepares the
 * player, so bad input or too few spawn points throws before health or the counter changes. The
 * counter is a static that a damage subscription raises and the next duel resets.
 */
#include "playtest/words/DuelWords.h"

#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/spawning/BanditConfig.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "combat/hazards/DamageOverTimeService.h"
#include "combat/hazards/HazardService.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "playtest/words/Words.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"

namespace Vantor {

void StartDuel(std::string_view areaId, std::span<const Duelist> bandits, const NpcModifierConfigList& perks) {
    auto& areas = Services::Get<BattleAreaActivityDataService>();
    auto& fights = Services::Get<BattleAreaActivityService>();
    auto& requests = Services::Get<BanditSpawnRequestProvider>();
    BattleAreaActivityHandle activity = areas.GetActivityHandle(areaId);
    auto points = areas.GetPointHandles(activity, 0);
    // Tested before Stop, so a fight already running in the area goes on when this throws.
    if (bandits.size() > points.size()) throw OutOfRange("The area has too few spawn points");
    fights.Stop(NavigationType::Enemy, activity);
    fights.Start(NavigationType::Enemy, activity, 0, 0, {});
    // Comes after Start, so the area's requests are just the ones added below, whatever was there
    // before.
    requests.Clear(activity);
    for (size_t i = 0; i < bandits.size(); ++i) {
        // Bandit i uses point i, but appears at its own position instead of the point's.
        requests.OverrideSpawnPosition(points[i], bandits[i].Position);
        requests.Add(points[i], bandits[i].Config, bandits[i].Prefab, 0, perks);
    }
}

// Takes the first perk whose kind name begins with the given text, in pool and level order, so a
// short prefix may fit several. The pointer refers into the pool's own data, and a miss throws, so
// callers never get null.
static const OneOf<NpcModifierConfig>* PerkNamed(const std::string& kind) {
    for (const NpcModifierConfigPool* pool : Content::All<NpcModifierConfigPool>())
        for (const auto& level : pool->LevelBindings)
            for (const auto& perk : level.Configs)
                if (perk.Kind().KindName().starts_with(kind)) return &perk;
    throw KeyNotFound("No pool has the perk " + kind);
}

static int duelHits = 0; // bandit hits on the player since the last "duel"

// Every duel begins at full health.
static void PreparePlayerForDuel() {
    auto& units = Services::Get<CharacterUnitService>();
    units.ChangeHealth(ThePlayer(), units.GetMaxHealth(ThePlayer()));
    duelHits = 0;
    auto& listener = Services::Get<HazardService>(); // any owner that ends with the level
    // Dropping the earlier subscription first keeps a second duel from counting each hit twice.
    units.HitIsComing.Unsubscribe(listener);
    units.HitIsComing.Subscribe(listener, [](DamageContext& hit) {
        auto& now = Services::Get<CharacterUnitService>();
        // Counts a hit only if its source is an existing unit, the player receives it and the
        // damage is not indirect.
        if (now.IsExist(hit.Source.Get()) && hit.Receiver.Get() == &ThePlayer() && hit.Type != DamageType::Indirect) ++duelHits;
    });
}

void AddDuelWords() {
    ScriptRunner::AddAction("duel", [](const std::string& rest) {
        std::istringstream words(rest);
        std::string area, kind;
        Vector3 place;
        if (!(words >> area >> kind >> place.x >> place.z)) throw InvalidData("this takes an area, a bandit kind, x and z, and any perks");
        NpcModifierConfigList perks;
        // Reads to the end of the line: two words after x and z give two perks, none gives an
        // empty list.
        for (std::string perk; words >> perk;) perks.push_back(PerkNamed(perk));
        Duelist bandit{&Content::Get<BanditConfig>(kind), &Content::Get<Character>(kind), place};
        StartDuel(area, {&bandit, 1}, perks);
        PreparePlayerForDuel();
    });
    GameFacts::Add("duel.hits", [] { return double(duelHits); });
    GameFacts::Add("puddles", [] { return double(Services::Get<HazardService>().Hazards().size()); });
    GameFacts::Add("poisons", [] { return double(Services::Get<DamageOverTimeService>().RunCount()); });
}

} // namespace Vantor
