/*
 * Reads the equipped clothes from the saved game on every call and keeps no copy, so a change
 * shows only after RefreshSkinClothes. SetPlayer must come before that call; DressUp works on any
 * skin without it.
 */
#include "player/clothes/PlayerClothManager.h"

#include "core/persistence/StateServices.h"
#include "units/model/CharacterUnitService.h"
#include "units/skin/CharacterSkinService.h"

namespace Vantor {

const OrderedMap<BodyPartType, ClothState>& PlayerClothManager::Equipped() { return SavedGame().InventoryState.EquippedClothes; }

void PlayerClothManager::RefreshSkinClothes() {
    DressUp(_player->Skin());
    auto& units = Services::Get<CharacterUnitService>();
    // The wounds are healed first: `ChangeHealth` tells neither the health bar nor the red warning.
    float wounds = units.GetMaxHealth(*_player) - units.GetHealth(*_player);
    if (wounds > 0) units.Heal({_player, _player, wounds});
    // With 100 bare and clothes worth 30, a player at 80 of 120 is healed by 40 and ends at 130 of
    // 130.
    float health = _bareHealth + static_cast<float>(GetClothHealth());
    units.SetMaxHealth(*_player, health);
    units.ChangeHealth(*_player, health);
}

void PlayerClothManager::DressUp(CharacterSkin& skin) const {
    OrderedMap<BodyPartType, std::string> clothes;
    for (const auto& [part, cloth] : Equipped()) clothes.Add(part, cloth.VisualId);
    Services::Get<CharacterSkinService>().SetClothes(skin, SavedGame().PlayerState.Gender, clothes);
}

// The member pointer picks the field to add up, Hp or Respect; with nothing equipped the sum is 0.
int PlayerClothManager::Sum(int ClothData::* value) const {
    int sum = 0;
    for (const auto& [part, cloth] : Equipped()) sum += Content::Only<ClothAssets>().GetClothData(cloth.VisualId).*value;
    return sum;
}

} // namespace Vantor
