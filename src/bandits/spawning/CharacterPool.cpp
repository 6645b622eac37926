/*
 * Keeps returned characters parked by prefab, so that Pop can reuse one instead of cloning. Pop
 * records the prefab of each character it hands out. Push takes that record back, clears what the
 * last use left on the character and parks it under the same prefab. Without a record Push does
 * nothing, so giving a character back twice is harmless.
 */
#include "bandits/spawning/CharacterPool.h"

#include "combat/hazards/HazardService.h"
#include "core/services/Services.h"
#include "navigation/guidance/NavigationService.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/CharacterAnimator.h"
#include "units/feedback/CharacterFxService.h"
#include "units/skin/CharacterSkin.h"

namespace Vantor {

Character& CharacterPool::Pop(const Character& prefab, Vector3 position, Quaternion rotation) {
    std::vector<Ref<Character>>& parked = _poolsByPrefab[&prefab];
    Character* character = nullptr;
    // The loop also drops references whose character no longer exists. With A and then a dead
    // reference parked, the first pass drops the dead one, the second finds A and takes it off the
    // list.
    for (; !character && !parked.empty(); parked.pop_back()) character = parked.back().Get();
    if (character) {
        character->GetObject().SetParent(nullptr, Keep::World);
        // Set before the character is switched on, so it never appears at its parked place.
        character->GetObject().SetPose({position, rotation});
        character->SetActive(true);
    } else {
        character = &Clone(prefab, Pose{position, rotation});
        character->Init();
    }
    _aliveCharacterPrefabs.Add(character, &prefab);
    return *character;
}

// A parked character keeps its animator, so a setting that is not reset here could carry over to
// its next use.
static void ResetAnimator(CharacterAnimator& animator) {
    animator.ClearIdleAnimationOverride();
    animator.SetRunValue(0, false);
    animator.SetSwimValue(0, false);
    animator.SetClimbLadderValue(0);
    animator.SetAiming(false);
    animator.SetCarry(false);
    animator.Scared(false);
    animator.SetHacking(false);
    animator.SetCarDoor(false);
    animator.SetSlowAiming(false);
    animator.SetClimbLadderEnabled(false);
    animator.SetEnemyFistLayer(false);
    animator.SetSpecialMovementPrepare(false);
}

void CharacterPool::Push(Character& character) {
    const Character* prefab = _aliveCharacterPrefabs.Take(character);
    if (!prefab) return;
    Services::Get<CharacterTransportService>().Clear(character);
    Services::Get<NavigationService>().DisableOutline(character);
    Services::Get<CharacterFxService>().StopAll(character);
    Services::Get<HazardService>().RemoveHazardsFromCharacter(character);
    character.Skin().ToAnimator(true);
    ResetAnimator(character.Animator());

    Object& object = character.GetObject();
    object.SetActive(false);
    object.SetParent(_pooledObjectsParent.Get(), Keep::Local);
    object.SetLocalPosition({});
    object.SetLocalRotation({});
    _poolsByPrefab[prefab].emplace_back(character);
}

} // namespace Vantor
