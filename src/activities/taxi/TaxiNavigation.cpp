/*
 * Creates and removes the marks of a taxi ride, keyed by the object they belong to. The navigation
 * type given at construction decides between the quest line look and the free ride look. Each
 * Remove takes the entry out of its table first, which makes a second call harmless and lets the
 * same object be marked again.
 */
#include "activities/taxi/TaxiNavigation.h"

#include "activities/taxi/TaxiAssets.h"
#include "core/utility/GameplayUtility.h"
#include "navigation/guidance/NavigationService.h"
#include "platform/content/Content.h"

namespace Vantor {

void TaxiNavigation::AddCircleArea(Object& transform, float radius) {
    constexpr float aboveGround = 0.03f, heightScale = 1.33f;
    // An existing circle keeps its old radius; remove it first to change the size.
    if (_circleAreas.Contains(transform)) return;
    Vector3 ground = ProjectToGround(transform.Position() + WorldUp);
    const NavigationCircle& prefab = Content::Only<TaxiAssets>().GetPassengerNavigationCircle(IsQuestLine());
    // The circle is placed where the object stands now, and nothing here moves it later.
    NavigationCircle& circle = Clone(prefab, Pose{ground + WorldUp * aboveGround, {}});
    circle.GetObject().SetLocalScale({radius, heightScale, radius});
    circle.Appear();
    _circleAreas[transform] = circle;
}

void TaxiNavigation::RemoveCircleArea(Object& transform) {
    constexpr float destroyDelay = 3; // s
    Ref<NavigationCircle> circle = _circleAreas.Take(transform);
    if (!circle) return;
    circle->Disappear();
    // The delay leaves 3 seconds for the disappearing to show. The table has already forgotten
    // this circle, so a new one may appear meanwhile.
    circle->GetObject().Destroy(destroyDelay);
}

void TaxiNavigation::AddSuckZone(Object& target) {
    if (!_zoneAreas.Contains(target)) _zoneAreas[target] = Clone(Content::Only<TaxiAssets>().GetSuckZone(IsQuestLine()), target.GetPose());
}

void TaxiNavigation::RemoveSuckZone(Object& target) {
    if (Ref<SuckZone> zone = _zoneAreas.Take(target)) zone->GetObject().Destroy();
}

void TaxiNavigation::AddNavigationTarget(Object& target) {
    // Add reports whether the target is new, so the navigation service gets one AddTarget for each
    // RemoveTarget.
    if (!_pointTargets.Add(target)) return;
    Services::Get<NavigationService>().AddTarget(
        _navigationLayer, target, _navigationType, NavigationPointConfig::CreateVisible(true), false, true);
}

void TaxiNavigation::RemoveNavigationTarget(Object& target) {
    if (_pointTargets.Remove(target)) Services::Get<NavigationService>().RemoveTarget(_navigationLayer, target);
}

void TaxiNavigation::ActivateZone(Object& target) {
    AddSuckZone(target);
    AddNavigationTarget(target);
}

void TaxiNavigation::DeactivateZone(Object& target) {
    RemoveSuckZone(target);
    RemoveNavigationTarget(target);
}

} // namespace Vantor
