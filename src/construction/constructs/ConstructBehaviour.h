#pragma once

#include "construction/constructs/TimeData.h"
#include "core/persistence/ConstructStates.h"
#include "core/services/Services.h"
#include "online/ads/OverheadWithNoInternetContainer.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

class ResourceService;
class WorkbenchView;

// One phase of a workbench's life, with its overhead. The workbench shows or hides the overhead at the end of each frame.
class IConstructBehaviour : public Owner {
public:
    virtual bool ShouldHaveOverhead() const { return _shouldHaveOverhead; }

    virtual bool IsInteracted() const = 0; // it is waiting for input and the player is in its area
    virtual TimeData GetTimeData() const = 0; // may be called before Init
    virtual void ShowOverhead();
    void HideOverhead();

    bool IsOverheadShown() const { return _overheadContainer && _overheadContainer->IsShown(); }

    virtual void Stop() { RemoveOverhead(); } // called when the workbench is removed

protected:
    void Attach(Object& player, WorkbenchView& view);
    bool IsPlayerInside() const;
    bool UpdatePlayerInside(); // asks for the overhead while the player is inside; true in the frame in which the player steps in
    void RemoveOverhead();
    static void ShowNeededCounters(std::span<const ResourceAmount> cost); // on top of the HUD's, the first entry first
    static void HideNeededCounters(); // those that only show a zero

    template <class T> T& AddOverhead(const Object& pivot) {
        T& overhead = *Ref(UISystem::Get<UIOverheadSystem>().Add<T>(pivot));
        _overheadContainer = Make<OverheadWithNoInternetContainer<T>>(overhead, pivot);
        return overhead;
    }

    Uses<ResourceService> _resourceService;
    Ref<Object> _player;
    Ref<WorkbenchView> _view;
    Own<IOverheadContainer> _overheadContainer;
    bool _shouldHaveOverhead = false;
};

// The phase in which a construct is paid for and built.
class IBuildingBehaviour : public IConstructBehaviour {
public:
    virtual void Init(Object& player, WorkbenchView& view) = 0;
    virtual Routine BuildingRoutine() = 0; // ends when the construct is built
};

// The phase in which a built construct takes one order after another.
class IOrderBehaviour : public IConstructBehaviour {
public:
    virtual void Init(Object& player, WorkbenchView& view, WorkbenchState& state) = 0;
    virtual Routine RunOneCycle() = 0; // from waiting for the player to delivering the result
};

// The saved records of constructs.
ConstructStates& SavedConstructs();
ConstructionState& FindOrAddConstructionState(const std::string& id);
int GetEnteredAmount(const ConstructionState& state, ResourceType type);
void AddEnteredAmount(ConstructionState& state, ResourceType type, int amount);
bool IsEverythingEntered(const ConstructionState& state, std::span<const ResourceAmount> cost);
void StartTimer(TimerState& timer); // stamps it with the wall clock

} // namespace Vantor
