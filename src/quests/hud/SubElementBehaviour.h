#pragma once

#include "core/persistence/ResourceType.h"
#include "navigation/guidance/NavigationLayer.h"
#include "quests/hud/UISubElement.h"

namespace Vantor {

struct ConstructionState;

// Drives one resource line of the main quest's row: counts the resource, and guides the player to it on a layer of its own.
struct ISubElementBehaviour {
    virtual ~ISubElementBehaviour() = default;
    virtual void Init() = 0;
    virtual void Start() = 0;
    virtual void Stop() = 0;
    virtual void Complete() = 0;
    virtual bool Hide() = 0;
    virtual bool IsCompleted() const = 0;
    virtual void SetSelected() = 0;
    virtual void SetUnselected() = 0;
    virtual bool ShouldBeHidden() const = 0;
    virtual NavigationLayer GetNavigationLayer() const = 0;
    virtual void StartNavigation() = 0;
    virtual void StopNavigation() = 0;
};

// Counts the resource of one line against its target, and writes the result into the line.
class SubElementResourceTracker {
public:
    // With a construction's state, the target is reduced by what has already been paid in.
    SubElementResourceTracker(ResourceAmount resourceAmount, UISubElement& subElement, const ConstructionState* state)
        : _resourceAmount(resourceAmount), _subElement(subElement), _state(state) {}

    int GetCurrentValue() const; // includes what is still flying to the player
    int GetTargetValue() const;

    bool IsCompleted() const { return GetCurrentValue() >= GetTargetValue(); }

    void UpdateModel() const;

private:
    ResourceAmount _resourceAmount;
    Ref<UISubElement> _subElement;
    const ConstructionState* _state;
};

} // namespace Vantor
