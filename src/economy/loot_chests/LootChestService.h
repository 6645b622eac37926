#pragma once

#include "core/Core.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/math/Math.h"

#include <string>

namespace Vantor {

class LootChestWithBonusPresenter;
class LootChestWithRollPresenter;
class SingleUnlockLootChestPresenter;

// Puts the once-only chests into the level, and presents the chests that quests and battle areas give.
class LootChestService final : public Owner, public IService, public IStart, public IUpdate {
public:
    LootChestService();
    ~LootChestService() override;

    // Drops a chest near the point. Ends when it has opened by itself or, for a roll chest, when the player has claimed the prize; the
    // chest goes on when the caller is stopped. `placementId` names the place that offers it, for ads and analytics.
    Routine LootChestPresenter(std::string chestId, std::string placementId, int level, Vector3 worldPoint, Vector3 hintLookDirection);

    // Places a chest that advertises its weapon. Ends when it has been opened, or has vanished.
    Routine LootGeneralChestRoutine(std::string chestId, int level, Vector3 worldPoint, Vector3 hintLookDirection, bool withTutorial,
        bool withSelfDestruct, bool isFree);

    void OnStart() override;
    void OnUpdate() override;

private:
    Routine AutoOpenRoutine(std::string chestId, int level, Vector3 worldPoint, Vector3 hintLookDirection);

    Own<LootChestWithBonusPresenter> _bonusPresenter;
    Own<LootChestWithRollPresenter> _rollPresenter;
    Own<SingleUnlockLootChestPresenter> _singleUnlockPresenter;
};

} // namespace Vantor
