/*
 * Decides which guidance layer leads and passes that on to the navigation service. Every change to
 * the stacks, the free layers or the leading business layer ends in RefreshLayers, which sets
 * visibility, arrow, route and focus anew for each listed layer. OnUpdate then follows the leader
 * each frame and copies its route to the road.
 */
#include "navigation/guidance/NavigationLayerSwitcher.h"

#include <algorithm>
#include <utility>

namespace Vantor {

// The result tells whether the layer was in this stack, so callers can try the other one or push
// it back where it was found.
static bool TakeFromStack(std::vector<NavigationLayer>& stack, const NavigationLayer& layer) {
    auto found = std::ranges::find(stack, layer);
    if (found == stack.end()) return false;
    stack.erase(found);
    return true;
}

void NavigationLayerSwitcher::OnStart() {
    _worldRoute.Init();
    // Agrees with _isWorldRouteShown, which starts false, so OnUpdate animates only from the first
    // real change.
    _worldRoute.AnimateActivation(false, 0);
}

// The route on the road comes and goes with the one on the minimap.
void NavigationLayerSwitcher::OnUpdate() {
    constexpr float fadeTime = 0.5f; // s
    const NavigationLayer* layer = LeadingLayer();
    bool isShown = layer && _navigationService->IsPathActive(*layer);
    if (std::exchange(_isWorldRouteShown, isShown) != isShown) _worldRoute.AnimateActivation(isShown, fadeTime);
    // The layer may be null here, so nothing below may run. The route fades out with the last path
    // and colour it was given.
    if (!isShown) return _worldRoute.Update();
    _navigationService->GetPathPoints(*layer, _path.StartOffRoadPoints, _path.RoadPoints, _path.EndOffRoadPoints);
    _worldRoute.SetPathColor(_navigationService->GetRoadColor(*layer));
    _worldRoute.SetPath(_path.StartOffRoadPoints, _path.RoadPoints, _path.EndOffRoadPoints);
}

NavigationLayer NavigationLayerSwitcher::CreateLayer(std::string_view name, QuestKind questKind, bool isHidden) {
    NavigationLayer layer = _navigationService->CreateLayer(name);
    std::vector<NavigationLayer>& stack = questKind == QuestKind::Line ? _questLineLayers : _dailyQuestLayers;
    // The end is the top, so a hidden layer goes to the front and becomes the top only of an empty
    // stack.
    stack.insert(isHidden ? stack.begin() : stack.end(), layer);
    RefreshLayers();
    return layer;
}

void NavigationLayerSwitcher::RemoveLayer(NavigationLayer layer) {
    // The layer leaves its stack before the refresh, because the service throws when RefreshLayers
    // names a released layer.
    if (!TakeFromStack(_questLineLayers, layer)) TakeFromStack(_dailyQuestLayers, layer);
    _navigationService->ReleaseLayer(layer);
    RefreshLayers();
}

void NavigationLayerSwitcher::ChooseLayer(NavigationLayer layer) {
    // Moves the layer to the top of its own stack: choosing A in A, B, C gives B, C, A. A layer in
    // neither stack changes nothing.
    for (auto* stack : {&_questLineLayers, &_dailyQuestLayers})
        if (TakeFromStack(*stack, layer)) stack->push_back(layer);
    RefreshLayers();
}

void NavigationLayerSwitcher::DebugClearLayer(NavigationLayer layer) {
    _navigationService->ReleaseLayer(layer);
    _navigationService->CreateLayer(layer.Name); // handles go by name, so the stacks stay right
    RefreshLayers();
}

void NavigationLayerSwitcher::SetQuestLineActive(bool isActive) {
    if (std::exchange(_isQuestLineActive, isActive) != isActive) RefreshLayers();
}

NavigationLayer NavigationLayerSwitcher::CreateFreeLayer(std::string_view name) {
    _freeLayers.push_back(_navigationService->CreateLayer(name));
    RefreshLayers();
    return _freeLayers.back();
}

void NavigationLayerSwitcher::SetLeadingBusinessLayer(const NavigationLayer* layer) {
    if (layer ? _leadingBusinessLayer == *layer : !_leadingBusinessLayer) return;
    _leadingBusinessLayer = layer ? std::optional(*layer) : std::nullopt;
    RefreshLayers();
}

// The result points into a stack or the optional, so it holds only until the layers next change.
const NavigationLayer* NavigationLayerSwitcher::LeadingLayer() const {
    if (_leadingBusinessLayer) return &*_leadingBusinessLayer;
    const auto& stack = _isQuestLineActive ? _questLineLayers : _dailyQuestLayers;
    return stack.empty() ? nullptr : &stack.back();
}

void NavigationLayerSwitcher::RefreshLayers() {
    auto refresh = [this](const NavigationLayer& layer, bool isVisible, bool isGuided) {
        // While a business layer leads, it alone is guided, whatever the stacks say.
        if (_leadingBusinessLayer) isGuided = layer == *_leadingBusinessLayer;
        _navigationService->SetLayerActive(layer, isVisible);
        _navigationService->ActivateArrow(layer, isGuided);
        _navigationService->SetPathActivationAllowed(layer, isGuided);
        _navigationService->SetPointsFocused(layer, isGuided);
    };
    for (const NavigationLayer& layer : _questLineLayers) {
        // Only the top quest line layer is visible, and it stays so without guidance while the
        // daily quests lead. Daily quest layers are all visible at once.
        bool isTop = layer == _questLineLayers.back();
        refresh(layer, isTop, isTop && _isQuestLineActive);
    }
    for (const NavigationLayer& layer : _freeLayers) refresh(layer, true, false);
    for (const NavigationLayer& layer : _dailyQuestLayers) refresh(layer, true, layer == _dailyQuestLayers.back() && !_isQuestLineActive);
}

} // namespace Vantor
