#pragma once

#include "core/services/CoroutineHost.h"
#include "player/attacker/ShootingHandler.h"
#include "player/tools/IngameCircle.h"

namespace Vantor {

// The visuals of the player's weapon: the model in the hand, its muzzle flash, the range circle and the sniper line.
class WeaponVisualHandler final : public Owner {
public:
    WeaponVisualHandler(Character& character, CharacterGender characterGender, const AttackerTargeting& targeting,
        ShootingHandler& shootingHandler, const PlayerAttackerConfig& config);

    Object& ShootPoint() const { return _weaponView->ShootPoint(); }

    void ShowWeaponInstant();
    void HideWeaponInstant();
    void OnReloadStart();
    void OnReloadEnd();
    void ShowCombat(bool sameWeapon);
    void HideCombat();
    void DeInit();

private:
    Routine VisualAnimationRoutine(bool sameWeapon);
    Routine ThrowerRoutine();
    Routine AimingRoutine();
    void PlaySwapEffect();
    void ShowRangeCircle();
    void UpdateSniperLine();
    void OnShoot();

    Ref<Character> _character;
    const AttackerTargeting& _targeting;
    ShootingHandler& _shootingHandler;
    const PlayerAttackerConfig& _config;
    Uses<CoroutineHost> _coroutineHost;
    Ref<WeaponView> _weaponView;
    Ref<IngameCircle> _rangeCircle;
    Ref<SniperLineView> _sniperLine; // only for weapons that have one

    RoutineHandle _visualRoutine, _aimingRoutine, _throwerRoutine;
    bool _viewShown = true, _isInCombat = false, _isReloading = false;
};

} // namespace Vantor
