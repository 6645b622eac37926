#include "quests/business/LocalQuest.h"

#include "platform/time/Clock.h"

namespace Vantor {

LocalQuest LocalQuest::Create(const BusinessesConfig::BusinessBinding& binding, int rewardLootChestLevel, const SegmentContext& context) {
    LocalQuest quest{binding.IdValue, binding.Title, binding.Description, binding.RewardLootChestId, rewardLootChestLevel, {}};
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
    constexpr float leadTime = 45; // seconds in which the player can reach the next step on foot
    _isSkipped = false;
    for (size_t index = 0; index < quest.Segments.size() && !_isSkipped;) {
        ISegment& step = *quest.Segments[index];
        _engagedUntil = index > 0 ? Clock::Time() + leadTime : 0;
        step.Start();
        _runningStep = &step;
        Undo stop([this, &step] {
            _runningStep = nullptr;
            step.Stop();
        });
        for (;; co_await NextFrame()) {
            _currentStatus = StatusOf(step);
            if (_currentStatus == QuestStatus::Completed || _currentStatus == QuestStatus::Failed || _isSkipped) break;
        }
        if (_currentStatus == QuestStatus::Completed) SegmentCompleted().Raise(step);
        stop.Now();
        if (_currentStatus == QuestStatus::Failed)
            co_await Seconds(retryDelay, TimeKind::Real);
        else
            ++index;
    }
    _currentStatus = QuestStatus::Completed;
}

std::string_view LocalQuestFlow::StepText() const {
    const auto* texts = dynamic_cast<const IQuestsViewHandler*>(_runningStep);
    return texts ? texts->GetQuestAnnouncerText() : std::string_view();
}

bool LocalQuestFlow::IsPlayerEngaged() const {
    if (!_runningStep) return false;
    if (_currentStatus != QuestStatus::Running) return Clock::Time() < _engagedUntil;
    const auto* step = dynamic_cast<const IEngagingSegment*>(_runningStep);
    return !step || step->IsPlayerEngaged();
}

} // namespace Vantor
