#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "navigation/guidance/NavigationLayer.h"
#include "world/buildings/AreaChecker.h"
#include <optional>

namespace Vantor {

class NavigationPointerView;
class UIUnlockRequirementOverhead;

// The owner of a resource lock, which keeps the paid count.
class IResourcesLockDelegate {
public:
    virtual ~IResourcesLockDelegate() = default;

    virtual int GetUnlockUsedResourceCount() const = 0;
    virtual void AddUnlockUsedResourceCount(int count) = 0;
    virtual Vector3 GetUnlockCollectablesTargetPoint() const = 0;
};

// Guides the player to a lock's area, or hints where the missing resource is found.
class ResourcesLockNavigationPresenter final : public Owner {
public:
    explicit ResourcesLockNavigationPresenter(std::string navigationLayerName) : _navigationLayerName(std::move(navigationLayerName)) {}

    void ShowUnlockAreaCheckerNavigation(AreaChecker& areaChecker);
    void HideUnlockAreaCheckerNavigation();
    void ShowResourcesNavigation(ResourceType resourceType); // only tokens have a hint
    void HideResourcesNavigation();

private:
    Routine ShowBanditsNavigationRoutine();

    std::string _navigationLayerName;
    std::optional<NavigationLayer> _navigationLayer;
    Ref<NavigationPointerView> _pointerView;
};

// Runs a resource lock: the player pays its price unit by unit while standing in its marked area.
class ResourcesLockPresenter final : public Owner {
public:
    ResourcesLockPresenter(ResourceType resourceType, int requiredAmount, AreaChecker& areaChecker, Object& overheadPivot,
        IResourcesLockDelegate& lockDelegate, std::string overheadTag, std::string navigationLayerName);

    Routine RunRoutine(); // ends when the lock is open

private:
    int Remaining() const { return std::max(0, _requiredAmount - _lockDelegate.GetUnlockUsedResourceCount()); }

    bool CanPayRest() const;
    bool CanPayUnit() const;
    UIUnlockRequirementOverhead& CreateOverhead() const;
    Routine GuideBackRoutine();
    void PayUnit(UIUnlockRequirementOverhead& overhead);

    ResourceType _resourceType;
    int _requiredAmount;
    Ref<AreaChecker> _areaChecker;
    Ref<Object> _overheadPivot;
    IResourcesLockDelegate& _lockDelegate;
    std::string _overheadTag;
    Own<ResourcesLockNavigationPresenter> _navigationPresenter;
    int _unitsInFlight = 0;
};

} // namespace Vantor
