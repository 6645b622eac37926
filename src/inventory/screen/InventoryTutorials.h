#pragma once

#include "core/Core.h"
#include "core/persistence/InventoryState.h"
#include "core/services/Services.h"

namespace Vantor {

class InventoryService;

WeaponSpecification TutorialWeapon(); // the plain pistol that tutorials give away
void GiveSimpleWeapons(int count); // puts so many of them into the bag, unless it holds that many

// The inventory's two one-time tutorials. InventoryService decides when they start. Nothing is saved between their steps: one that was cut
// short begins again in the next session.

// Teaches replacing an equipped weapon, once all slots are full and the bag holds a weapon.
class EquipWeaponTutorial final : public Owner {
public:
    void RunTutorial(); // does nothing once it is completed

    bool IsRunning() const { return _routine.IsRunning(); }

    static bool IsCompleted();

private:
    Routine TutorialRoutine();

    RoutineHandle _routine;
    Uses<InventoryService> _inventory;
};

// Teaches salvaging two plain pistols, and then upgrading an equipped weapon.
class SalvageAndUpgradeTutorial final : public Owner {
public:
    void RunTutorial(bool needDefaultWeapon); // false: the pistols were given and the window is open already

    bool IsRunning() const { return _routine.IsRunning(); }

    static bool IsCompleted();

private:
    Routine TutorialRoutine(bool withDefaultWeapon);

    RoutineHandle _routine;
    Uses<InventoryService> _inventory;
};

} // namespace Vantor
