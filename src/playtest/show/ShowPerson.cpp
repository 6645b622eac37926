/*
 * Dresses a character at start and, if a hit does damage, keeps it in an endless round of being
 * hit, falling and standing up. The round is a routine on this component.
 */
#include "playtest/show/ShowPerson.h"

#include "units/feedback/CharacterOutline.h"
#include "units/model/UnitService.h"
#include "units/skin/CharacterSkinService.h"

namespace Vantor {

void ShowPerson::OnStarted() {
    auto& person = GetObject().Get<Character>();
    CharacterSkinService skins;
    skins.CreateGameplayCharacterSkin(person, _gender);
    person.Init();
    skins.UpdateMeshes(person.Skin(), _gender, _hair, _beard);
    skins.UpdateColors(person.Skin(), _gender, _skinColor, _hairColor);
    skins.SetClothes(person.Skin(), _gender, _clothes);
    if (_outline) person.Get<CharacterOutline>()->AddOutline(*_outline);
    if (_hit > 0) StartRoutine(TakeHits());
}

Routine ShowPerson::TakeHits() {
    auto& person = GetObject().Get<Character>();
    auto& units = Services::Get<CharacterUnitService>();
    // Each round makes a new unit with 100 health, as the last round removed its own. If nothing
    // alters the damage, a _hit of 25 takes four hits, so the fall comes after 2.4 seconds.
    for (;;) {
        Services::Get<HealthBarService>().CreateBandit(person, 1, BanditFeatureFlags::None, 3);
        units.CreateNpcCharacterUnit(person, UnitRole::Neutral, 100, {});
        while (!units.IsDead(person)) {
            co_await Seconds(0.6f);
            units.TakeDamage({.Receiver = person, .Damage = _hit, .Type = DamageType::Melee, .IsCritical = _hit > 30});
        }
        person.Skin().ToRagdoll(_push);
        co_await Seconds(3);
        person.Skin().ToAnimator(true);
        person.Animator().StandUp(person.Skin().LyingDirection());
        // Removed before the next round registers the same person again.
        units.RemoveUnit(person);
        co_await Seconds(2);
    }
}

} // namespace Vantor
