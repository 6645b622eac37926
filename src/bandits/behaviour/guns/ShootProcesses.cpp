/*
 * Turns a finished aiming into shots, in one of five ways that the factory at the end picks from
 * the config. The caller brackets a use with StartAttack and StopAttack, which switch the aiming
 * pose, and awaits ShootRoutine in between. The shared base decides whether a target still counts
 * and keeps the flag that colours the aim line red. A process checks the target again before it
 * fires, as it may have died or left since the aiming.
 */
#include "bandits/behaviour/guns/ShootProcesses.h"

#include "core/utility/GameplayUtility.h"
#include "core/utility/RecoilData.h"
#include "core/utility/TransformExtensions.h"
#include "platform/time/Clock.h"

namespace Vantor {

namespace {

// The steps that all five processes share.
class ShootProcess : public INpcShootProcess {
public:
    ShootProcess(const ShootNpcAttackStateConfig& config, const NpcGun& gun, float projectileSpeed = 9)
        : _config(config), _gun(gun), _bullet{projectileSpeed, config.Damage, config.Impulse, config.AttackDistance * projectileSpeed} {}

    bool IsShooting() const override { return _isShooting; }

    void StartAttack() override {
        // Bursts get their style shot by shot in Shoot instead.
        if (_config.ShotsAmount == 1) Animator().SetAttackStyle(WeaponAnimationStyle::Single);
        Animator().SetAiming(true);
    }

    void StopAttack() override {
        Animator().SetAiming(false);
        _isShooting = false;
    }

protected:
    CharacterAnimator& Animator() const { return _gun.Bandit().Animator(); }

    // Attack speed 2 turns 1 s into 0.5 s. The multiplier must not be zero.
    float Hastened(float seconds) const { return seconds / _gun.Multipliers().AttackSpeed; }

    Vector3 WayTo(const Character& target) const { return _unitService->GetPosition(target) - _gun.Bandit().Position(); }

    Vector3 AimAt(const Character& target) const { return _gun.DirectionTo(_unitService->GetHitPosition(target)); }

    // The null test comes first because the other two tests dereference the target. With a
    // distance of 10 and a range multiplier of 1.5, a target counts up to just under 15.
    bool IsValid(Ref<Character> target) const {
        return target && !_unitService->IsDead(*target) &&
               WayTo(*target).Length() < _config.AttackDistance * _gun.Multipliers().AttackRange;
    }

    void PlayShotEffects() const {
        Animator().TriggerAttack();
        _gun.PlayFxAndSound(_config.Sound);
    }

    // The bandit holds still with a red line. False: the target died or left the reach meanwhile.
    RoutineOf<bool> HoldAim(Ref<Character> target, float seconds) {
        _isShooting = true;
        // The timer advances inside the condition, after the validity test, so a lost target ends
        // the hold without waiting for the time to run out.
        for (float timer = 0; IsValid(target) && (timer += Clock::Delta()) < Hastened(seconds);) co_await NextFrame();
        _isShooting = false;
        // The loop ends for either reason, so the target is tested once more to tell them apart.
        co_return IsValid(target);
    }

    Uses<UnitService> _unitService;
    const ShootNpcAttackStateConfig& _config;
    NpcGun _gun;
    NpcBullet _bullet;
    bool _isShooting = false;
};

// One bullet straight at the target.
class SingleShootProcess final : public ShootProcess {
public:
    using ShootProcess::ShootProcess;

    Routine ShootRoutine(Ref<Character> target) override {
        if (!IsValid(target)) co_return;
        FaceDirection(_gun.Bandit(), WayTo(*target));
        PlayShotEffects();
        _gun.LaunchFan(_bullet, AimAt(*target));
        co_await Seconds(Hastened(_config.WaitAfterShooting));
    }
};

// A fast bullet along the barrel, after a second in which the bandit no longer turns: time to step off the line.
class SniperShootProcess final : public ShootProcess {
public:
    SniperShootProcess(const ShootNpcAttackStateConfig& config, const NpcGun& gun) : ShootProcess(config, gun, 35) {}

    Routine ShootRoutine(Ref<Character> target) override {
        // There is no FaceDirection here: the bandit keeps the facing that the aiming left it
        // with.
        if (!co_await HoldAim(target, 1.02f)) co_return;
        PlayShotEffects();
        // Along the barrel and not through AimAt, so a target that has stepped aside is missed.
        _gun.LaunchFan(_bullet, _gun.Muzzle().Forward());
        co_await Seconds(Hastened(_config.WaitAfterShooting));
    }
};

// Pellets at where the target stood a moment ago. The multi-shot perk does not widen them.
class ShotgunShootProcess final : public ShootProcess {
public:
    using ShootProcess::ShootProcess;

