/*
 * Creates character skins for the game and for the UI, and applies the chosen hair, colors and
 * clothes to them. A gameplay skin is handed to its character, while a UI skin gets other
 * materials and its own layer. UpdateLooks sets what belongs to the person and SetClothes what is
 * worn over it. SetClothes measures the current hair, so it has to run after a change of hair.
 */
#include "units/skin/CharacterSkinService.h"

#include "core/persistence/GameState.h"
#include "core/utility/LayerMasks.h"
#include "ui/root/UIPreviewCameras.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

using Assets = CharacterSkinAssets;

CharacterSkin& CharacterSkinService::InstantiateSkin(CharacterGender gender, Object& target) {
    return Clone(*Assets::ChoicesOf(gender).SkinPrefab, &target).Get<CharacterSkin>();
}

CharacterSkin& CharacterSkinService::CreateGameplayCharacterSkin(Character& character, CharacterGender gender) {
    CharacterSkin& skin = InstantiateSkin(gender, character.GetObject());
    // Makes this the character's own skin; the UI variants leave that link alone.
    character.SetCharacterSkin(skin);
    return skin;
}

CharacterSkin& CharacterSkinService::CreateUICharacterSkin(Character* character, CharacterGender gender, Object& parent) {
    CharacterSkin& skin = InstantiateSkin(gender, parent);
    ApplyUIMaterialReplacements(skin);
    LayerMasks::SetLayerRecursive(skin.GetObject(), Layer::UI);
    // Only the animator is tied to the character, so the copy can move like it without replacing
    // its skin. Without a character the skin is left unbound.
    if (character) skin.GetObject().Get<CharacterAnimator>().Init(*character);
    return skin;
}

CharacterSkin& CharacterSkinService::CreateUICharacterSkin(
    Character* character, CharacterGender gender, UICharacterCamera& characterCamera) {
    // Placed below the camera's rotating container, so that it turns with it.
    CharacterSkin& skin = CreateUICharacterSkin(character, gender, characterCamera.RotateContainer());
    characterCamera.SetCharacterSkin(skin.GetObject());
    return skin;
}

void CharacterSkinService::ApplyUIMaterialReplacements(CharacterSkin& skin) {
    Content::Only<Assets>().UIMaterialReplacementSetup.ApplyBelow(skin.GetObject());
}

void CharacterSkinService::UpdateMeshes(CharacterSkin& skin, CharacterGender gender, std::string_view hairId, std::string_view beardId) {
    auto find = [](const auto& choices, std::string_view id) {
        const auto* choice = FindBy(choices, id, &Assets::MeshChoice::Id);
        // An unknown id gives a choice without a mesh, so the character is bald or beardless.
        // Colors differ: they fall back to the first choice.
        return choice ? *choice : Assets::MeshChoice();
    };
    Assets::MeshChoice hair = find(Assets::ChoicesOf(gender).Hairs, hairId);
    // The empty choice still goes to SetBeard, which removes a beard that the skin may have had.
    Assets::MeshChoice beard = gender == CharacterGender::Male ? find(Assets::ChoicesOf(gender).Beards, beardId) : Assets::MeshChoice();
    skin.SetHair(hair.Mesh.value_or(nullptr), hair.Placement);
    skin.SetBeard(beard.Mesh.value_or(nullptr), beard.Placement);
}

void CharacterSkinService::UpdateColors(
    CharacterSkin& skin, CharacterGender gender, std::string_view skinColorId, std::string_view hairColorId) {
    // The lists must not be empty, because an unknown id reads element 0.
    auto find = [](const auto& choices, std::string_view id) { return choices[Assets::IndexOf(choices, id)].Color; };
    skin.SetSkinColor(find(Assets::ChoicesOf(gender).SkinColors, skinColorId));
    skin.SetHairColor(find(Assets::ChoicesOf(gender).HairColors, hairColorId));
}

void CharacterSkinService::UpdateLooks(CharacterSkin& skin, const PlayerState& player) {
    UpdateMeshes(skin, player.Gender, player.HairId, player.BeardId);
    UpdateColors(skin, player.Gender, player.SkinColorId, player.HairColorId);
}

// Both body and head clothes can hide things: a hood hides hair and hat, a cap hides the hair.
void CharacterSkinService::SetClothes(CharacterSkin& skin, CharacterGender gender, const OrderedMap<BodyPartType, std::string>& clothIds) {
    const auto& assets = Content::Only<ClothAssets>();
    auto worn = [&](BodyPartType type) -> const ClothData& {
        const std::string* id = clothIds.Find(type);
        // A slot without an entry wears the empty cloth of its type, so taking something off
        // restores the bare part.
        return assets.GetClothData(id ? *id : assets.GetEmptyClothId(type));
    };
    const ClothData &body = worn(BodyPartType::Body), &legs = worn(BodyPartType::Legs), &head = worn(BodyPartType::Head);
    // One mesh with two uses: it replaces the head if ReplaceHead is set, and is worn as a hat
    // otherwise.
    std::shared_ptr<Mesh> headMesh = head.GetMesh(gender);
    std::shared_ptr<Material> headLook = head.Look.value_or(nullptr);
    skin.ChangeBodyParts(BodyPartType::Body, body.GetMesh(gender), body.Look.value_or(nullptr));
    skin.ChangeBodyParts(BodyPartType::Legs, legs.GetMesh(gender), legs.Look.value_or(nullptr));
    // Nulls restore the bare head, which undoes an earlier cloth that replaced it.
    skin.ChangeBodyParts(BodyPartType::Head, head.ReplaceHead ? headMesh : nullptr, head.ReplaceHead ? headLook : nullptr);
    skin.SetHat(head.ReplaceHead ? nullptr : headMesh, headLook, head.HatPlacement);
    // The hat disappears only if both agree: it can be hidden and the body's cloth hides hats. A
    // helmet with CanBeHidden off stays on under a hood.
    skin.SetHatActive(!head.CanBeHidden || !body.TryHideHat);
    skin.SetBeardActive(head.HasBeard);
    // Either cloth alone is enough to hide the hair.
    skin.SetHairActive(body.HasHair && head.HasHair);
    // Shown only under a real hat that hides long hair. If the head is replaced, or the hat leaves
    // the hair visible, these strands would be surplus.
    skin.SetHairBelowHatActive(headMesh && !head.ReplaceHead && !head.HasHair && skin.HasLongHair());
}

} // namespace Vantor
