/*
 * Dresses a character from the chosen looks and, if a fall time is set, keeps knocking it over and
 * standing it up again. The skin is created before Init and dressed after it.
 */
#include "devtools/show/ShowPerson.h"

#include "units/skin/CharacterSkinService.h"

namespace Vantor {

void ShowPerson::OnStarted() {
    auto& person = GetObject().Get<Character>();
    CharacterSkinService skins;
    skins.CreateGameplayCharacterSkin(person, _gender);
    person.Init();
    skins.UpdateMeshes(person.Skin(), _gender, _hair, _beard);
    skins.UpdateColors(person.Skin(), _gender, _skinColor, _hairColor);
    skins.SetClothes(person.Skin(), _clothes);
    if (_fallsAfter > 0) StartRoutine(FallAndStandUp());
}

Routine ShowPerson::FallAndStandUp() {
    auto& person = GetObject().Get<Character>();
    for (;;) {
        // With _fallsAfter at 4, a fall comes every 7 seconds: 4 standing and 3 lying.
        co_await Seconds(_fallsAfter);
        person.Skin().ToRagdoll(_push);
        co_await Seconds(3);
        person.Skin().ToAnimator(true);
        person.Animator().StandUp(person.Skin().LyingDirection());
    }
}

} // namespace Vantor
