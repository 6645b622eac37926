#pragma once

#include "core/persistence/InventoryState.h"
#include "units/skin/CharacterSkin.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

// Applies the equipped clothes to the player's skin and maximum health.
class PlayerClothManager final : public Owner {
public:
    explicit PlayerClothManager(float bareHealth) : _bareHealth(bareHealth) {}

    void SetPlayer(Character& player) { _player = player; }

    void RefreshSkinClothes(); // call it after every change; it also restores full health
    void DressUp(CharacterSkin& skin) const; // also for previews and cinematic doubles

    int GetClothHealth() const { return Sum(&ClothData::Hp); }

    int GetClothRespect() const { return Sum(&ClothData::Respect); }

    static int GetClothHealth(std::string_view clothId) { return Content::Only<ClothAssets>().GetClothData(clothId).Hp; }

    static int GetClothRespect(std::string_view clothId) { return Content::Only<ClothAssets>().GetClothData(clothId).Respect; }

private:
    int Sum(int ClothData::* value) const;
    static const OrderedMap<BodyPartType, ClothState>& Equipped();

    float _bareHealth;
    Ref<Character> _player;
};

} // namespace Vantor
