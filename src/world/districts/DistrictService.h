#pragma once

#include "core/persistence/GangType.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "world/districts/DistrictState.h"
#include "world/districts/DistrictView.h"
#include "world/streaming/LevelPreprocessConfig.h"
#include "world/streaming/SceneReceivers.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

struct GameState;

// Knows the districts of the city: where they lie, whose they are, and whether their walls still stand. All of it follows from the quest
// line; nothing is saved here.
class DistrictService final : public Owner, public IService, public IAwake, public ISceneReceiver {
public:
    void OnAwake() override;
    void Init(std::span<const DistrictState> states);
    void AddScene(Scene scene) override;

    const std::string* TryGetDistrictIdByPoint(Vector3 worldPoint) const; // the first that holds it, or none
    bool IsPointInDistrict(Vector3 worldPoint, std::string_view districtId) const;
    bool IsPointInUnlockedDistrict(Vector3 worldPoint) const; // in one that has a state, even if that is Locked
    bool IsPointInUnlockedDistrictView(Vector3 worldPoint) const; // and whose part has been there

    void SetState(const std::string& districtId, DistrictLockState lockState); // going back to Locked raises no wall
    GangType GetCurrentGangType(std::string_view districtId) const;
    GangType GetDistrictGangType(std::string_view districtId) const; // before the player took it
    std::vector<std::pair<DistrictState, GangType>> GetGangsByDistricts() const; // of all, in the order of their table
    void GetUnlockedDistrictIds(std::vector<std::string>& buffer) const; // the captured ones
    float GetCapturedPercentage(GangType selectedGangType, int captureOffset) const; // 0 to 1 and more: the last one doesn't count
    void AddAreaColliders(std::vector<Collider*>& buffer) const; // of all walls

    DistrictView* GetDistrictById(std::string_view districtId) const; // none: its part has not been there yet
    bool IsLocked(std::string_view districtId) const; // by the chapter
    int GetPlayerCurrentChapter() const; // of the first city, wherever he is

private:
    bool IsCaptured(std::string_view districtId) const;

    Uses<LevelPreprocessConfig> _level;
    OrderedMap<std::string, Ref<DistrictView>> _districtViewsById;
    OrderedMap<std::string, DistrictLockState> _states;
    std::shared_ptr<GameState> _gameState;
};

} // namespace Vantor
