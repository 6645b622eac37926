/*
 * Guides the player to resource nodes by polling. Run fetches the list of nodes now and then,
 * searches it more often for the nearest one, and hands the result to UpdateNavigation, which
 * rebuilds the marks only when the picture has changed enough. _shown records what is on screen,
 * and ClearNavigation relies on it to take exactly that down.
 */
#include "quests/resource_lines/FarmResourceSubElementBehaviour.h"

#include "core/persistence/StateServices.h"
#include "platform/base/Random.h"
#include "player/hub/PlayerService.h"
#include "units/character/Player.h"

#include <cmath>

namespace Vantor {

void FarmResourceSubElementBehaviour::Complete() { Services::Get<FarmService>().SetOutlinesNormal(_resourceAmount.Type); }

void FarmResourceSubElementBehaviour::OnNavigationStarted() {
    _farMark = GuidanceMark(_navigationLayer, "Behaviour_Far_Navigation", {});
    Services::Get<FarmService>().SetOutlinesYellow(_resourceAmount.Type, Services::Get<PlayerService>().ToolLevel());
}

void FarmResourceSubElementBehaviour::OnNavigationStopping() {
    Services::Get<FarmService>().SetOutlinesNormal(_resourceAmount.Type);
    // Must run before the marks go, as it indexes _nearMarks by the shown count.
    ClearNavigation();
    _farMark.Remove();
    for (GuidanceMark& mark : _nearMarks) mark.Remove();
    _nearMarks.clear();
}

Routine FarmResourceSubElementBehaviour::Run() {
    constexpr int fetchEvery = 6, searchEvery = 3; // passes
    const Player& player = Services::Get<PlayerService>().Player();
    Vector3 lastPosition = player.Position();
    int pass = GameRandom().Range(0, fetchEvery); // spreads the work of several lines over the frames
    for (;; co_await Frames(_isSelected ? 3 : 6)) {
        _resourceTracker.UpdateModel();
        if (!_isNavigationActive) continue;
        pass = (pass + 1) % fetchEvery;
        // Nodes are fetched every sixth pass. The search below runs on passes 0 and 3, or sooner
        // after a move of more than 0.7 m.
        if (pass == 0) {
            _targets.clear();
            int toolLevel = SavedGame().PlayerState.ToolLevel;
            auto& farm = Services::Get<FarmService>();
            farm.GetNearTargets(_resourceAmount.Type, _targets, toolLevel);
            if (_targets.empty() && !IsCompleted()) farm.RenewSource(_resourceAmount.Type, toolLevel);
        }
        Vector3 position = player.Position();
        if (pass % searchEvery != 0 && Distance(position, lastPosition) <= PositionThreshold) continue;
        std::optional<Vector3> nearest = GetNearest(position);
        co_await NextFrame();
        // The navigation may have been stopped during the wait, and the marks are then gone.
        if (!_isNavigationActive) continue;
        UpdateNavigation(position, nearest);
        co_await NextFrame();
        lastPosition = player.Position();
    }
}

std::optional<Vector3> FarmResourceSubElementBehaviour::GetNearest(Vector3 player) {
    _nearTargets.clear();
    std::optional<Vector3> nearest;
    float least = INFINITY;
    for (const FarmTarget& target : _targets) {
        float distance = Distance(target.Position, player);
        // The 7 m reach exceeds the 6 m switch distance, so in near mode the list holds at least
        // the nearest node.
        if (distance < PointerSeeDistance) _nearTargets.push_back(target);
        if (distance >= least) continue;
        least = distance;
        nearest = target.Position;
    }
    return nearest;
}

void FarmResourceSubElementBehaviour::UpdateNavigation(Vector3 player, std::optional<Vector3> nearest) {
    if (!nearest) return ClearNavigation();
    float distance = Distance(*nearest, player);
    bool isFar = distance >= NearFarSwitchDistance;
    size_t count = (isFar ? _targets : _nearTargets).size();
    // The guidance stays while the shown node is at most 3 m farther than the nearest: 12 m
    // against 10 m keeps it, 14 m against 10 m moves it. The absolute value also catches a
    // vanished node that was much nearer than the rest.
    bool isSame = _shown && _shown->IsFar == isFar && _shown->Count == count &&
                  std::abs(Distance(_shown->Nearest, player) - distance) <= NearChangeThresholdDistance;
    if (isSame) return;

    ClearNavigation();
    _shown = {*nearest, count, isFar};
    if (!isFar) return RefreshNear();
    _farMark.MoveTo(*nearest);
    _farMark.StartGuiding(NavigationType::QuestLine);
}

void FarmResourceSubElementBehaviour::RefreshNear() {
    for (size_t i = 0; i < _nearTargets.size(); ++i) {
        if (i == _nearMarks.size()) _nearMarks.emplace_back(_navigationLayer, Format("Behaviour_Navigation_{0}", i), Vector3());
        _nearMarks[i].MoveTo(_nearTargets[i].Position);
        _nearMarks[i].StartGuiding(NavigationType::FarmNear, false, false);
        _nearMarks[i].ShowPointer(NavigationType::FarmNear, _nearTargets[i].PointerHeightOffset);
    }
}

void FarmResourceSubElementBehaviour::ClearNavigation() {
    if (!_shown) return;
    _farMark.StopGuiding();
    // Goes by the shown count, since GetNearest has already refilled _nearTargets. The far count
    // covers all nodes and could run past the end of _nearMarks, so far guidance skips the loop.
    for (size_t i = 0; !_shown->IsFar && i < _shown->Count; ++i) {
        _nearMarks[i].StopGuiding();
        _nearMarks[i].HidePointer();
    }
    _shown.reset();
}

} // namespace Vantor
