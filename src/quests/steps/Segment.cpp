/*
 * Carries results between quest steps, finding out at run time whether a step provides or receives
 * a kind of data. Only the latest result of each kind is kept, and a receiver that runs before any
 * provider gets the default, such as IsCompleted false.
 */
#include "quests/steps/Segment.h"

#include "quests/hud/QuestViewModel.h"

namespace Vantor {

void SegmentContext::SetQuestText(std::string_view text) const {
    if (Model) Model->QuestText = text;
}

void SegmentDataHandler::TryGetData(const ISegment& step) {
    // The kinds exclude each other: a step that provided both would have only its death point
    // stored.
    if (auto* provider = dynamic_cast<const ISegmentDataProvider<LatestDeathPointData>*>(&step))
        _latestDeathPoint = provider->GetData();
    else if (auto* provider = dynamic_cast<const ISegmentDataProvider<DungeonCameraLookCompletionData>*>(&step))
        _dungeonCameraLook = provider->GetData();
}

void SegmentDataHandler::TrySetData(ISegment& step) const {
    if (auto* receiver = dynamic_cast<ISegmentDataReceiver<LatestDeathPointData>*>(&step))
        receiver->SetData(_latestDeathPoint);
    else if (auto* receiver = dynamic_cast<ISegmentDataReceiver<DungeonCameraLookCompletionData>*>(&step))
        receiver->SetData(_dungeonCameraLook);
}

} // namespace Vantor
