/*
 * Starts a routine for each open segment of the active city and saves its id once its controller's
 * Run has ended. Run passes over the ignored segments, while RunOneTimeSegment starts one by its
 * id even if it is ignored. Controllers stay in a table by id, through which the later calls reach
 * them.
 */
#include "activities/battle_areas/OneTimeSegmentController.h"

#include "activities/battle_areas/BattleAreaFlowContext.h"
#include "core/persistence/GameState.h"

namespace Vantor {

std::span<const OneTimeSegment> OneTimeSegmentController::Segments() const {
    const FlowToCityIndex* flow = FindBy(_config.FlowToCityIndices, _gameState.CityLoadState.ActiveCityIndex, &FlowToCityIndex::CityIndex);
    return flow ? flow->OneTimeSegments : std::span<const OneTimeSegment>();
}

void OneTimeSegmentController::Run() {
    for (const OneTimeSegment& segment : Segments())
        if (!IsCompeted(segment.Id) && !_ignoredIds.Contains(segment.Id)) StartRoutine(OneTimeRoutine(&segment));
}

void OneTimeSegmentController::RunOneTimeSegment(std::string_view id) {
    for (const OneTimeSegment& segment : Segments())
        if (segment.Id == id && !IsCompeted(id)) StartRoutine(OneTimeRoutine(&segment));
}

Routine OneTimeSegmentController::OneTimeRoutine(const OneTimeSegment* segment) {
    Own<IOneTimeController> controller = _factory(segment->SegmentConfig);
    // A segment of an unknown kind is neither saved as done nor put in the table.
    if (!controller) co_return;
    co_await _controllers.Add(segment->Id, std::move(controller))->Run();
    // Saved after Run has ended, so a segment that is broken off is played again.
    _gameState.OneTimeSegmentState.CompletedIds.Add(segment->Id);
}

bool OneTimeSegmentController::IsCompeted(std::string_view id) const { return _gameState.OneTimeSegmentState.CompletedIds.Contains(id); }

void OneTimeSegmentController::SetBattleAreaModel(std::string_view id, QuestViewModel* model) {
    const Own<IOneTimeController>* controller = _controllers.Find(id);
    // A segment that is not started or not a fight is passed over silently.
    if (auto* fight = controller ? dynamic_cast<BattleAreaFlowContext*>(controller->get()) : nullptr) fight->SetModel(model);
}

Routine OneTimeSegmentController::Complete(std::string id) { co_await _controllers.Get(id)->Complete(); }

} // namespace Vantor
