/*
 * Runs the stash as a loop checked once a frame: it starts a delivery when one is due and there is
 * room, refreshes the overhead, and hands the player one item at a time. The saved counts by type
 * are the authority, and the pile only shows as many of them as it has slots for. Deliveries and
 * pick-ups change the counts, and RefreshPile then fills free slots from them.
 */
#include "construction/orders/StashOrderBehaviour.h"

#include "core/services/CoroutineHost.h"
#include "core/time/SystemClock.h"
#include "platform/time/Clock.h"

namespace Vantor {

void StashOrderBehaviour::Init(Object& player, WorkbenchView& view, WorkbenchState&) {
    Attach(player, view);
    _overhead = AddOverhead<UIStashWorkbenchOverhead>(view.OverheadPivot());
    _overhead->SetChoices(_config.ResourcesSprites);
    _overhead->Clicked.Subscribe(*this, &StashOrderBehaviour::ChooseBroughtType);
}

// Only the shown pile is emptied. The saved counts stay, and the next RunOneCycle fills the pile
// from them again.
void StashOrderBehaviour::Stop() {
    IOrderBehaviour::Stop();
    _pile.Clear();
}

void StashOrderBehaviour::ChooseBroughtType(int index) {
    // at() throws for an index outside the configured choices.
    _stashState.GatherType = _config.ResourcesBrought.at(index).Type;
    RefreshOverhead(GetTimeData());
}

int StashOrderBehaviour::GetStashedAmount() const {
    int sum = 0;
    for (const auto& [type, count] : _stashState.StashedByType) sum += count;
    return sum;
}

// However long the game was closed, only one delivery is due.
Routine StashOrderBehaviour::RunOneCycle() {
    for (RefreshPile();; co_await NextFrame()) {
        TimeData delivery = GetTimeData();
        // The time stamp moves only at the end of IncomeRoutine, so the delivery stays due while
        // the van is unloading; IsRunning keeps a second one from starting. At a full stash it
        // stays due until the player takes something.
        if (delivery.Percentage >= 1 && !_incomeVisualisationRoutine.IsRunning() && GetStashedAmount() < _config.MaxStash)
            _incomeVisualisationRoutine = Services::Get<CoroutineHost>().StartRoutine(IncomeRoutine());
        RefreshOverhead(delivery);
        CheckPickUp();
    }
}

Routine StashOrderBehaviour::IncomeRoutine() {
    int brought = _config.GetResourcesPerTick(_stashState.GatherType).Amount;
    co_await _view->StashView()->BringResources(brought);
    // The room is measured after the wait, because the player may have taken items meanwhile. With
    // a maximum of 20, 17 stashed and 5 brought, 3 are added and 2 are lost.
    int added = std::min(_config.MaxStash - GetStashedAmount(), brought);
    _stashState.StashedByType[_stashState.GatherType] += added;
    _stashState.LastIncomeTimeStamp = GetNowTimestamp(Services::Get<IClock>());
    RefreshPile();
}

bool StashOrderBehaviour::IsInteracted() const {
    constexpr float suckDistance = 3; // m
    return _player && _view && Distance(_player->Position(), _view->PilePosition()) <= suckDistance;
}

void StashOrderBehaviour::CheckPickUp() {
    _pickupTimePassed += Clock::Delta();
    // Time also adds up while the player is away, so the first item comes at once on arrival and
    // the later ones an interval apart.
    if (_pickupTimePassed < _config.PickupInterval || _pile.Count() == 0) return;
    if (!IsInteracted()) return;
    _pickupTimePassed = 0;
    // The slot freed by the previous item is filled first, so that GiveItem takes as surplus only
    // what really has no slot.
    RefreshPile();
    GiveItem();
}

// Items that did not fit on the pile are given first. Their type must have such a surplus, or the pile would show more of it than is
// stashed.
void StashOrderBehaviour::GiveItem() {
    std::optional<ResourceType> extra;
    for (const auto& [type, count] : _stashState.StashedByType)
        if (count > _pile.CountOf(type)) extra = type;
    if (extra) _pile.GiveExtra(*_view, Reward::CreateWithResource(*extra, 1));
    // With 5 stashed and 3 on the pile, the count drops to 4 and the pile keeps its 3. Without a
    // surplus, the top item leaves the pile and its own type is counted down.
    --_stashState.StashedByType[extra ? *extra : _pile.GiveTop()];
}

void StashOrderBehaviour::RefreshPile() {
    // Types that come first take the free slots first: an empty pile of 4 slots with 3 and 3
    // stashed shows 3 of the first and 1 of the second.
    for (const auto& [type, count] : _stashState.StashedByType)
        while (_pile.CountOf(type) < count && _pile.Count() < _view->PileSlots()) _pile.Add(*_view, Reward::CreateWithResource(type, 1));
}

void StashOrderBehaviour::RefreshOverhead(TimeData delivery) {
    if (IsPlayerInside())
        _overhead->SetNearMode(_config.IndexOf(_stashState.GatherType), GetStashedAmount(), _config.MaxStash, delivery);
    else
        _overhead->SetFarMode(GetStashedAmount(), _config.MaxStash, delivery);
}

} // namespace Vantor
