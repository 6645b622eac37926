/*
 * Places policemen outside a building's door and lets them hunt a character down.
 * CreatePolicemanInBuilding records each one in _policemen, and AttackCharacter accepts only those
 * on that list. The chase is a routine that repeats short steps: set the speed, move the
 * destination, wait, and strike when the target is in range. DestroyAllPolicemen empties the list
 * and removes the policemen from the scene.
 */
#include "construction/heists/HeistPoliceService.h"

#include "platform/navigation/NavAgent.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "units/character/CharacterAnimator.h"
#include "units/model/CharacterUnitService.h"
#include "units/model/UnitService.h"
#include "world/buildings/DoorEntrance.h"

namespace Vantor {

namespace {

constexpr float PoliceGroundReach = 10; // m in which the navigation mesh is searched

// The chase of one policeman. It runs on the policeman and ends when the target is dead.
struct HeistPolicemanBehaviour final : Owner {
    HeistPolicemanBehaviour(HeistPoliceman& policeman, Character& target, const HeistPoliceConfig& config)
        : Policeman(policeman), Target(target), Config(config) {}

    HeistPoliceman& Policeman;
    Ref<Character> Target;
    const HeistPoliceConfig& Config;

    Vector3 ToTarget() const { return Target->GetObject().Position() - Policeman.GetObject().Position(); }

    Routine ChaseAndAttackRoutine() const {
        constexpr float stepsToFullSpeed = 30;
        NavAgent& agent = *Policeman.Agent();
        CharacterAnimator& animator = Policeman.Animator();
        animator.SetEnemyFistLayer(false);
        animator.SetRunValue(1, false);
        for (int tick = 1; !Services::Get<CharacterUnitService>().IsDead(*Target); ++tick) {
            // The speed grows over the first 30 steps: step 15 gives half of it, 2.15 m/s at the
            // default of 4.3. Steps are counted and not frames, so the ramp takes at least 30
            // times ReactionDelay, 1.5 seconds by default.
            agent.Speed = Config.Speed * Clamp01(float(tick) / stepsToFullSpeed);
            animator.SetRunValue(Clamp01(agent.Velocity().Length() / Config.Speed), false);
            // Aims one metre short of the target, on the policeman's side, which is within the
            // default AttackRange. If no place on the mesh is found, the former destination stays.
            if (auto place = Navigation::Nearest(Target->GetObject().Position() - Normalize(ToTarget()), PoliceGroundReach))
                agent.SetDestination(*place);
            co_await Seconds(Config.ReactionDelay);
            animator.SetAiming(ToTarget().Length() <= 2 * Config.AttackRange);
            // Measured again after the wait, since both may have moved. The next chase step begins
            // only when the strike is over.
            if (ToTarget().Length() <= Config.AttackRange) co_await StrikeRoutine();
        }
    }

    // Range is tested before the swing and not again at the blow. The damage equals the target's
    // full health, so it does not depend on how much is left.
    Routine StrikeRoutine() const {
        CharacterAnimator& animator = Policeman.Animator();
        animator.SetEnemyFistLayer(true);
        animator.SetAttackMode(WeaponAnimationType::Fists);
        animator.SetRunValue(0, false);
        animator.TriggerAttack();
        co_await RotateToTarget(Config.RotateSpeed, Config.AttackDelay);
        animator.SetAiming(false);
        Services::Get<UnitService>().TakeDamage({.Source = Policeman,
            .Receiver = *Target,
            .Damage = Services::Get<CharacterUnitService>().GetMaxHealth(*Target),
            .Type = DamageType::Melee,
            .Impulse = Policeman.GetObject().Forward()});
        co_await RotateToTarget(10, 1);
        animator.SetEnemyFistLayer(false);
    }

    Routine RotateToTarget(float rotateSpeed, float seconds) const {
        Object& body = Policeman.GetObject();
        for (; seconds > 0; seconds -= Clock::Delta()) {
            // Turns by a share of what remains: at speed 20 a frame of 0.02 seconds covers 0.4 of
            // it. The clamp stops long frames from turning too far, and the flattened direction
            // keeps the body upright.
            body.SetRotation(Blend(body.Rotation(), LookRotation(Flat(ToTarget())), Clamp01(Clock::Delta() * rotateSpeed)));
            co_await NextFrame();
        }
    }
};

} // namespace

HeistPoliceman& HeistPoliceService::CreatePolicemanInBuilding(const Building& building) {
    constexpr float outside = 1.5f; // m
    // The building needs at least one entrance. Its lock faces inwards, so going against its
    // forward direction leads outside.
    const Object& lock = building.Entrances().at(0)->LockPoint();
    Vector3 spot = Flat(lock.Position() - lock.Forward() * outside);
    HeistPoliceman& policeman = Clone(_prefab, Pose{Navigation::Nearest(spot, PoliceGroundReach).value_or(spot), Inverse(lock.Rotation())});
    policeman.SetActive(true);
    policeman.Init();
    _policemen.emplace_back(policeman);
    return policeman;
}

void HeistPoliceService::AttackCharacter(HeistPoliceman& policeman, Character& target) {
    if (!Contains(_policemen, &policeman, &Ref<HeistPoliceman>::Get)) return;
    // The lambda owns the behaviour, because the chase uses its members after every wait.
    policeman.StartRoutine([behaviour = Make<HeistPolicemanBehaviour>(policeman, target, _config)]() -> Routine {
        co_await behaviour->ChaseAndAttackRoutine();
    });
}

void HeistPoliceService::DestroyAllPolicemen() {
    // The list is emptied before the first is destroyed, and policemen that are already gone are
    // skipped.
    for (const auto& policeman : std::exchange(_policemen, {}))
        if (policeman) policeman->GetObject().Destroy();
}

bool HeistPoliceService::CanAttack(const Pose& attacker, Vector3 target, float attackRange, float attackAngle) {
    Vector3 toTarget = target - attacker.Position;
    // An angle of 90 allows 45 degrees to either side. Height counts for the range but not for the
    // angle.
    return toTarget.Length() <= attackRange && Angle(attacker.Rotation * Vector3(0, 0, 1), Flat(toTarget)) <= attackAngle / 2;
}

} // namespace Vantor
