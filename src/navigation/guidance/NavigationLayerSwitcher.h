#pragma once

#include "navigation/guidance/NavigationService.h"
#include "navigation/routes/RoadNavigationService.h"
#include "navigation/routes/WorldRoadNavigationPresenter.h"
#include "story/QuestKind.h"

#include <optional>
#include <string_view>
#include <vector>

namespace Vantor {

// Keeps the layers of the quest line and of the daily quests in two stacks, and gives arrow, route and focus to the top of one of them.
// A driver also sees that layer's route on the road.
class NavigationLayerSwitcher final : public Owner, public IService, public IStart, public IUpdate {
public:
    void OnStart() override;
    void OnUpdate() override;

    NavigationLayer CreateLayer(std::string_view name, QuestKind questKind, bool isHidden); // hidden: at the bottom of its stack
    void RemoveLayer(NavigationLayer layer);
    void ChooseLayer(NavigationLayer layer);

    void SwitchToQuestLine() { SetQuestLineActive(true); }

    void SwitchToDailyQuests() { SetQuestLineActive(false); }

    void DebugClearLayer(NavigationLayer layer); // it keeps its place and loses its targets

    bool IsQuestLineActive() const { return _isQuestLineActive; }

    const NavigationLayer* LeadingLayer() const; // the one with arrow and route, or null

    // Free layers belong to neither stack and are always visible. That of a business may take the arrow from all others.
    NavigationLayer CreateFreeLayer(std::string_view name);

    void SetLeadingBusinessLayer(const NavigationLayer* layer);

private:
    void SetQuestLineActive(bool isActive);
    void RefreshLayers();

    Uses<NavigationService> _navigationService;
    std::vector<NavigationLayer> _questLineLayers, _dailyQuestLayers; // the last is the top
    std::vector<NavigationLayer> _freeLayers;
    std::optional<NavigationLayer> _leadingBusinessLayer;
    bool _isQuestLineActive = true;

    WorldRoadNavigationPresenter _worldRoute;
    RoadNavigationPathBuildResult _path; // the leading layer's, kept for its memory
    bool _isWorldRouteShown = false;
};

} // namespace Vantor
