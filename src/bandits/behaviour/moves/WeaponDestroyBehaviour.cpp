#include "bandits/behaviour/moves/WeaponDestroyBehaviour.h"

#include "combat/weapons/WeaponView.h"
#include "platform/base/Random.h"
#include "units/character/Character.h"

namespace Vantor {

static Routine DropWeaponRoutine(Ref<WeaponView> weapon, Vector3 deathImpulse) {
    constexpr float held = 0.5f, lying = 2.5f; // s
    constexpr float spin = 220 * ToRadians; // at most, a second
    co_await Seconds(held);
    weapon->GetObject().SetParent(nullptr, Keep::World);
    weapon->EnableColliders();
    auto& body = weapon->GetObject().Add<Body>();
    body.SetVelocity(deathImpulse * 0.5f);
    body.SetSpin(GameRandom().InUnitSphere() * spin);
    co_await Seconds(lying);
    weapon->GetObject().Destroy();
}

void WeaponDestroyBehaviour::Hold(WeaponView& weapon) { _weaponView = weapon; }

void WeaponDestroyBehaviour::Drop(Character& character, Vector3 deathImpulse) {
    if (_weaponView && !_runRoutine.IsRunning()) _runRoutine = character.StartRoutine(DropWeaponRoutine(_weaponView, deathImpulse));
}

void WeaponDestroyBehaviour::Complete() {
    _runRoutine.Stop();
    if (!_weaponView) return;
    _weaponView->SetActive(false); // a pooled bandit that is rebuilt in this frame must not find it in its hand
    _weaponView->GetObject().Destroy();
}

} // namespace Vantor
