/*
 * Owns the active guidance layers and forwards each request to the parts of the layer it names: a
 * TargetNavigation for targets, arrow and route, a parent object for the views, and a controller
 * for outlines. CreateLayer must come before any other call for a layer, and ReleaseLayer ends its
 * use. The parent and the TargetNavigation go back to a pool on release and serve a later layer,
 * while the outline controller is made anew. Pointers are made by NavigationPointersService and
 * placed under the layer's parent.
 */
#include "navigation/guidance/NavigationService.h"

#include "navigation/guidance/NavigationLayerOutlinesController.h"
#include "navigation/guidance/NavigationPointersService.h"
#include "navigation/guidance/TargetNavigation.h"
#include "platform/base/Text.h"
#include "units/character/Character.h"
#include "units/character/Player.h"

#include <algorithm>

namespace Vantor {

static NavigationPointersService& Pointers() { return Services::Get<NavigationPointersService>(); }

NavigationService::NavigationService() = default;

// Defined here because a unique_ptr can only destroy a complete type, and the outline controller's
// header is included above.
NavigationService::~NavigationService() = default;

void NavigationService::OnPlayerCreated(Player& player) { _player = player; }

void NavigationService::OnUpdate() {
    // Every layer is updated, including those that SetLayerActive has switched off.
    for (const LayerContext& context : _activeLayerContexts) context.Setup.Navigation->Update();
}

// Layers

NavigationService::TargetNavigationSetup NavigationService::PopTargetNavigationSetup(std::string_view name) {
    std::string objectName = Format("TargetNavigationSetup_{0}", name);
    if (_targetNavigationSetupPool.empty()) {
        // The player is needed only to build a new setup; one from the pool already has its
        // navigation.
        if (!_player) throw ArgumentError("A guidance layer needs the player");
        Object& viewsParent = Object::Create(objectName);
        return {viewsParent, Make<TargetNavigation>(viewsParent, *_player)};
    }
    TargetNavigationSetup setup = std::move(_targetNavigationSetupPool.back());
    _targetNavigationSetupPool.pop_back();
    // A pooled setup still bears the name of its last layer and was switched off on release, so
    // both are put right here.
    setup.ViewsParent->SetName(objectName);
    setup.ViewsParent->SetActive(true);
    return setup;
}

NavigationLayer NavigationService::CreateLayer(std::string_view name) {
    NavigationLayer layer{std::string(name)};
    // Each layer gets its own outline controller, so no recorded outline passes from one layer to
    // the next through the pool.
    _activeLayerContexts.push_back({layer, PopTargetNavigationSetup(name), std::make_unique<NavigationLayerOutlinesController>()});
    return layer;
}

void NavigationService::ReleaseLayer(const NavigationLayer& layer) {
    auto found = std::ranges::find(_activeLayerContexts, layer, &LayerContext::Layer);
    if (found == _activeLayerContexts.end()) throw InvalidOperation(Format("No guidance layer to release: {0}", layer.Name));
    // Moved out before the erase, which invalidates the iterator. From here on lookups no longer
    // find the layer, while its parts are still at hand for the clean-up.
    LayerContext context = std::move(*found);
    _activeLayerContexts.erase(found);
    // Comes before the test below, because the outlines sit on cars and characters and not under
    // the layer's parent, so they need removing even when that parent is gone.
    context.OutlinesController->Clear();
    if (!context.Setup.ViewsParent) return; // the level is ending
    // The next layer to take this setup gets the same TargetNavigation, so it is cleared before it
    // enters the pool.
    context.Setup.Navigation->ClearAll();
    context.Setup.ViewsParent->SetActive(false);
    _targetNavigationSetupPool.push_back(std::move(context.Setup));
}

// Throws for a layer that was not created or is already released, so callers need no null test.
// The reference points into the list of contexts and holds only until a layer is created or
// released.
const NavigationService::LayerContext& NavigationService::GetActiveLayerContext(const NavigationLayer& layer) const {
    const LayerContext* found = FindBy(_activeLayerContexts, layer, &LayerContext::Layer);
    if (!found) throw OutOfRange(Format("No guidance layer {0}", layer.Name));
    return *found;
}

void NavigationService::SetLayerActive(const NavigationLayer& layer, bool isActive) {
    GetActiveLayerViewsParent(layer).SetActive(isActive);
    // Switching the parent off hides just what hangs under it. The outlines belong to cars and
    // characters elsewhere in the scene, so the controller has to switch them separately.
    GetActiveLayerContext(layer).OutlinesController->SetActive(isActive);
}

void NavigationService::ActivateArrow(const NavigationLayer& layer, bool isActive) {
    GetLayerTargetNavigation(layer).SetArrowActive(isActive);
}

void NavigationService::SetPathActivationAllowed(const NavigationLayer& layer, bool isAllowed) {
    GetLayerTargetNavigation(layer).SetPathActivationAllowed(isAllowed);
}

void NavigationService::SetPointsFocused(const NavigationLayer& layer, bool isFocused) {
    GetLayerTargetNavigation(layer).SetPointsFocused(isFocused);
}

// Targets and routes

void NavigationService::AddTarget(const NavigationLayer& layer, Object& targetRoot, NavigationType type, NavigationPointConfig pointConfig,
    bool isNavigationIgnored, bool showArrow) {
    GetLayerTargetNavigation(layer).AddTarget(targetRoot, type, pointConfig, isNavigationIgnored, showArrow);
}

void NavigationService::RemoveTarget(const NavigationLayer& layer, const Ref<Object>& root) {
    GetLayerTargetNavigation(layer).RemoveTarget(root);
}

void NavigationService::GetNavigationTargetPoints(const NavigationLayer& layer, std::vector<Vector3>& buffer) const {
    GetLayerTargetNavigation(layer).GetNavigationTargetPoints(buffer);
}

bool NavigationService::IsPathActive(const NavigationLayer& layer) const { return GetLayerTargetNavigation(layer).IsPathActive(); }

void NavigationService::GetPathActiveLayers(std::vector<NavigationLayer>& buffer) const {
    // The buffer is refilled and not added to, so a caller can reuse one from call to call.
    buffer.clear();
    // Tests whether the layer is switched on and allowed a route, not IsPathActive, so it answers
    // a different question from that method.
    for (const LayerContext& context : _activeLayerContexts)
        if (context.Setup.ViewsParent->IsActiveSelf() && context.Setup.Navigation->IsPathActivationAllowed())
            buffer.push_back(context.Layer);
}

void NavigationService::GetPathPoints(const NavigationLayer& layer, std::vector<Vector3>& startOffRoadPoints,
    std::vector<Vector3>& roadPoints, std::vector<Vector3>& endOffRoadPoints) const {
    GetLayerTargetNavigation(layer).PathView().GetPoints(startOffRoadPoints, roadPoints, endOffRoadPoints);
}

Color NavigationService::GetRoadColor(const NavigationLayer& layer) const {
    return GetLayerTargetNavigation(layer).PathView().GetRoadColor();
}

Object& NavigationService::PopPooledTransform(Vector3 position) {
    if (!_targetPoolParent) _targetPoolParent = Object::Create("NavigationTargetPool_targets");
    // An empty pool is first given one new object, so that back() below is valid in either case.
    if (_targetPool.empty()) _targetPool.emplace_back(Object::Create("Target_00", _targetPoolParent.Get()));
    // The reference is taken before pop_back drops the pool's handle. The pool is a stack: the
    // object pushed last is the next one handed out.
    Object& target = *_targetPool.back();
    _targetPool.pop_back();
    target.SetActive(true);
    target.SetPosition(position);
    return target;
}

// The object stays alive but inactive, and the next pop may hand it to someone else, so the caller
// must let go of it. Push it once only: a second push would give the same object to two users.
void NavigationService::PushPooledTransform(Object& transform) {
    transform.SetActive(false);
    _targetPool.emplace_back(transform);
}

// Pointers

NavigationPointerView& NavigationService::InstantiateObjectPointer(
    const NavigationLayer& layer, NavigationType type, Object& target, float pointerYOffset) {
    // The layer's parent holds the pointer, so switching the layer off hides it as well. The
    // target is only followed, not made its parent.
    return Pointers().InstantiateObjectPointer(type, target, GetActiveLayerViewsParent(layer), pointerYOffset);
}

NavigationPointerView& NavigationService::InstantiateObjectPointer(const NavigationLayer& layer, NavigationType type, Vector3 position) {
    return Pointers().InstantiateObjectPointer(type, position, GetActiveLayerViewsParent(layer));
}

NavigationPointerView& NavigationService::InstantiateBigAreaPointer(const NavigationLayer& layer, NavigationType type, Vector3 position) {
    return Pointers().InstantiateBigAreaPointer(type, position, GetActiveLayerViewsParent(layer));
}

NavigationPointerView& NavigationService::InstantiateWalkAreaPointer(const NavigationLayer& layer, NavigationType type, Vector3 position) {
    // Unlike the other pointers made here, this one does not start its entry effect, so the caller
    // has to run ShowRoutine.
    return Pointers().InstantiateWalkAreaPointer(type, position, GetActiveLayerViewsParent(layer));
}

NavigationPointerView& NavigationService::InstantiateTransportAreaPointer(
    const NavigationLayer& layer, NavigationType type, Vector3 position, Quaternion rotation) {
    return Pointers().InstantiateTransportAreaPointer(type, position, rotation, GetActiveLayerViewsParent(layer));
}

NavigationPointerView& NavigationService::InstantiateTransportRacePointer(
    const NavigationLayer& layer, NavigationType type, Vector3 position, Quaternion rotation) {
    return Pointers().InstantiateTransportRacePointer(type, position, rotation, GetActiveLayerViewsParent(layer));
}

NavigationPointerView& NavigationService::InstantiateCargoAreaPointer(
    const NavigationLayer& layer, NavigationType type, Vector3 position, Quaternion rotation) {
    return Pointers().InstantiateCargoAreaPointer(type, position, rotation, GetActiveLayerViewsParent(layer));
}

void NavigationService::ShowObjectPointer(const NavigationLayer& layer, NavigationPointerView& view, const Object& pointerTarget) {
    // Puts the view under this layer's parent, so from now on it shows and hides with this layer,
    // whichever parent it had before.
    Pointers().SetAndShowObjectPointer(view, pointerTarget, GetActiveLayerViewsParent(layer));
}

void NavigationService::HideAndDestroyPointer(NavigationPointerView& view) { Pointers().HideAndDestroyPointer(view); }

void NavigationService::HidePointer(NavigationPointerView& view) { Pointers().HidePointer(view); }

// Outlines

void NavigationService::EnableOutline(const NavigationLayer& layer, Car& car, NavigationType type) {
    // Recorded in this layer's controller alone, so the outline goes off and on with this layer.
    GetActiveLayerContext(layer).OutlinesController->EnableOutline(car, type);
}

void NavigationService::EnableOutline(const NavigationLayer& layer, Character& character, NavigationType type) {
    GetActiveLayerContext(layer).OutlinesController->EnableOutline(character, type);
}

void NavigationService::DisableOutline(const NavigationLayer& layer, Car& car) {
    GetActiveLayerContext(layer).OutlinesController->DisableOutline(car);
}

void NavigationService::DisableOutline(const NavigationLayer& layer, Character& character) {
    GetActiveLayerContext(layer).OutlinesController->DisableOutline(character);
}

void NavigationService::DisableOutline(Car& car) {
    // No layer is named, so each one is asked; those that have not recorded the car do nothing.
    for (const LayerContext& context : _activeLayerContexts) context.OutlinesController->DisableOutline(car);
}

void NavigationService::DisableOutline(Character& character) {
    // Each layer has to drop its own record. One that kept it would bring the outline back at its
    // next SetActive(true).
    for (const LayerContext& context : _activeLayerContexts) context.OutlinesController->DisableOutline(character);
}

} // namespace Vantor
