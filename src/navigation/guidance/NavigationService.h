#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "navigation/guidance/NavigationLayer.h"
#include "platform/scene/Object.h"
#include "units/character/PlayerHooks.h"

#include <memory>
#include <string_view>
#include <vector>

namespace Vantor {

class Car;
class Character;
class NavigationLayerOutlinesController;
class NavigationPointerView;
class TargetNavigation;

// Shows the player where to go. Owns the guidance layers: each has its minimap points, route, arrow, pointers and outlines.
// An operation on a layer that does not exist throws OutOfRange.
class NavigationService final : public Owner, public IService, public IUpdate, public IPlayerCreated {
public:
    NavigationService();
    ~NavigationService() override;

    void OnPlayerCreated(Player& player) override; // layers can be created from now on
    void OnUpdate() override;

    // Layers of quests are made through NavigationLayerSwitcher. A reused layer keeps the arrow, route and focus of its last owner.
    NavigationLayer CreateLayer(std::string_view name);
    void ReleaseLayer(const NavigationLayer& layer);
    void SetLayerActive(const NavigationLayer& layer, bool isActive);
    void ActivateArrow(const NavigationLayer& layer, bool isActive);
    void SetPathActivationAllowed(const NavigationLayer& layer, bool isAllowed);
    void SetPointsFocused(const NavigationLayer& layer, bool isFocused);

    // An ignored target gets a minimap point, but the route does not lead to it.
    void AddTarget(const NavigationLayer& layer, Object& targetRoot, NavigationType type, NavigationPointConfig pointConfig,
        bool isNavigationIgnored, bool showArrow);
    void RemoveTarget(const NavigationLayer& layer, const Ref<Object>& root); // it may have been destroyed
    void GetNavigationTargetPoints(const NavigationLayer& layer, std::vector<Vector3>& buffer) const;

    bool IsPathActive(const NavigationLayer& layer) const; // the minimap shows the layer's route

    // For the world map and the route on the road
    void GetPathActiveLayers(std::vector<NavigationLayer>& buffer) const;
    void GetPathPoints(const NavigationLayer& layer, std::vector<Vector3>& startOffRoadPoints, std::vector<Vector3>& roadPoints,
        std::vector<Vector3>& endOffRoadPoints) const;
    Color GetRoadColor(const NavigationLayer& layer) const;

    // Pointers in the world, hidden with their layer. The walk area pointer stays hidden until the caller runs its ShowRoutine.
    NavigationPointerView& InstantiateObjectPointer(
        const NavigationLayer& layer, NavigationType type, Object& target, float pointerYOffset);
    NavigationPointerView& InstantiateObjectPointer(const NavigationLayer& layer, NavigationType type, Vector3 position);
    NavigationPointerView& InstantiateBigAreaPointer(const NavigationLayer& layer, NavigationType type, Vector3 position);
    NavigationPointerView& InstantiateWalkAreaPointer(const NavigationLayer& layer, NavigationType type, Vector3 position);
    NavigationPointerView& InstantiateTransportAreaPointer(
        const NavigationLayer& layer, NavigationType type, Vector3 position, Quaternion rotation);
    NavigationPointerView& InstantiateTransportRacePointer(
        const NavigationLayer& layer, NavigationType type, Vector3 position, Quaternion rotation);
    NavigationPointerView& InstantiateCargoAreaPointer(
        const NavigationLayer& layer, NavigationType type, Vector3 position, Quaternion rotation);
    void ShowObjectPointer(const NavigationLayer& layer, NavigationPointerView& view, const Object& pointerTarget);
    void HideAndDestroyPointer(NavigationPointerView& view);
    void HidePointer(NavigationPointerView& view);

    void EnableOutline(const NavigationLayer& layer, Car& car, NavigationType type);
    void EnableOutline(const NavigationLayer& layer, Character& character, NavigationType type);
    void DisableOutline(const NavigationLayer& layer, Car& car);
    void DisableOutline(const NavigationLayer& layer, Character& character);
    void DisableOutline(Car& car); // in every layer
    void DisableOutline(Character& character);

    // Pooled empty objects, for use as targets at plain positions.
    Object& PopPooledTransform(Vector3 position);
    void PushPooledTransform(Object& transform);

private:
    struct TargetNavigationSetup {
        Ref<Object> ViewsParent; // the parent of everything that the layer shows
        Own<TargetNavigation> Navigation;
    };

    struct LayerContext {
        NavigationLayer Layer;
        TargetNavigationSetup Setup;
        std::unique_ptr<NavigationLayerOutlinesController> OutlinesController;
    };

    const LayerContext& GetActiveLayerContext(const NavigationLayer& layer) const;

    TargetNavigation& GetLayerTargetNavigation(const NavigationLayer& layer) const {
        return *GetActiveLayerContext(layer).Setup.Navigation;
    }

    Object& GetActiveLayerViewsParent(const NavigationLayer& layer) const { return *GetActiveLayerContext(layer).Setup.ViewsParent; }

    TargetNavigationSetup PopTargetNavigationSetup(std::string_view name);

    std::vector<TargetNavigationSetup> _targetNavigationSetupPool;
    std::vector<LayerContext> _activeLayerContexts;
    std::vector<Ref<Object>> _targetPool;
    Ref<Object> _targetPoolParent;
    Ref<Character> _player;
};

} // namespace Vantor
