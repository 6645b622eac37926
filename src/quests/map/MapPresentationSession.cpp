/*
 * Keeps an open map up to date with the navigation paths, the icons of unlocked businesses and the
 * targets of the story. Start launches one endless routine for each of these, and every frame they
 * read the services afresh. Paths are sent to the view each time, whereas icons are compared with
 * what was last presented and sent only when they differ. Stop ends the routines and empties both
 * the view and that memory, so that a later Start draws everything again.
 */
#include "quests/map/MapPresentationSession.h"

#include "navigation/guidance/NavigationService.h"
#include "quests/business/BusinessSpotService.h"
#include "quests/map/MapCameraController.h"

namespace Vantor {

MapPresentationSession::MapPresentationSession(
    UIMapView& mapView, const MapCameraController& mapCameraController, const MapIconSpecificationFactory& iconSpecificationFactory)
    : _mapView(mapView),
      _mapCameraController(mapCameraController),
      _iconSpecificationFactory(iconSpecificationFactory),
      _coroutineStorage(Services::Get<CoroutineHost>()) {}

// Three routines, so that an error in one leaves the others running.
void MapPresentationSession::Start() {
    _coroutineStorage.StopAll(); // a presentation may open a map that is open already
    _coroutineStorage.Start(RefreshRoutine(&MapPresentationSession::RefreshRoadNavigationPaths));
    _coroutineStorage.Start(RefreshRoutine(&MapPresentationSession::RefreshLoopedBusinessIcons));
    _coroutineStorage.Start(RefreshRoutine(&MapPresentationSession::RefreshQuestLineNavigationTargets));
}

// Refreshes once before the first wait, then once a frame. The loop has no exit of its own; it
// runs until the storage stops it.
Routine MapPresentationSession::RefreshRoutine(void (MapPresentationSession::*refresh)()) {
    for (;; co_await NextFrame()) (this->*refresh)();
}

void MapPresentationSession::Stop() {
    // The routines go first, so that no refresh can put back what is removed below.
    _coroutineStorage.StopAll();
    for (const auto& [name, handles] : _roadRendererHandlesByLayer) DestroyRoadRenderers(handles);
    _roadRendererHandlesByLayer.clear();
    for (auto& [id, presented] : _presentedLoopedBusinessIconSpecifications) {
        // Forgetting what was presented matters as much as clearing the view: otherwise the next
        // Start would find equal icons and leave the map without them.
        presented.clear();
        _mapView->ClearLoopedBusinessIcons(id);
    }
    _presentedQuestLineNavigationTargetIconSpecifications.clear();
    _mapView->ClearQuestLineNavigationTargetIcons();
}

// The first power given for a business stays, also after Stop; a second one is refused with false.
// A power that is added while the icon is shown does not redraw it, because the comparison of
// icons ignores it. It appears with the next redraw, for example after Stop and Start.
bool MapPresentationSession::TryAddBusinessCombatPower(const BusinessId& id, int combatPower) {
    if (_combatPowerByBusinessId.Contains(id)) return false;
    _combatPowerByBusinessId.Add(id, combatPower);
    return true;
}

void MapPresentationSession::RefreshRoadNavigationPaths() {
    std::vector<NavigationLayer> layers;
    _navigationService->GetPathActiveLayers(layers);
    for (const NavigationLayer& layer : layers) {
        // A layer gets its three renderers once, under its name, and later frames reuse them.
        // Creating them on every refresh would pile up renderers in the view.
        if (!_roadRendererHandlesByLayer.Contains(layer.Name)) {
            _roadRendererHandlesByLayer[layer.Name] = {
                _mapView->CreateOffRoadRenderer(), _mapView->CreateRoadRenderer(), _mapView->CreateOffRoadRenderer()};
        }
        RefreshRoadNavigationPaths(layer, _roadRendererHandlesByLayer.Get(layer.Name));
    }
    for (const auto& [name, handles] : _roadRendererHandlesByLayer)
        if (!Contains(layers, name, &NavigationLayer::Name)) DestroyRoadRenderers(_roadRendererHandlesByLayer.Take(name));
}

// Sends the three parts of the path separately, all in the layer's colour. An empty part is sent
// as well, so that its renderer receives the empty list instead of keeping old points.
void MapPresentationSession::RefreshRoadNavigationPaths(const NavigationLayer& layer, const NavigationLayerRoadRendererHandles& handles) {
    std::vector<Vector3> startOffRoadPoints, roadPoints, endOffRoadPoints;
    _navigationService->GetPathPoints(layer, startOffRoadPoints, roadPoints, endOffRoadPoints);
    Color color = _navigationService->GetRoadColor(layer);
    auto show = [&](UIMapViewRoadRendererHandle handle, std::span<const Vector3> worldPoints) {
        std::vector<Vector2> mapPoints;
        for (Vector3 point : worldPoints) mapPoints.push_back(_mapCameraController.WorldToViewportPoint(point));
        _mapView->SetRoadPoints(handle, color, mapPoints);
    };
    show(handles.StartOffRoadHandle, startOffRoadPoints);
    show(handles.RoadHandle, roadPoints);
    show(handles.EndOffRoadHandle, endOffRoadPoints);
}

void MapPresentationSession::DestroyRoadRenderers(const NavigationLayerRoadRendererHandles& handles) {
    for (auto handle : {handles.StartOffRoadHandle, handles.RoadHandle, handles.EndOffRoadHandle}) _mapView->DestroyRoadRenderer(handle);
}

void MapPresentationSession::RefreshLoopedBusinessIcons() {
    std::vector<BusinessId> ids;
    _businessSpotService->GetUnlockedBusinessIds(ids);
    std::vector<MapIconSpecification> specifications;
    for (const BusinessId& id : ids) {
        const int* power = _combatPowerByBusinessId.Find(id);
        // The factory clears the shared buffer on each call, so one business's icons don't run
        // into the next one's.
        _iconSpecificationFactory.CreateBusinessSpecifications(id, power ? std::optional(*power) : std::nullopt, specifications);
        // An id that is seen for the first time gets an empty entry here. If it has no targets
        // either, the two lists are equal and the view isn't called.
        if (specifications != _presentedLoopedBusinessIconSpecifications[id]) PresentLoopedBusinessIcons(id, specifications);
    }
    // Removes the icons of a business that has left the unlocked list. Presenting an empty list
    // also empties the entry, so this happens once and not every frame.
    for (const auto& [id, presented] : _presentedLoopedBusinessIconSpecifications)
        if (!presented.empty() && !Contains(ids, id)) PresentLoopedBusinessIcons(id, {});
}

void MapPresentationSession::PresentLoopedBusinessIcons(const BusinessId& id, std::span<const MapIconSpecification> specifications) {
    _mapView->SetLoopedBusinessIcons(id, specifications);
    _presentedLoopedBusinessIconSpecifications[id].assign(specifications.begin(), specifications.end());
}

void MapPresentationSession::RefreshQuestLineNavigationTargets() {
    std::vector<MapIconSpecification> specifications;
    _iconSpecificationFactory.CreateQuestLineNavigationTargetSpecifications(specifications);
    // The lists are compared as a whole, including their order. When the last target disappears,
    // the empty list differs from the presented one and is passed on, which takes the old icons
    // away.
    if (specifications == _presentedQuestLineNavigationTargetIconSpecifications) return;
    _mapView->SetQuestLineNavigationTargetIcons(specifications);
    _presentedQuestLineNavigationTargetIconSpecifications = specifications;
}

} // namespace Vantor
