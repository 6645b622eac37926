#pragma once

#include "core/persistence/BodyPartType.h"
#include "core/services/Services.h"
#include "units/skin/CharacterSkin.h"
#include "units/skin/CharacterSkinAssets.h"

#include <string_view>

namespace Vantor {

struct PlayerState;
class UICharacterCamera;

// Creates character skins for play, previews and portraits, and applies saved looks and clothes to them.
class CharacterSkinService final : public Owner, public IService {
public:
    CharacterSkin& CreateGameplayCharacterSkin(Character& character, CharacterGender gender); // before the character's `Init`
    // For a UI preview. Pass a character if the preview is to be animated.
    CharacterSkin& CreateUICharacterSkin(Character* character, CharacterGender gender, Object& parent);
    CharacterSkin& CreateUICharacterSkin(Character* character, CharacterGender gender, UICharacterCamera& characterCamera);

    CharacterSkin& InstantiateSkin(CharacterGender gender, Object& target);
    void ApplyUIMaterialReplacements(CharacterSkin& skin);
    // An unknown id shows none.
    void UpdateMeshes(CharacterSkin& skin, CharacterGender gender, std::string_view hairId, std::string_view beardId);
    void UpdateColors(CharacterSkin& skin, CharacterGender gender, std::string_view skinColorId, std::string_view hairColorId);
    void UpdateLooks(CharacterSkin& skin, const PlayerState& player); // the player's hair, beard and colors
    void SetClothes(CharacterSkin& skin, CharacterGender gender, const OrderedMap<BodyPartType, std::string>& clothIds);
};

} // namespace Vantor
