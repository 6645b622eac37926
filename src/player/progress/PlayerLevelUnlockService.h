#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/content/Content.h"
#include "platform/scene/Scenes.h"
#include "world/streaming/SceneRootsProvider.h"

#include <string>
#include <string_view>

namespace Vantor {

// The required player levels, counted from 1 as on screen. Anything not listed is unlocked from the start.
struct PlayerLevelUnlockConfig {
    OrderedMap<int, int> ToolUnlocks; // by the bat's level, as it is shown
    OrderedMap<std::string, int> ClothUnlocks;
    OrderedMap<std::string, int> SceneObjectToUnlocks;
};

// An obstacle that disappears when the player's level is high enough.
class PlayerLevelUnlockObject final : public Component, public ISceneRootHost {
public:
    const std::string& Id() const { return _id; }

    void Hide(); // shrinks away

    void AddSceneRoots(std::vector<Object*>&) override {} // or streaming would switch the hidden obstacle on again

    static void Describe(Describer<PlayerLevelUnlockObject>& type) { type.Fields<&PlayerLevelUnlockObject::_id>(); }

private:
    std::string _id;
};

// Says which bats, clothes and places the player's level has unlocked. Levels count from 0 here.
class PlayerLevelUnlockService final : public Owner {
public:
    void AddScene(Scene scene);
    void UpdateCurrentPlayerLevel(int level);

    int GetToolRequiredPlayerLevel(int toolLevel) const { return _config.ToolUnlocks.ValueOr(toolLevel, 1) - 1; }

    int GetClothRequiredLevel(std::string_view clothId) const { return _config.ClothUnlocks.ValueOr(clothId, 1) - 1; }

    bool IsToolUnlocked(int toolLevel) const { return _level >= GetToolRequiredPlayerLevel(toolLevel); }

    bool IsClothUnlocked(std::string_view clothId) const { return _level >= GetClothRequiredLevel(clothId); }

    bool IsObjectUnlocked(std::string_view objectId) const { return _level >= _config.SceneObjectToUnlocks.ValueOr(objectId, 1) - 1; }

private:
    void UpdateObjects();

    const PlayerLevelUnlockConfig& _config = Content::Only<PlayerLevelUnlockConfig>();
    std::vector<Ref<PlayerLevelUnlockObject>> _playerLevelUnlockObjects; // those not yet removed
    int _level = 0;
};

} // namespace Vantor
