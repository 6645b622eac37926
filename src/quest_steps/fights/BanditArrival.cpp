/*
 * Brings a group of bandits out of a hiding place one after another and lets each run to its own
 * spawn point. BanditArrivalRoutine spawns them at the hiding position with their behaviour
 * switched off and starts a walk on each character. It then waits for all walks while the player's
 * touch and stick input is blocked. Undo objects give back the input and release the bandits,
 * whether the routine finishes or is stopped.
 */
#include "quest_steps/fights/BanditArrival.h"

#include "activities/battle_areas/KillBanditGroupsCore.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/spawning/BanditSpawnPoint.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "hud/controls/UIClickableZoneJoystick.h"
#include "hud/controls/UIJoystick.h"
#include "platform/navigation/NavAgent.h"
#include "platform/time/Clock.h"
#include "ui/root/UISystem.h"
#include "units/character/CharacterAnimator.h"

namespace Vantor {

// Ends early when the bandit is killed or drawn into a fight on the way, or when something stands where it should go.
static Routine WalkToSpawnPoint(BanditSpawnPointHandle point) {
    // At 5 m/s for 12 s a bandit covers at most 60 m, so from a hiding place farther away it stops
    // short of its point.
    constexpr float speed = 5, reach = 0.33f, patience = 12; // m/s, m, s
    auto& bandits = Services::Get<BanditsNpcService>();
    // The point must have a spawned bandit; BanditArrivalRoutine checks this before it starts the
    // walk.
    const BanditNpcContext* bandit = bandits.TryGetSpawnedNpcContext(point);
    Ref<Character> character = bandit->Character;
    Pose goal = bandit->SpawnPoint->GetObject().GetPose();
    // The bandit's behaviour is switched off during the arrival, so animation and agent are driven
    // by hand here.
    character->Animator().SetRunValue(1, false);
    NavAgent& agent = *character->Agent();
    agent.SetEnabled(true);
    agent.Stopped = false;
    agent.Speed = speed;
    agent.SetDestination(goal.Position);
    auto isThere = [&] { return Distance(character->GetObject().Position(), goal.Position) <= reach; };
    for (double end = Clock::Time() + patience; !isThere() && Clock::Time() < end;) {
        co_await NextFrame();
        // Looked up again after each frame, because the bandit may have died in the meantime. This
        // exit skips the reset below, so a bandit drawn into a fight keeps its agent enabled.
        bandit = FindLivingBandit(point);
        if (!bandit || bandit->Behaviour->IsAggroed()) co_return;
    }
    character->Animator().SetRunValue(0, false);
    agent.SetEnabled(false);
    // Closes the last 0.33 m and turns the bandit as its point demands. After a timeout it stays
    // where it stopped.
    if (isThere()) character->GetObject().SetPose(goal);
}

// Also works for a point whose turn never came: with the override gone and the point enabled, its
// bandit can spawn at its own place. Behaviour is allowed again before Run is called on a living
// bandit.
static void ReleaseArrivingBandit(BanditSpawnPointHandle point) {
    auto& requests = Services::Get<BanditSpawnRequestProvider>();
    auto& bandits = Services::Get<BanditsNpcService>();
    requests.RemoveSpawnPositionOverride(point);
    requests.SetSpawnPointEnabled(point, true);
    bandits.SetBehaviourRunEnabled(point, true);
    if (const BanditNpcContext* bandit = FindLivingBandit(point)) bandit->Behaviour->Run();
}

Routine BanditArrivalRoutine(BanditSpawnGroupHandle group, Vector3 hidingPosition, NavigationLayer layer, float startDelay) {
    constexpr float betweenBandits = 0.5f, afterLast = 1.5f, patience = 3; // seconds
    auto& requests = Services::Get<BanditSpawnRequestProvider>();
    auto& bandits = Services::Get<BanditsNpcService>();
    auto points = Services::Get<BattleAreaActivityDataService>().GetPointHandles(group);
    std::vector<RoutineHandle> walks;
    Undo noTouches = UISystem::Get<UIClickableZoneJoystick>().SetClicksAllowed(false);
    Undo noStick = UISystem::Get<UIJoystick>().SetEnabled(false);
    // Set up before the first wait, so that a stop during the start delay releases the bandits
    // too. It is declared after walks and points, which therefore still exist when it runs. The
    // walks belong to the characters and must be stopped one by one.
    Undo release([&] {
        for (RoutineHandle walk : walks) walk.Stop();
        for (BanditSpawnPointHandle point : points) ReleaseArrivingBandit(point);
    });
    co_await Seconds(startDelay);

    // Done for the whole group before the first spawn, so that no bandit starts to act while still
    // at the hiding place.
    for (BanditSpawnPointHandle point : points) {
        bandits.SetAlivePointed(point, true, layer, NavigationType::QuestLine);
        bandits.SetBehaviourRunEnabled(point, false);
    }
    for (BanditSpawnPointHandle point : points) {
        // The override has to be in place before the point is enabled, or the bandit could appear
        // at its own point.
        requests.OverrideSpawnPosition(point, hidingPosition);
        requests.SetSpawnPointEnabled(point, true);
        // None appears while the player is far away, after a death for example. It then waits at its point.
        double end = Clock::Time() + patience;
        co_await Until([&] { return bandits.IsBanditSpawned(point) || !requests.IsRequestActive(point) || Clock::Time() > end; });
        if (FindLivingBandit(point)) walks.push_back(bandits.GetSpawnedCharacter(point).StartRoutine(WalkToSpawnPoint(point)));
        // Removed even if nothing has spawned, so that a bandit who comes later appears at its own
        // point.
        requests.RemoveSpawnPositionOverride(point);
        // Three bandits that spawn at once take two pauses, 1 s in all, and then the 1.5 s after
        // the last one.
        if (point != points.back()) co_await Seconds(betweenBandits);
    }
    co_await Seconds(afterLast);
    // Keeps the input blocked until the last walk has arrived, been broken off or run out of time.
    for (RoutineHandle walk : walks) co_await walk;
}

} // namespace Vantor
