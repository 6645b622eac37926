/*
 * Joins movement, shooting and visuals into one attack and passes each command on to them. The
 * parts share one config and one targeting object, so a change of target reaches them without a
 * call.
 */
#include "player/attacker/BasicAttacker.h"

namespace Vantor {

// The parts are built in the order the fields are declared: config and targeting come first
// because the others refer to them.
BasicAttacker::BasicAttacker(Character& character, CharacterGender characterGender, PlayerAttackerConfig config)
    : _config(std::move(config)),
      _targeting(character, _config.AttackDistance),
      _movement(Make<MovementAndRotationHandler>(character, _config, _targeting)),
      _shooting(Make<ShootingHandler>(character, _config, _targeting, *_movement)),
      _visuals(Make<WeaponVisualHandler>(character, characterGender, _targeting, *_shooting, _config)) {
    // The visuals need the shooting handler to be built, so the shoot point can only be handed
    // back afterwards.
    _shooting->SetShootPoint(_visuals->ShootPoint());
}

void BasicAttacker::Run(bool sameWeapon) {
    _movement->Start();
    _shooting->Start();
    _visuals->ShowCombat(sameWeapon);
    _movement->SetCombatMovement(true);
}

void BasicAttacker::Stop() {
    _movement->Stop();
    _shooting->Stop();
    _visuals->HideCombat();
}

void BasicAttacker::ShowWeaponInstant() {
    _visuals->ShowWeaponInstant();
    _movement->SetCombatMovement(true);
}

void BasicAttacker::HideWeaponInstant() {
    _visuals->HideWeaponInstant();
    _movement->SetCombatMovement(false);
}

void BasicAttacker::StartReload() {
    _shooting->OnReloadStart();
    _movement->OnReloadStart();
    _visuals->OnReloadStart();
}

void BasicAttacker::EndReload() {
    _shooting->OnReloadEnd();
    _movement->OnReloadEnd();
    _visuals->OnReloadEnd();
}

} // namespace Vantor
