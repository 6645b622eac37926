#pragma once

#include "core/persistence/BodyPartType.h"
#include "core/services/Services.h"
#include "units/skin/CharacterSkin.h"
#include "units/skin/CharacterSkinAssets.h"

#include <string_view>

namespace Vantor {

class UICharacterCamera;

// Makes skins for the player, for windows and portraits, and dresses them by what saved games remember.
class CharacterSkinService final : public Owner, public IService {
public:
    CharacterSkin& CreateGameplayCharacterSkin(Character& character, CharacterGender gender); // before the character's `Init`
    // For a window. With a character the skin can be animated like his.
    CharacterSkin& CreateUICharacterSkin(Character* character, CharacterGender gender, Object& parent);
    CharacterSkin& CreateUICharacterSkin(Character* character, CharacterGender gender, UICharacterCamera& characterCamera);

    CharacterSkin& InstantiateSkin(CharacterGender gender, Object& target);
    void ApplyUIMaterialReplacements(CharacterSkin& skin);
    void UpdateMeshes(CharacterSkin& skin, CharacterGender gender, std::string_view hairId, std::string_view beardId); // unknown: none
    void UpdateColors(CharacterSkin& skin, CharacterGender gender, std::string_view skinColorId, std::string_view hairColorId);
    void SetClothes(CharacterSkin& skin, CharacterGender gender, const OrderedMap<BodyPartType, std::string>& clothIds);
};

} // namespace Vantor
