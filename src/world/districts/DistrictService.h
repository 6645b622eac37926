#pragma once

#include "core/persistence/GangType.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "story/DistrictState.h"
#include "world/districts/DistrictView.h"
#include "world/streaming/LevelPreprocessConfig.h"
#include "world/streaming/SceneReceivers.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

struct GameState;

// Knows the city's districts: their areas, their owners and whether their walls still stand. The states are derived from the quest line;
// nothing is saved here.
class DistrictService final : public Owner, public IService, public IAwake, public ISceneReceiver {
public:
    void OnAwake() override;
    void Init(std::span<const DistrictState> states);
    void AddScene(Scene scene) override;

    const std::string* TryGetDistrictIdByPoint(Vector3 worldPoint) const; // the first district that contains it, or null
    bool IsPointInDistrict(Vector3 worldPoint, std::string_view districtId) const;
    bool IsPointInUnlockedDistrict(Vector3 worldPoint) const; // in any district of the city, even a locked one
    bool IsPointInUnlockedDistrictView(Vector3 worldPoint) const; // in any whose part has been loaded, even a locked one

    // Replaces the buffer's points with those in a district whose part has been loaded.
    template <class Point> void GetUnlocked(const std::vector<Point>& points, Vector3 Point::* position, std::vector<Point>& buffer) const {
        buffer.clear();
        std::ranges::copy_if(
            points, std::back_inserter(buffer), [&](Vector3 place) { return IsPointInUnlockedDistrictView(place); }, position);
    }

    void SetState(const std::string& districtId, DistrictLockState lockState); // going back to Locked does not restore the walls
    GangType GetCurrentGangType(std::string_view districtId) const;
    GangType GetDistrictGangType(std::string_view districtId) const; // the original owner
    std::vector<std::pair<DistrictState, GangType>> GetGangsByDistricts() const; // all districts, in config order
    void GetUnlockedDistrictIds(std::vector<std::string>& buffer) const; // the captured ones
    // From 0; can exceed 1, since the gang's last district is not counted. Not used in this city, where the map counts all districts.
    float GetCapturedPercentage(GangType selectedGangType, int captureOffset) const;
    void GetAreaColliders(std::vector<Collider*>& buffer) const; // appends the colliders of all walls; not used in this city

    DistrictView* GetDistrictById(std::string_view districtId) const; // null until its part has been loaded
    bool IsLocked(std::string_view districtId) const; // the player has not reached its chapter; not used in this city
    int GetPlayerCurrentChapter() const; // in the first city, whichever level is open

private:
    bool IsCaptured(std::string_view districtId) const;

    Uses<LevelPreprocessConfig> _level;
    OrderedMap<std::string, Ref<DistrictView>> _districtViewsById;
    OrderedMap<std::string, DistrictLockState> _states;
    std::shared_ptr<GameState> _gameState;
};

} // namespace Vantor
