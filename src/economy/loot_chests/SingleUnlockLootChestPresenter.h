#pragma once

#include "core/Core.h"
#include "platform/content/Content.h"
#include "platform/scene/Object.h"

namespace Vantor {

// A place for a chest that can be opened once in the whole game. It must stand in the level's main part.
class SingleUnlockLootChestSpawnPoint final : public Component {
public:
    std::string PointId; // saved once the chest is opened
    std::string ChestId;
    int ChestLevel = 0;

    static void Describe(Describer<SingleUnlockLootChestSpawnPoint>& type) {
        using Point = SingleUnlockLootChestSpawnPoint;
        type.Field("id", &Point::PointId).Field("chestId", &Point::ChestId).Field("chestLevel", &Point::ChestLevel);
    }
};

void Check(const SingleUnlockLootChestSpawnPoint& point, Problems& problems);

// Spawns a chest at every SingleUnlockLootChestSpawnPoint that was never opened. LootChestService runs it at its start.
class SingleUnlockLootChestPresenter final : public Owner {
public:
    void Run();

private:
    Routine PresentRoutine(Ref<SingleUnlockLootChestSpawnPoint> spot);
};

} // namespace Vantor
