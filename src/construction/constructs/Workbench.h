#pragma once

#include "construction/constructs/ConstructSpawnPoint.h"

namespace Vantor {

class IBuildingBehaviour;
class IConstructBehaviour;
class IOrderBehaviour;
class WorkbenchView;
struct WorkbenchState;

// A construct in the world, made by ConstructService. It is built once, and then runs one order after another.
class Workbench final : public Owner {
public:
    Workbench(ConstructSpawnPoint& point, Own<IBuildingBehaviour> buildingBehaviour, Own<IOrderBehaviour> orderBehaviour);
    ~Workbench() override;

    void Start();
    void Stop(); // call right before deleting it: destroys the view, the overheads and the behaviours

    bool IsStarted() const { return static_cast<bool>(_view); }

    bool IsConstructed() const { return _state != nullptr; } // not used in this city

    bool IsInteracted() const; // it is waiting for input and the player is in its area
    bool IsOverheadShown() const;
    void SetInteractable(bool interactable);
    void SetBlockShowOverheads(bool isBlocked);
    void RefreshOverheadVisibility();

    // These throw until it is started.
    WorkbenchView& View() const;
    Vector3 ViewCameraPosition() const;
    Quaternion ViewCameraRotation() const;
    Object& PilePivot() const;
    void SetQuestOutline(bool isOn);
    void Blink();

    ConstructSpawnPoint& SpawnPoint() const { return *_point; }

    IBuildingBehaviour& BuildingBehaviour() const { return *_buildingBehaviour; }

    IOrderBehaviour* OrderBehaviour() const { return _orderBehaviour.get(); } // null for rooms and hauled constructs

private:
    Routine RunRoutine();
    Routine LateRoutine();
    Routine InteractionAreaRoutine();

    Ref<ConstructSpawnPoint> _point;
    Own<IBuildingBehaviour> _buildingBehaviour;
    Own<IOrderBehaviour> _orderBehaviour;
    IConstructBehaviour* _currentBehaviour = nullptr; // one of the two above
    Ref<WorkbenchView> _view;
    WorkbenchState* _state = nullptr;
    bool _interactable = false, _isBlockShowOverheads = false;
};

} // namespace Vantor
