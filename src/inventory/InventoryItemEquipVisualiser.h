#pragma once

#include "core/Core.h"
#include "core/persistence/InventoryState.h"
#include "core/services/Services.h"
#include "platform/time/Routine.h"

#include <string>

namespace Vantor {

// Flies the icon of a new item to where the player will find it.
class InventoryItemEquipVisualiser final : public Owner, public IService {
public:
    Routine ToWeaponPanelRoutine(int slotIndex, WeaponSpecification weapon);
    Routine ToInventoryButtonRoutine(WeaponSpecification weapon);
    Routine ToInventoryButtonRoutine(std::string clothId);
};

} // namespace Vantor
