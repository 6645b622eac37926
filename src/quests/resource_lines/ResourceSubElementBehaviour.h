#pragma once

#include "quests/hud/SubElementBehaviour.h"

namespace Vantor {

// The base of the resource lines: the counting, the line's flags, and a guidance layer that exists while the navigation is on.
class ResourceSubElementBehaviour : public Owner, public ISubElementBehaviour {
public:
    ResourceSubElementBehaviour(ResourceAmount resourceAmount, UISubElement& subElement, const ConstructionState* state)
        : _resourceAmount(resourceAmount), _subElement(subElement), _state(state), _resourceTracker(resourceAmount, subElement, state) {}

    void Init() override {}

    void Start() final;
    void Stop() final;
    void StartNavigation() final;
    void StopNavigation() final;

    void Complete() override {}

    bool Hide() final { return _isHidden = true; }

    bool ShouldBeHidden() const final { return _isHidden; }

    bool IsCompleted() const final { return _resourceTracker.IsCompleted(); }

    void SetSelected() final { _isSelected = true; }

    void SetUnselected() final { _isSelected = false; }

    NavigationLayer GetNavigationLayer() const final { return _navigationLayer; }

protected:
    virtual Routine Run() = 0; // keeps the line and the guidance up to date until Stop
    virtual void OnNavigationStarted() = 0;
    virtual void OnNavigationStopping() = 0;

    ResourceAmount _resourceAmount;
    Ref<UISubElement> _subElement;
    const ConstructionState* _state; // may be null
    SubElementResourceTracker _resourceTracker;
    NavigationLayer _navigationLayer;
    bool _isNavigationActive = false, _isSelected = false, _isHidden = false;
};

} // namespace Vantor
