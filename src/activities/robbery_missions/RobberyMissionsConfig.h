#pragma once

#include "core/Core.h"
#include "hud/feedback/ResourceAssets.h"
#include "platform/scene/Scenes.h"
#include "world/buildings/AreaChecker.h"
#include <optional>
#include <string>
#include <vector>

namespace Vantor {

// The islands, and the missions that can be played on each.
struct RobberyMissionsConfig {
    struct BattleAreasLayout {
        std::string Id; // of an activity on the island
        std::vector<std::string> Layouts; // names of its bandit layouts; one is picked at random
    };

    struct Layout {
        std::string Level, Title;
        std::vector<BattleAreasLayout> BattleAreaLayouts;
        int PowerRequired = 0, RewardAmount = 0; // for display only
        std::shared_ptr<const Sprite> Scenery; // behind the icon: the island and its hour
    };

    struct IslandConfig {
        int IslandIndex = 0; // its city index
        std::vector<Layout> Layouts;
    };

    std::vector<IslandConfig> IslandConfigs;
    int MaxMissionsCount = 3;
    float MinutesToMissionsUpdate = 30;
    int RewardMultiplier = 2; // applied after a rewarded video
    std::string IntroCinematicId;
    float ZoomOutOnMission = 4; // times the combat camera's distance

    const IslandConfig& GetIslandConfig(int islandIndex) const; // an empty record for an unknown index
    const Layout* FindLayout(int islandIndex, int layoutIndex) const;
    static std::optional<int> TryGetSceneIndex(std::string_view sceneName);
    bool IsMissionScene(Scene scene) const;
};

void Check(const RobberyMissionsConfig& config, Problems& problems);

struct RobberyMissionsAssets {
    std::shared_ptr<const Sprite> Icon;
};

// The area in front of the mission board in the city, or the exit of an island.
class RobberyMissionPoint final : public Component {
public:
    bool IsExit = false;

    bool Contains(Vector3 position) const { return _areaChecker->Contains(position); }

    void SetMarked(bool isMarked) { _mark->SetActive(isMarked); } // asks the player to step there

    static void Describe(Describer<RobberyMissionPoint>& type) {
        type.Fields<&RobberyMissionPoint::_areaChecker, &RobberyMissionPoint::_mark, &RobberyMissionPoint::IsExit>();
    }

private:
    Ref<AreaChecker> _areaChecker;
    Ref<Object> _mark;
};

} // namespace Vantor
