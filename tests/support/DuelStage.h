#pragma once

#include "bandits/behaviour/IBanditNpcBehaviour.h"
#include "bandits/spawning/BanditConfig.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "combat/hazards/HazardService.h"
#include "combat/projectiles/ProjectileService.h"
#include "player/hub/PlayerService.h"
#include "playtest/words/DuelWords.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"

#include "support/Stage.h"

namespace Vantor {

// The unarmed player in the middle of the brickyard, against bandits that a test describes. Every hit is recorded.
class DuelStage : public Stage {
protected:
    struct Hit {
        float Time; // since Begin
        DamageContext What;
    };

    static constexpr Vector3 Middle{-46, 0, 52};
    static constexpr float Tolerance = 0.09f; // s: a few frames

    void SetUp() override {
        Stage::SetUp();
        Boot();
        Services::Get<PlayerService>().Teleport(Middle, {});
        Run(5); // the yard wakes up, and the level's clock passes every cooldown
        Units().SetMaxHealth(Me(), 1e5f);
        Units().HitIsComing.Subscribe(_recorder, [this](DamageContext& hit) { Hits.push_back({Now(), hit}); });
    }

    void TearDown() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        Stage::TearDown();
    }

    static Player& Me() { return Services::Get<PlayerService>().Player(); }

    static CharacterUnitService& Units() { return Services::Get<CharacterUnitService>(); }

    static int Puddles() { return static_cast<int>(Services::Get<HazardService>().Hazards().size()); }

    static const BanditNpcContext& Context(int index = 0) {
        return std::next(Services::Get<BanditsNpcService>().SpawnedContexts().begin(), index)->Value;
    }

    static Character& Enemy(int index = 0) { return *Context(index).Character; }

    float Now() const { return static_cast<float>(Clock::Time() - _begin); }

    void Begin() {
        _begin = Clock::Time();
        Hits.clear();
    }

    // Clears the yard and spawns bandits so far north of the player, side by side. Returns in the frame in which they have appeared.
    void Spawn(
        std::string_view moves, float distance, std::string_view perks = "", int count = 1, std::string_view follow = "AggroRange: 12") {
        static int duels = 0;
        std::string id = "duel_" + std::to_string(++duels);
        std::string text = "Bandit {Id: " + id + ", HealthReference: 100, HasKnockbackState: true, AttackStates: [" + std::string(moves) +
                           "], PointsWalkConfig: {AnimationReferenceSpeed: 1.5}, ReturnToPositionConfig: {Speed: 3, "
                           "FinishDistanceThreshold: 0.3}, FollowConfig: {RunSpeed: 4, ReferenceSpeed: 4, " +
                           "OptimalAttackDistance: " + std::to_string(std::min(distance, 8.0f) + 0.2f) + ", " + std::string(follow) +
                           "}}\n" + "NpcModifierConfigPool {Id: " + id + ", LevelBindings: [{Configs: [" + std::string(perks) + "]}]}";
        Problems problems = Content::Read("config/" + id + ".txt", text);
        // Unlike the city's bandits, a test's bandit may stay beyond its reach, or have a gun without shots.
        for (const std::string& problem : problems.Texts())
            ASSERT_THAT(problem, testing::AnyOf(testing::HasSubstr("OptimalAttackDistance must be below the reach"),
                                     testing::HasSubstr("ShotsAmount of ShootNpcAttackState must be at least 1")));
        Spawn(Content::Get<BanditConfig>(id), distance, Content::Get<NpcModifierConfigPool>(id).GetConfigs(0), count);
    }

    void Spawn(const BanditConfig& config, float distance, const NpcModifierConfigList& perks = {}, int count = 1) {
        StartDuel("ba_yard", {}, {});
        Run(6); // what flew or burnt ends
        Services::Get<PlayerService>().Teleport(Middle, {});
        Units().ChangeHealth(Me(), 1e5f);
        Run(0.2f);
        std::vector<Duelist> bandits;
        for (int i = 0; i < count; ++i) {
            Vector3 place = Middle + Vector3(static_cast<float>(i) * 0.8f, 0, distance);
            bandits.push_back({&config, &Content::Get<Character>("razor_gunman"), place});
        }
        StartDuel("ba_yard", bandits, perks);
        ASSERT_TRUE(RunUntil([&] { return std::ssize(Services::Get<BanditsNpcService>().SpawnedContexts()) == count; }, 2));
        Begin();
    }

    // When each bullet leaves, in the next seconds.
    std::vector<float> RecordShots(float seconds) {
        std::vector<float> shots;
        auto& bullets = Services::Get<ProjectileService>();
        for (int before = bullets.BulletsInFlight(); Now() < seconds; before = bullets.BulletsInFlight()) {
            App::RunFrame();
            for (int i = before; i < bullets.BulletsInFlight(); ++i) shots.push_back(Now());
        }
        return shots;
    }

    static void Strike(Character& bandit, float damage, Ref<IUnitView> source) {
        Services::Get<UnitService>().TakeDamage({source, bandit, damage, DamageType::Projectile});
    }

    std::vector<Hit> Hits;

private:
    Owner _recorder;
    double _begin = 0;
};

} // namespace Vantor
