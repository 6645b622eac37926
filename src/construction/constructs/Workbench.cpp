/*
 * Runs a construct from building to its endless orders. Start creates the view and launches three
 * routines: one goes through the phases, one refreshes the overhead at the end of each frame, and
 * one watches the player's area. They meet in _currentBehaviour, which names the behaviour that
 * owns the overhead and answers the queries, and is null while there is none.
 */
#include "construction/constructs/Workbench.h"

#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/ConstructConfigs.h"
#include "construction/constructs/WorkbenchView.h"
#include "core/services/CoroutineHost.h"
#include "platform/content/Content.h"
#include "units/character/Player.h"

namespace Vantor {

static Object& PlayerObject() { return Services::Get<Player>().GetObject(); }

Workbench::Workbench(ConstructSpawnPoint& point, Own<IBuildingBehaviour> buildingBehaviour, Own<IOrderBehaviour> orderBehaviour)
    : _point(point), _buildingBehaviour(std::move(buildingBehaviour)), _orderBehaviour(std::move(orderBehaviour)) {}

Workbench::~Workbench() = default;

void Workbench::Start() {
    _state = SavedConstructs().FindWorkbenchState(_point->Id());
    _view = Clone(Content::Only<ConstructAssets>().GetWorkbenchPrefab(_point->Id()), _point->GetObject().GetPose());
    // Applies a value that SetInteractable may have received before there was a view.
    _view->SetInteractable(_interactable);
    auto& host = Services::Get<CoroutineHost>();
    host.StartRoutine(RunRoutine());
    host.StartRoutine(LateRoutine());
    host.StartRoutine(InteractionAreaRoutine());
}

void Workbench::Stop() {
    // Cleared first, so that no query or overhead refresh reaches a behaviour that is being
    // stopped.
    _currentBehaviour = nullptr;
    if (auto building = std::move(_buildingBehaviour)) building->Stop();
    if (auto order = std::move(_orderBehaviour)) order->Stop();
    if (_view) _view->GetObject().Destroy();
}

Routine Workbench::RunRoutine() {
    constexpr float afterConstructionWaitSeconds = 2;
    // A saved state means that the construct was built earlier, so the building phase is skipped
    // and no behaviour is current until the orders begin.
    if (_state) {
        _view->SetEnabled();
    } else {
        _view->SetDisabled();
        _currentBehaviour = _buildingBehaviour.get();
        _buildingBehaviour->Init(PlayerObject(), *_view);
        co_await _buildingBehaviour->BuildingRoutine();
        _state = SavedConstructs().FindWorkbenchState(_point->Id()); // a developer's skip may have added it meanwhile
        if (!_state) _state = &SavedConstructs().WorkbenchStates.Add({_point->Id(), 0, TimerState{}});
        _view->AnimateEnabled();
    }
    // _state points at the saved record, so this changes the record itself. The order behaviour
    // thus receives a state whose TimerState is set.
    if (!_state->TimerState) _state->TimerState.emplace();
    co_await Seconds(afterConstructionWaitSeconds);
    // Without orders the routine ends here, and a construct that was just built keeps its building
    // behaviour as the current one.
    if (!_orderBehaviour) co_return;

    // There is no wait between these two steps, so the overhead routine first meets the order
    // behaviour after its Init.
    _orderBehaviour->Init(PlayerObject(), *_view, *_state);
    _currentBehaviour = _orderBehaviour.get();
    for (;;) {
        co_await _orderBehaviour->RunOneCycle();
        // Each cycle begins with the overhead down; the refresh at the end of a frame raises it
        // again if the behaviour asks for it.
        _orderBehaviour->HideOverhead();
    }
}

Routine Workbench::LateRoutine() {
    for (;;) {
        co_await EndOfFrame();
        RefreshOverheadVisibility();
    }
}

void Workbench::RefreshOverheadVisibility() {
    if (!_currentBehaviour) return;
    // This runs every frame, so ShowOverhead and HideOverhead are called repeatedly and must bear
    // it.
    if (_interactable && !_isBlockShowOverheads && _currentBehaviour->ShouldHaveOverhead())
        _currentBehaviour->ShowOverhead();
    else
        _currentBehaviour->HideOverhead();
}

// Lights the border of the area while the player stands in it.
Routine Workbench::InteractionAreaRoutine() {
    Ref player = PlayerObject();
    // Starting from false, a player who already stands inside lights the border on the first pass.
    // After that only a change of side reaches the view.
    for (bool wasInside = false;; co_await NextFrame()) {
        bool isInside = _view->AreaChecker().Contains(player->Position());
        if (std::exchange(wasInside, isInside) != isInside) _view->InteractionAreaView().ActivateEnterInteractable(isInside, false);
    }
}

bool Workbench::IsInteracted() const { return _currentBehaviour && _currentBehaviour->IsInteracted(); }

bool Workbench::IsOverheadShown() const { return _currentBehaviour && _currentBehaviour->IsOverheadShown(); }

void Workbench::SetInteractable(bool interactable) {
    _interactable = interactable;
    if (_view) _view->SetInteractable(interactable);
}

void Workbench::SetBlockShowOverheads(bool isBlocked) {
    _isBlockShowOverheads = isBlocked;
    RefreshOverheadVisibility();
}

WorkbenchView& Workbench::View() const { return *_view; }

Vector3 Workbench::ViewCameraPosition() const { return _view->CameraPivot().Position(); }

Quaternion Workbench::ViewCameraRotation() const { return _view->CameraPivot().Rotation(); }

Object& Workbench::PilePivot() const { return _view->PilePivot(); }

void Workbench::SetQuestOutline(bool isOn) { _view->InteractionAreaView().ActivateQuestInteractable(isOn, false); }

void Workbench::Blink() { _view->Blink(); }

} // namespace Vantor
