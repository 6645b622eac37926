#pragma once

#include "economy/rewards/RewardGeneratorConfig.h"
#include "ui/overheads/UIChestUnlockOverhead.h"
#include "world/props/LootChestView.h"

namespace Vantor {

// The three kinds of chest that are opened by a button on their widget.

// A chest that advertises the weapon it may hold. It opens for free or for a video, and may vanish after a minute.
class LootChestWithBonusPresenter final : public Owner {
public:
    LootChestView& SpawnChest(const std::string& chestId, int level, Vector3 worldPoint, Vector3 hintLookDirection);
    Routine LootRoutine(Ref<LootChestView> chestView, bool withTutorial, bool withSelfDestruct, bool isFree);

    static WeaponChestModel CreateModel(const RewardGeneratorConfig& config, int chestLevel);

private:
    struct PricedLootChestContext {
        std::string ChestId;
        int Level = 0;
    };

    OrderedMap<Ref<LootChestView>, PricedLootChestContext> _instantiatedChestContexts;
};

// A free weapon chest. It opens by itself after a minute.
struct FreeLootChestsPresenter {
    static Routine SpawnAndLootRoutine(std::string chestId, int level, Vector3 worldPoint, Vector3 hintLookDirection);
};

// A chest of one resource, doubled for a video. After a minute it opens by itself and gives the plain amount.
struct ResourceLootChestsPresenter {
    static Routine SpawnAndLootRoutine(std::string chestId, int level, Vector3 worldPoint, Vector3 hintLookDirection, bool tutorialChest);
};

} // namespace Vantor
