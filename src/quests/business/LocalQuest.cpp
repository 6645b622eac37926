/*
 * Turns a job's configuration into a run with its own steps, then plays them one after another.
 * Run takes the quest over, polls the current step once a frame, and publishes a status others can
 * read meanwhile.
 */
#include "quests/business/LocalQuest.h"

#include "quests/hud/QuestViewModel.h"

namespace Vantor {

LocalQuest LocalQuest::Create(const BusinessesConfig::BusinessBinding& binding, int rewardLootChestLevel, const SegmentContext& context) {
    LocalQuest quest{
        binding.IdValue, binding.Title, binding.Description, binding.RewardLootChestId, rewardLootChestLevel, {}, context.Model};
    for (const auto& config : binding.SegmentConfigs) {
        Own<ISegment> step = SegmentFactory::Create(config, context);
        if (!step) throw InvalidOperation("A step of " + binding.IdValue + " can't be made");
        step->Init();
        quest.Segments.push_back(std::move(step));
    }
    return quest;
}

Routine LocalQuestFlow::Run(LocalQuest quest) {
    constexpr float retryDelay = 1; // seconds of real time
    // The flow is reused for later runs, so a skip left over from an earlier one must not end this
    // one.
    _isSkipped = false;
    // A skip ends the whole run, not just the current step.
    for (size_t index = 0; index < quest.Segments.size() && !_isSkipped;) {
        ISegment& step = *quest.Segments[index];
        if (quest.Model) quest.Model->HeaderElementModel.reset(); // the count of the step before
        step.Start();
        Undo stop([&step] { step.Stop(); });
        for (;; co_await NextFrame()) {
            _currentStatus = StatusOf(step);
            if (_currentStatus == QuestStatus::Completed || _currentStatus == QuestStatus::Failed || _isSkipped) break;
        }
        if (_currentStatus == QuestStatus::Completed) SegmentCompleted().Raise(step);
        // Stopping comes before the retry delay, so a failed step doesn't stay active while it
        // waits to be started again.
        stop.Now();
        if (_currentStatus == QuestStatus::Failed)
            co_await Seconds(retryDelay, TimeKind::Real);
        else
            ++index;
    }
    _currentStatus = QuestStatus::Completed;
}

} // namespace Vantor
