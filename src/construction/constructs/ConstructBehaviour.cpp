/*
 * Holds what the phases of a workbench share: the link to player and view, the handling of the
 * overhead, and access to the saved records of payments and timers. Attach must come before any
 * question about the player's position. Calls to show or hide the overhead do nothing before it is
 * added or after it is removed.
 */
#include "construction/constructs/ConstructBehaviour.h"

#include "construction/constructs/WorkbenchView.h"
#include "core/persistence/StateServices.h"
#include "core/services/CoroutineHost.h"
#include "core/time/SystemClock.h"
#include "hud/feedback/UIResourceCountersPanel.h"

#include <ranges>

namespace Vantor {

void IConstructBehaviour::Attach(Object& player, WorkbenchView& view) {
    _player = player;
    _view = view;
}

bool IConstructBehaviour::IsPlayerInside() const { return _view->AreaChecker().Contains(_player->Position()); }

bool IConstructBehaviour::UpdatePlayerInside() {
    // The flag also serves as the memory of the last call: outside to inside gives true once,
    // staying inside gives false, and stepping out hides the counters. If a caller clears the flag
    // while the player is inside, the next call counts as stepping in.
    bool wasInside = std::exchange(_shouldHaveOverhead, IsPlayerInside());
    if (wasInside && !_shouldHaveOverhead) HideNeededCounters();
    return _shouldHaveOverhead && !wasInside;
}

void IConstructBehaviour::ShowOverhead() {
    constexpr float autoHideDistance = 13; // m
    if (_overheadContainer) _overheadContainer->ShowWithAutoHide(autoHideDistance);
}

void IConstructBehaviour::HideOverhead() {
    if (_overheadContainer) _overheadContainer->Hide();
}

void IConstructBehaviour::RemoveOverhead() {
    // Moving the container out first empties the member at once, so a second call does nothing.
    if (auto container = std::move(_overheadContainer)) Services::Get<CoroutineHost>().StartRoutine(container->HideAndRemove());
}

void IConstructBehaviour::ShowNeededCounters(std::span<const ResourceAmount> cost) {
    // The last counter moved ends up on top, so a cost of A, B, C is moved as C, B, A.
    for (const ResourceAmount& entry : cost | std::views::reverse) UISystem::Get<UIResourceCountersPanel>().MoveToTop(entry.Type);
}

void IConstructBehaviour::HideNeededCounters() { UISystem::Get<UIResourceCountersPanel>().HideEmptyCounters(); }

ConstructStates& SavedConstructs() { return SavedGame().ConstructStates; }

ConstructionState& FindOrAddConstructionState(const std::string& id) {
    ConstructionState* state = SavedConstructs().FindConstructionState(id);
    if (!state) state = &SavedConstructs().ConstructionStates.Add({id, {}, {}});
    // Older records may lack a timer too; after this line callers can dereference TimerState
    // without a test.
    if (!state->TimerState) state->TimerState.emplace();
    return *state;
}

int GetEnteredAmount(const ConstructionState& state, ResourceType type) {
    const ResourceAmount* entry = FindBy(state.ResourcesEntered, type, &ResourceAmount::Type);
    return entry ? entry->Amount : 0;
}

void AddEnteredAmount(ConstructionState& state, ResourceType type, int amount) {
    // Keeps one entry for each type, so that GetEnteredAmount reads the total from a single entry.
    if (ResourceAmount* entry = FindBy(state.ResourcesEntered, type, &ResourceAmount::Type))
        entry->Amount += amount;
    else
        state.ResourcesEntered.Add({type, amount});
}

// The entered amount can exceed the cost if the remote configuration has switched to a cheaper suite.
bool IsEverythingEntered(const ConstructionState& state, std::span<const ResourceAmount> cost) {
    // An empty cost counts as entered, because all_of is true for an empty range.
    return std::ranges::all_of(cost, [&](const ResourceAmount& entry) { return GetEnteredAmount(state, entry.Type) >= entry.Amount; });
}

void StartTimer(TimerState& timer) {
    timer.StartedTimeStamp = GetNowTimestamp(Services::Get<IClock>());
    timer.Started = true;
}

} // namespace Vantor
