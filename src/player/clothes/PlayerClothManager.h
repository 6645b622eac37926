#pragma once

#include "core/persistence/InventoryState.h"
#include "units/skin/CharacterSkin.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

// What the player wears, and what it does for him.
class PlayerClothManager final : public Owner {
public:
    explicit PlayerClothManager(float bareHealth) : _bareHealth(bareHealth) {}

    void SetPlayer(Character& player) { _player = player; }

    void RefreshSkinClothes(); // after every change. New clothes heal him
    void DressUp(CharacterSkin& skin) const; // that of a double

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
