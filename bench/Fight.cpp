/*
 * Keeps a fight of constant size going and sets its frame against a step of the physics library.
 * The three arguments are the numbers of bandits, of bullets in flight and of puddles. Bullets are
 * topped up before every frame, and the fighters get so much health that their number holds. The
 * growth counter leaves out the memory that the library takes in its own steps.
 */
#include "City.h"
#include "Yard.h"
#include "bandits/behaviour/IBanditNpcBehaviour.h"
#include "bandits/spawning/BanditConfig.h"
#include "bandits/spawning/BanditFactory.h"
#include "combat/hazards/HazardService.h"
#include "combat/projectiles/ProjectileService.h"
#include "platform/base/Memory.h"
#include "playtest/words/PlayerWords.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"

#include <benchmark/benchmark.h>

namespace Vantor {

// The whole frame of the brickyard with that many angry bandits, bullets in the air and puddles, against the physics library's frame in a
// full city. One bullet in ten is the player's; no one dies.
static void FrameOfAFight(benchmark::State& state) {
    constexpr Vector3 yard{-46, 0, 52};
    constexpr const char* kinds[] = {"razor_gunman", "razor_brawler", "razor_burster", "razor_grenadier"};
    City city;
    LibraryYard library;
    PutPlayer({yard.x, yard.z});
    for (int i = 0; i < 300; ++i) App::RunFrame();
    // A random point on a ring about the middle of the yard: a distance along z, turned by a
    // random angle about the vertical.
    auto around = [&](float nearest, float farthest) {
        return yard + AngleAxis(GameRandom().Between(0, 360), WorldUp) * Vector3(0, 0, GameRandom().Between(nearest, farthest));
    };
    // The bullets fired below do 1 damage each, so 1e7 outlasts the whole run.
    auto makeTough = [](Character& character) {
        Services::Get<CharacterUnitService>().SetMaxHealth(character, 1e7f);
        Services::Get<CharacterUnitService>().ChangeHealth(character, 1e7f);
    };
    makeTough(ThePlayer());

    std::vector<BanditNpcContext> bandits;
    for (int i = 0; i < state.range(0); ++i) {
        // The kinds take turns: 40 bandits are ten of each. The same name finds both the character
        // and its config.
        const char* kind = kinds[i % std::size(kinds)];
        BanditNpcContext& bandit = bandits.emplace_back(Services::Get<BanditFactory>().Instantiate(
            Content::Get<Character>(kind), Content::Get<BanditConfig>(kind), {around(4, 10)}, 0, false, false, {}));
        makeTough(*bandit.Character);
        bandit.Behaviour->Run();
        bandit.Behaviour->EnableAggressiveState();
    }
    // The puddles take turns as well: of 20, ten belong to the enemy and ten to the player.
    for (int i = 0; i < state.range(2); ++i)
        Services::Get<HazardService>().AddHazardInWorld(
            LavaPuddleHazardConfig{1, 1, 1, 1e6f}, i % 2 ? UnitRole::Player : UnitRole::Enemy, around(2, 10));

    auto& bullets = Services::Get<ProjectileService>();
    int fired = 0;
    auto frame = [&] {
        // The first frame fires the whole number, later ones only replace what has gone. The loop
        // ends because a shot counts as in flight at once.
        while (bullets.BulletsInFlight() < state.range(1)) {
            Vector3 from = around(3, 10);
            ShootBulletContext shot{
                .ShootPosition = from + WorldUp, .Speed = 12, .Damage = 1, .Direction = Normalize(around(0, 10) - from), .Lifetime = 3};
            // The remainder is 0 for shots 10, 20, 30 and so on, and these are the player's.
            ++fired % 10 ? bullets.ShootEnemyBullet(shot) : bullets.ShootPlayerBullet(shot);
        }
        App::RunFrame();
    };
    for (int i = 0; i < 600; ++i) frame(); // fills the pools
    ptrdiff_t before = MemoryTaken(), inLibrary = 0;
    Compare(state, frame, [&] {
        // Taking off the reading before the step and adding the one after it leaves the net
        // change: 500 before and 520 after add 20.
        inLibrary -= MemoryTaken();
        library.Step();
        inLibrary += MemoryTaken();
    });
    state.counters["growth"] =
        benchmark::Counter(static_cast<double>(MemoryTaken() - before - inLibrary), benchmark::Counter::kAvgIterations);
}

// An empty yard, bullets alone, bandits alone, and everything together.
BENCHMARK(FrameOfAFight)
    ->Args({0, 0, 0})
    ->Args({0, 200, 0})
    ->Args({40, 0, 0})
    ->Args({40, 200, 20})
    ->Iterations(1200)
    ->Unit(benchmark::kMicrosecond);

} // namespace Vantor
