// The part of BanditsNpcService that marks bandits for the player.
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/spawning/BanditConfig.h"
#include "bandits/spawning/BanditSpawnPoint.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationService.h"

namespace Vantor {

// Puts everything stored for the point onto the bandit in this context: one pointer for each
// enabled feature, and the target if a specification is stored. It does not look for pointers that
// are already there, so a second call for the same context would add each of them again.
void BanditsNpcService::AddGuidance(BanditSpawnPointHandle pointHandle, BanditNpcContext& context) {
    std::vector<BanditNpcPointerFeature> features;
    _enabledPointerState.GetEnabledFeatures(pointHandle, features);
    for (const BanditNpcPointerFeature& feature : features) InstantiateNavigationPointer(feature, context);
    if (const auto* spec = _navigationTargetSpecs.Find(pointHandle)) AddNavigationTarget(*spec, *context.Character);
}

// Takes the guidance off this one bandit. The enabled features and the target specification stay
// stored under the point, so AddGuidance can give them to another bandit there.
void BanditsNpcService::RemoveGuidance(BanditSpawnPointHandle pointHandle, BanditNpcContext& context) {
    for (const auto& [feature, pointer] : context.NavigationPointerViews)
        if (pointer) _navigationService->HideAndDestroyPointer(*pointer);
    context.NavigationPointerViews.clear();
    RemoveNavigationTarget(pointHandle, *context.Character);
}

// Pointers

void BanditsNpcService::SetAlivePointed(
    BanditSpawnPointHandle pointHandle, bool isPointed, const NavigationLayer& layer, NavigationType type) {
    BanditNpcPointerFeature feature{layer, type};
    BanditNpcContext* context = _spawnedNpcContexts.Find(pointHandle);
    // The stored state changes first, before the bandit is looked at, so a request for an empty
    // point or a dying bandit is still remembered. A request that changes nothing ends here, which
    // keeps a repeated call from creating a second pointer.
    if (!_enabledPointerState.TryChangeEnabledState(pointHandle, feature, isPointed) || !context || context->IsDeathStarted()) return;
    if (isPointed) return InstantiateNavigationPointer(feature, *context);

    auto& views = context->NavigationPointerViews;
    // A bandit can have several pointers at once, so the one to remove is found by its feature,
    // the layer and type together.
    auto view = std::ranges::find(views, feature, [](const auto& entry) { return entry.first; });
    if (view == views.end()) return;
    if (view->second) _navigationService->HideAndDestroyPointer(*view->second);
    views.erase(view);
}

void BanditsNpcService::SetAlivePointed(
    BanditSpawnGroupHandle groupHandle, bool isPointed, const NavigationLayer& layer, NavigationType type) {
    // Goes through the group's points rather than its living bandits, so points that are empty now
    // get the setting too.
    for (BanditSpawnPointHandle point : _activityDataService->GetPointHandles(groupHandle)) SetAlivePointed(point, isPointed, layer, type);
}

void BanditsNpcService::SetAlivePointed(
    std::span<const BanditSpawnGroupHandle> groupHandles, bool isPointed, const NavigationLayer& layer, NavigationType type) {
    // A group that is listed twice does no harm, because the second pass finds each point's state
    // unchanged.
    for (BanditSpawnGroupHandle group : groupHandles) SetAlivePointed(group, isPointed, layer, type);
}

void BanditsNpcService::InstantiateNavigationPointer(const BanditNpcPointerFeature& feature, BanditNpcContext& context) {
    // The height comes from the configuration of the bandit's spawn point, so it can differ
    // between kinds of bandit.
    float height = context.SpawnPoint->BanditConfig().PointerYOffset;
    context.NavigationPointerViews.emplace_back(feature, _navigationService->InstantiateObjectPointer(feature.NavigationLayer,
                                                             feature.NavigationType, context.Character->GetObject(), height));
}

// Targets

void BanditsNpcService::EnableAliveNavigationTarget(BanditSpawnPointHandle pointHandle, const NavigationLayer& layer, NavigationType type) {
    // A point has at most one target, unlike pointers, so a new layer or type replaces the older
    // one. An equal specification returns early and leaves the existing target alone.
    BanditNavigationTargetSpecification spec{layer, type};
    const auto* older = _navigationTargetSpecs.Find(pointHandle);
    if (older && *older == spec) return;
    // Must come before the new specification is stored, because the removal reads the layer from
    // the stored one. When a target moves from layer A to layer B, storing B first would ask for
    // removal from B and leave the target on A. The call also erases the entry that older points
    // to, so older must not be read after it.
    DisableAliveNavigationTarget(pointHandle);
    _navigationTargetSpecs[pointHandle] = spec;
    if (const BanditNpcContext* context = FindAlive(pointHandle)) AddNavigationTarget(spec, *context->Character);
}

void BanditsNpcService::EnableAliveNavigationTarget(BanditSpawnGroupHandle groupHandle, const NavigationLayer& layer, NavigationType type) {
    for (BanditSpawnPointHandle point : _activityDataService->GetPointHandles(groupHandle)) EnableAliveNavigationTarget(point, layer, type);
}

void BanditsNpcService::EnableAliveNavigationTarget(
    BattleAreaActivityHandle activityHandle, const NavigationLayer& layer, NavigationType type) {
    for (BanditSpawnPointHandle point : _activityDataService->GetAllPointHandles(activityHandle))
        EnableAliveNavigationTarget(point, layer, type);
}

void BanditsNpcService::DisableAliveNavigationTarget(BanditSpawnPointHandle pointHandle) {
    // The target goes first and the specification second, since RemoveNavigationTarget does
    // nothing once the specification is gone.
    if (const BanditNpcContext* context = FindAlive(pointHandle)) RemoveNavigationTarget(pointHandle, *context->Character);
    _navigationTargetSpecs.Remove(pointHandle);
}

void BanditsNpcService::DisableAliveNavigationTarget(BanditSpawnGroupHandle groupHandle) {
    for (BanditSpawnPointHandle point : _activityDataService->GetPointHandles(groupHandle)) DisableAliveNavigationTarget(point);
}

void BanditsNpcService::DisableAliveNavigationTarget(BattleAreaActivityHandle activityHandle) {
    // Withdraws the target of every point in the activity, whatever its layer or type, including
    // one that was set for a single point or group.
    for (BanditSpawnPointHandle point : _activityDataService->GetAllPointHandles(activityHandle)) DisableAliveNavigationTarget(point);
}

// A point on the minimap that neither steers the route nor has an arrow.
void BanditsNpcService::AddNavigationTarget(const BanditNavigationTargetSpecification& spec, Character& character) {
    _navigationService->AddTarget(
        spec.NavigationLayer, character.GetObject(), spec.NavigationType, NavigationPointConfig::CreateVisible(false), true, false);
}

void BanditsNpcService::RemoveNavigationTarget(BanditSpawnPointHandle pointHandle, Character& character) {
    if (const auto* spec = _navigationTargetSpecs.Find(pointHandle))
        _navigationService->RemoveTarget(spec->NavigationLayer, character.GetObject());
}

} // namespace Vantor
