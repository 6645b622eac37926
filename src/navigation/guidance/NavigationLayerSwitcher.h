#pragma once

#include "navigation/guidance/NavigationService.h"
#include "story/QuestKind.h"

#include <optional>
#include <string_view>
#include <vector>

namespace Vantor {

// Keeps the layers of the quest line and of the daily quests in two stacks, and gives arrow, route and focus to the top of one of them.
class NavigationLayerSwitcher final : public Owner, public IService {
public:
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
};

} // namespace Vantor