    Routine ShootRoutine(Ref<Character> target) override {
        if (!IsValid(target)) co_return;
        // A copy taken before the hold. Both the facing and the pellets use it, so moving during
        // the hold takes the target out of the centre of the spread.
        Vector3 aimPoint = _unitService->GetHitPosition(*target);
        FaceDirection(_gun.Bandit(), aimPoint - _gun.Bandit().Position());
        if (!co_await HoldAim(target, 0.2f)) co_return;
        PlayShotEffects();
        // The target is not tested between pellets: once begun, the salvo is completed even if the
        // target dies, which works because the aim point is a copy.
        for (int pellet = 0; pellet < _config.ProjectilesPerShot; ++pellet) {
            auto recoil = RecoilData::WithFullRandom(pellet, _config.MaxRecoilAtShotNumber, _config.FirstShotRecoil, _config.MaxRecoil);
            _gun.Launch(_bullet, GetRecoiledDirection(_gun.DirectionTo(aimPoint), recoil));
            // Spreads the salvo over frames: five pellets leave as one, then two, then two.
            if (pellet % 2 == 0) co_await NextFrame();
        }
        co_await Seconds(Hastened(_config.WaitAfterShooting));
    }
};

// A burst. Its first shot leaves one interval after the aiming.
class MultipleShootProcess : public ShootProcess {
public:
    using ShootProcess::ShootProcess;

    Routine ShootRoutine(Ref<Character> target) override {
        _isShooting = true;
        int shot = 0;
        // The target is tested before each shot and in the frames between, so its death or escape
        // breaks off the burst.
        for (float timer = 0; IsValid(target) && shot < _config.ShotsAmount;) {
            Turn(Flat(WayTo(*target)));
            timer += Clock::Delta();
            if (timer >= Hastened(_config.TimeBetweenShots)) {
                // The surplus is dropped, so an interval is rounded up to whole frames: 0.1 s at
                // 0.04 s a frame becomes 0.12 s.
                timer = 0;
                // Red warns of the first shot; it is not switched on again for the rest of the
                // burst.
                _isShooting = false;
                Shoot(*target, shot++);
            }
            co_await NextFrame();
        }
        _isShooting = false;
        // A burst that was broken off skips the wait, so the bandit is free sooner.
        if (shot == _config.ShotsAmount) co_await Seconds(ClosingWait());
    }

private:
    virtual void Turn(Vector3 toTarget) { FaceDirection(_gun.Bandit(), toTarget); }

    virtual float ClosingWait() const { return _config.WaitAfterShooting; } // the only one that attack speed does not shorten

    void Shoot(const Character& target, int shot) {
        _gun.SetAttackStyle(shot, _config.ShotsAmount);
        PlayShotEffects();
        auto recoil = RecoilData::WithBorderRandom(shot, _config.MaxRecoilAtShotNumber, _config.FirstShotRecoil, _config.MaxRecoil);
        _gun.LaunchFan(_bullet, Normalize(GetRecoiledDirection(AimAt(target), recoil)));
    }
};

// A burst during which the body turns slowly. The bullets fly at the target all the same.
class MachineGunShootProcess final : public MultipleShootProcess {
public:
    using MultipleShootProcess::MultipleShootProcess;

private:
    void Turn(Vector3 toTarget) override {
        // The most degrees to turn in this frame, from a speed in radians per second: 2 at 0.02 s
        // a frame and attack speed 1 gives about 2.3 degrees.
        float most = _config.TurningSpeedWhileShooting * ToDegrees * Clock::Delta() * _gun.Multipliers().AttackSpeed;
        TurnTowardsDirection(_gun.Bandit().GetObject(), toTarget, most);
    }

    float ClosingWait() const override { return Hastened(_config.WaitAfterShooting); }
};

} // namespace

// The order of the tests matters. Bursts are sorted out first, so IsSniper and ProjectilesPerShot
// count just for a config with one shot: three shots with IsSniper set still make a burst. A
// sniper in turn wins over several pellets.
Own<INpcShootProcess> CreateShootProcess(const ShootNpcAttackStateConfig& config, const NpcGun& gun) {
    if (config.ShotsAmount != 1 && config.TurningSpeedWhileShooting > 0) return Make<MachineGunShootProcess>(config, gun);
    if (config.ShotsAmount != 1) return Make<MultipleShootProcess>(config, gun);
    if (config.IsSniper) return Make<SniperShootProcess>(config, gun);
    if (config.ProjectilesPerShot > 1) return Make<ShotgunShootProcess>(config, gun);
    return Make<SingleShootProcess>(config, gun);
}

} // namespace Vantor
