/*
 * Builds the player's figure for the inventory window, dresses it and puts a weapon in its hand.
 * CreateSkinMeshes has to run first, because the other methods use the skin without checking it.
 * Clothes change at once, while a weapon arrives through a routine that starts the reload
 * animation and sound and swaps the view a moment later.
 */
#include "inventory/grid/InventoryPreview.h"

#include "combat/weapons/WeaponAssets.h"
#include "combat/weapons/WeaponView.h"
#include "core/persistence/StateServices.h"
#include "core/utility/LayerMasks.h"
#include "platform/content/Content.h"
#include "ui/root/UISystem.h"
#include "units/character/CharacterAnimator.h"
#include "units/skin/CharacterSkin.h"
#include "units/skin/CharacterSkinService.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void InventoryPreview::CreateSkinMeshes() {
    const PlayerState& player = SavedGame().PlayerState;
    auto& skins = Services::Get<CharacterSkinService>();
    if (!_skin) _skin = skins.CreateUICharacterSkin(nullptr, player.Gender, UISystem::GetCharacterCamera());
    skins.UpdateLooks(*_skin, player);
    auto& animator = _skin->GetObject().Get<CharacterAnimator>();
    animator.SetUpdateMode(AnimationClock::Unscaled);
    animator.DisableAttackMode();
    // A weapon change still waiting would put a weapon into the hand after it was emptied, so
    // routines stop before the drop.
    StopRoutines();
    DropWeapon();
}

void InventoryPreview::SetClothes(const OrderedMap<BodyPartType, std::string>& clothIds) {
    auto& skins = Services::Get<CharacterSkinService>();
    skins.SetClothes(*_skin, SavedGame().PlayerState.Gender, clothIds);
    UIPortraitCharacterCamera& portrait = UISystem::GetPortraitCharacterCamera();
    if (!portrait.Skin) return;
    skins.SetClothes(portrait.Skin->Get<CharacterSkin>(), SavedGame().PlayerState.Gender, clothIds);
    portrait.UpdateTexture();
}

void InventoryPreview::SetWeapon(const WeaponItemModel& weapon) {
    // Of several quick selections only the last one gets its view, since each call cancels the
    // pending swap.
    StopRoutines();
    StartRoutine(SetWeaponRoutine(weapon.WeaponViewPrefab, weapon.WeaponAnimationType));
}

Routine InventoryPreview::SetWeaponRoutine(const WeaponView* prefab, WeaponAnimationType animationType) {
    _skin->GetObject().Get<CharacterAnimator>().SetReloading();
    Services::Get<SoundService>().PlayPlayerReload();
    co_await Seconds(0.2f, TimeKind::Real);

    // The old weapon stays in the hand for the first 0.2 seconds of the reload, in real time, so a
    // paused game does not hold up the swap.
    DropWeapon();
    WeaponView& view = Clone(*prefab, &_skin->PistolPoint());
    _weaponView = view.GetObject();
    view.Init(SavedGame().PlayerState.Gender);
    LayerMasks::SetLayerRecursive(*_weaponView, Layer::UI);
    Content::Only<WeaponAssets>().UIMaterialReplacementSetup.ApplyBelow(*_weaponView);
    _skin->GetObject().Get<CharacterAnimator>().SetAttackMode(animationType);
}

void InventoryPreview::DropWeapon() {
    if (_weaponView) _weaponView->Destroy();
}

} // namespace Vantor
