#pragma once

#include "inventory/InventoryModels.h"

#include <string>

namespace Vantor {

class CharacterSkin;

// The player's figure in the inventory window, which shows the selected weapon and the worn clothes.
class InventoryPreview final : public Owner {
public:
    void CreateSkinMeshes(); // empty-handed; keeps the body for as long as the camera still shows it
    void SetClothes(const OrderedMap<BodyPartType, std::string>& clothIds); // also dresses the HUD portrait
    void SetWeapon(const WeaponItemModel& weapon);

private:
    Routine SetWeaponRoutine(const WeaponView* prefab, WeaponAnimationType animationType);
    void DropWeapon();

    Ref<CharacterSkin> _skin;
    Ref<Object> _weaponView;
};

} // namespace Vantor
