/*
 * Two sources drive the weapon's visuals: direct calls for showing, combat and reloads, and the
 * ShootingHandler, whose Shooted event and polled AimingTime and OnCooldown steer the flash, the
 * grenade and the sniper line. ShowCombat starts a short show-up routine and, where the weapon
 * needs them, endless per-frame routines, which HideCombat ends. The flags _viewShown, _isInCombat
 * and _isReloading decide what may still appear after a wait or a reload. DeInit destroys the
 * cloned views, so ShootPoint and the show and hide calls must not follow it.
 */
#include "player/attacker/WeaponVisualHandler.h"

#include "core/geometry/DDraw.h"
#include "core/utility/StringConstants.h"
#include "units/feedback/SimpleCharacterFlyingText.h"
#include "units/skin/CharacterSkin.h"
#include "world/sound/SoundService.h"

namespace Vantor {

WeaponVisualHandler::WeaponVisualHandler(Character& character, CharacterGender characterGender, const AttackerTargeting& targeting,
    ShootingHandler& shootingHandler, const PlayerAttackerConfig& config)
    : _character(character), _targeting(targeting), _shootingHandler(shootingHandler), _config(config) {
    constexpr float ReduceRadiusCoefficient = 0.99f; // whatever stands on the circle is in range
    shootingHandler.Shooted.Subscribe(*this, &WeaponVisualHandler::OnShoot);

    _weaponView = Clone(*config.WeaponPrefab, &character.Skin().PistolPoint());
    _weaponView->Init(characterGender);
    _weaponView->SetActive(false);

    _rangeCircle = Clone(Content::Get<IngameCircle>("weapon_range"), &character.GetObject());
    _rangeCircle->Init(config.AttackDistance * ReduceRadiusCoefficient, true);
    _rangeCircle->GetObject().SetLocalPosition({0, 15, 0}); // it projects its ring down onto the ground
    _rangeCircle->Hide();

    // Without a prefab _sniperLine stays empty. ShowCombat checks this before it starts
    // AimingRoutine, which uses the line unchecked.
    if (!config.SniperLinePrefab) return;
    _sniperLine = Clone(*config.SniperLinePrefab, Pose());
    _sniperLine->Hide();
}

void WeaponVisualHandler::DeInit() {
    // OnShoot uses the weapon view, so the subscription ends before the view is destroyed.
    _shootingHandler.Shooted.Unsubscribe(*this);
    StopRoutines();
    _weaponView->GetObject().Destroy();
    _rangeCircle->GetObject().Destroy();
    if (_sniperLine) _sniperLine->GetObject().Destroy();
}

void WeaponVisualHandler::ShowWeaponInstant() {
    _viewShown = true;
    _weaponView->SetActive(true);
}

void WeaponVisualHandler::HideWeaponInstant() {
    _viewShown = false;
    _weaponView->SetActive(false);
    _rangeCircle->Hide();
    // A show-up routine still waiting would bring the range circle back.
    _visualRoutine.Stop();
}

void WeaponVisualHandler::OnReloadStart() {
    _isReloading = true;
    SimpleCharacterFlyingText(FlyingType::Reload).ShowText(*_character, StringConstants::Reloading);
    Services::Get<SoundService>().PlayPlayerReload();
    // The text and the sound come with every reload, the animation only in combat and never for
    // grenades.
    if (_isInCombat && !_config.IsHandThrown()) _character->Animator().SetReloading();
    ShowRangeCircle();
}

void WeaponVisualHandler::OnReloadEnd() {
    _isReloading = false;
    ShowRangeCircle();
}

// A reload may begin or end after the fight; the circle must not come back then.
void WeaponVisualHandler::ShowRangeCircle() {
    if (!_isInCombat) return;
    _isReloading ? _rangeCircle->ShowDisabled() : _rangeCircle->ShowEnabled();
}

void WeaponVisualHandler::ShowCombat(bool sameWeapon) {
    _isInCombat = true;
    // The show-up starts afresh on every call, while the per-frame routines below are left alone
    // if they already run.
    _visualRoutine.Stop();
    _visualRoutine = _coroutineHost->StartRoutine(VisualAnimationRoutine(sameWeapon));
    if (_sniperLine && !_aimingRoutine.IsRunning()) _aimingRoutine = _coroutineHost->StartRoutine(AimingRoutine());
    if (_config.IsHandThrown() && !_throwerRoutine.IsRunning()) _throwerRoutine = _coroutineHost->StartRoutine(ThrowerRoutine());
}

void WeaponVisualHandler::HideCombat() {
    // A show-up routine may still be waiting; with this flag cleared, its ShowRangeCircle does
    // nothing.
    _isInCombat = false;
    _rangeCircle->Hide();
    _aimingRoutine.Stop();
    _throwerRoutine.Stop();
    if (_sniperLine) _sniperLine->Hide();
}

// A new weapon appears after 0.25 s and its circle after 0.5 s; with the same weapon it is at once
// and 0.25 s.
Routine WeaponVisualHandler::VisualAnimationRoutine(bool sameWeapon) {
    PlaySwapEffect();
    if (!sameWeapon) {
        _character->Animator().ShowWeapon();
        co_await Seconds(0.25f);
    }
    // This also brings back a grenade model that OnShoot had hidden.
    _weaponView->SetActive(_viewShown);
    co_await Seconds(0.25f);
    ShowRangeCircle();
}

// A wave that runs out to the weapon's range.
void WeaponVisualHandler::PlaySwapEffect() {
    Object& effect = Clone(Content::Get<Object>("fx_weapon_swap"), &_character->GetObject());
    effect.SetLocalPosition({0, 0.003f, 0});
    // The scale is a diameter, a touch over twice the range: 10 gives 20.01.
    effect.SetLocalScale(Vector3(_config.AttackDistance * 2.001f));
    effect.Destroy(2);
}

void WeaponVisualHandler::OnShoot() {
    if (ParticleEffect* flash = _weaponView->Fx()) flash->Play();
    if (_config.IsHandThrown()) _weaponView->SetActive(false);
}

// Puts the next grenade into the hand once the throw and its cool-down are over.
Routine WeaponVisualHandler::ThrowerRoutine() {
    // During a throw AimingTime is already -1, so it is OnCooldown that keeps the hand empty.
    for (;; co_await NextFrame())
        if (_viewShown && _shootingHandler.AimingTime() < 0 && !_shootingHandler.OnCooldown()) _weaponView->SetActive(true);
}

Routine WeaponVisualHandler::AimingRoutine() {
    for (;; co_await NextFrame()) {
        // AimingTime is -1 while the player still turns, so the line appears only once he faces
        // the target.
        if (_shootingHandler.AimingTime() > 0)
            UpdateSniperLine();
        else
            _sniperLine->Hide();
    }
}

// The line is red while it ends on the target. It needs a wall or the ground ahead to be drawn at all.
void WeaponVisualHandler::UpdateSniperLine() {
    constexpr float RayCastShootPointBackOffset = 1.5f, MinDistanceToCharacter = 0.4f, farthest = 100; // m
    const auto* target = dynamic_cast<const Character*>(_targeting.Target.Get());
    // Without a character as target, the line keeps its last pose and length.
    if (!target) return _sniperLine->ShowWarning();

    Pose muzzle = ShootPoint().GetPose();
    // The ray starts 1.5 m behind the muzzle, so that it also finds what the muzzle already
    // touches or has passed. The lengths below subtract this offset again.
    Vector3 direction = ShootPoint().Forward(), origin = muzzle.Position - direction * RayCastShootPointBackOffset;
    std::optional<Hit> wall = DDraw::Raycast(origin, direction, farthest, LayerMasks::Obstacles);
    if (!wall || wall->Distance <= MinDistanceToCharacter) return _sniperLine->Hide();

    float length = farthest, toWall = wall->Distance - RayCastShootPointBackOffset;
    // With a wall hit at 6.5 and the target at 4.5, toWall is 5 and length 3 + 0.4 = 3.4: red.
    // With the target at 6.2, length is 5.1, so the line is cut at 5 and not red. A miss leaves
    // 100, more than toWall can reach.
    if (std::optional<Hit> hit = target->TryRayCastCharacterCollider(origin, direction, farthest))
        length = hit->Distance - RayCastShootPointBackOffset + (hit->Distance > 1 ? MinDistanceToCharacter : 0);
    _sniperLine->GetObject().SetPose(muzzle);
    _sniperLine->SetLength(std::min(length, toWall));
    length < toWall ? _sniperLine->ShowRedWarning() : _sniperLine->ShowWarning();
}

} // namespace Vantor
