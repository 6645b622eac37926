/*
 * Sends events to the event SDK and derives further reports from some of them. The overload with a
 * context first merges the user id, the A/B version and the context into the data, then calls the
 * plain overload, which sends the event and picks quest, tutorial or ad reports by its name.
 * SocialSdkService only starts its own SDK.
 */
#include "online/analytics/EventAnalyticsService.h"

#include "platform/base/Text.h"

namespace Vantor {

static std::string ValueIn(const TextPairs& data, std::string_view key) { // empty for a missing key
    const auto* found = FindBy(data, key, &TextPairs::value_type::first);
    return found ? found->second : "";
}

Task<> EventAnalyticsService::InitAsync(CancellationToken token) {
    token.ThrowIfCancelled();
    _sdk->Initialize();
    co_await TaskUntil([this] { return _sdk->IsInitialized(); }, token);
}

void EventAnalyticsService::SendEvent(std::string_view name, TextPairs& data) {
    _sdk->Send(name, data);

    constexpr std::pair<std::string_view, Progress> QuestEvents[] = {
        {"quest_main_start", Progress::Started}, {"quest_main_complete", Progress::Completed}, {"quest_main_fail", Progress::Failed}};
    if (const auto* quest = FindBy(QuestEvents, name, &std::pair<std::string_view, Progress>::first)) {
        // A key that the event lacks is passed on as empty text.
        _sdk->SendProgress(quest->second, "MainQuest", ValueIn(data, "quest_id"), ValueIn(data, "main_quests_complete"));
    } else if (name == "tutorial_step") {
        std::string step = ValueIn(data, "step_name");
        int number = std::atoi(ValueIn(data, "step_number").c_str());
        // Reaching a step means that the one before it is done: step_number "3" reports Completed
        // with "2" and then Started. With "0", or without a number, which atoi also reads as 0,
        // only Started is reported.
        if (number >= 1) _sdk->SendProgress(Progress::Completed, "Tutorial", step, ToText(number - 1));
        _sdk->SendProgress(Progress::Started, "Tutorial", step, {});
    } else if (name == "ad_view_finish") {
        std::string type = ValueIn(data, "ad_type");
        // Any other type, a missing one included, is reported as a banner.
        AdKind kind = type == "interstitial" ? AdKind::Interstitial : type == "rewarded" ? AdKind::Rewarded : AdKind::Banner;
        _sdk->SendAd(kind, ValueIn(data, "ad_name"), ValueIn(data, "placement_id"));
    }
}

// Adds the context to the event's data, without overwriting keys that the event has set.
void EventAnalyticsService::SendEvent(std::string_view name, TextPairs& data, const DefaultContext& context) {
    auto add = [&](const std::string& key, std::string value) {
        if (!Contains(data, key, &TextPairs::value_type::first)) data.emplace_back(key, std::move(value));
    };
    add("user_id", _analyticsStateService->GetAnalyticsState().Guid);
    add("ab_test_version", ToText(context.ABTestVersion));
    for (auto& [key, value] : UserProperties(context)) add(key, value);
    // This must follow the merge, because the quest reports read main_quests_complete from data,
    // and it may have come from the context.
    SendEvent(name, data);
}

Task<> SocialSdkService::InitAsync(CancellationToken token) {
    if (!_sdk->IsInitialized()) {
        CompletionSource<bool> initialized;
        _sdk->Initialize([initialized]() mutable { initialized.TrySetResult(true); });
        co_await initialized.Result(token);
    }
    // The callback completes the wait without telling the outcome, so the SDK's state is asked
    // again.
    if (_sdk->IsInitialized()) _sdk->ReportAppStart();
}

} // namespace Vantor
