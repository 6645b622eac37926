/*
 * Sends named events with a shared context to two providers, and keeps the play time, session, ad
 * and tutorial counters that the events report. OnAwake must run first, because it fills the
 * provider list that Send walks. Once play time has started, OnUpdate keeps the clocks running and
 * sends a periodic event. The event methods build their data pairs and pass them to Send; quest
 * starts and completions also go to the attribution service.
 */
#include "online/analytics/AnalyticsService.h"

#include "core/persistence/ResourceService.h"
#include "core/persistence/ResourceType.h"
#include "core/services/Services.h"
#include "online/analytics/IQuestLineAnalytics.h"
#include "platform/base/Text.h"
#include "player/hub/PlayerService.h"
#include "player/progress/PlayerLevelService.h"

namespace Vantor {

static constexpr float SessionPause = 600; // seconds: a pause that is this much longer than the session before it begins a new one
static constexpr std::chrono::seconds TimeEventCooldown{60};

void AnalyticsService::OnAwake() {
    _providers = {&Services::Get<IRemoteAnalyticsService>(), &Services::Get<IEventAnalyticsService>()};
    _lastTimeEvent = _clock->UtcNow();
    TextPairs data{{"in_game_time", ToText(float(Clock::Time()))}};
    for (IAnalyticsProvider* provider : _providers) provider->SendEvent("loading_start", data); // without context: no level is running yet
}

void AnalyticsService::OnUpdate() {
    // Fed before the check below, so the average also covers frames before play time starts.
    _fpsCounter.Update(Clock::RealDelta());
    if (!_isPlayTimeStarted) return;
    State().PlayTimeInSeconds += Clock::RealDelta();
    UpdateSession();
    if (_clock->UtcNow() - _lastTimeEvent < TimeEventCooldown) return;
    // Set to now instead of moved on by 60 seconds, so a ten-minute pause leads to one event, not
    // ten.
    _lastTimeEvent = _clock->UtcNow();
    SendTimeEvent();
}

// Runs every frame, so only an app pause or a restart leaves a gap between timestamps.
void AnalyticsService::UpdateSession() {
    AnalyticsState& state = State();
    int64_t now = GetNowTimestamp(*_clock);
    // With 100 seconds played and a last timestamp of 1000, a frame at 1750 gives 750 - 100 = 650,
    // which is over 600 and starts a new session; at 1650 it gives 550 and the old session goes
    // on. The old timestamp has to be compared before it is overwritten below.
    if (float(now - state.SessionLastFocusedTimestamp) - state.SessionDuration > SessionPause) {
        state.SessionDuration = 0;
        ++state.SessionNumber;
    }
    state.SessionLastFocusedTimestamp = now;
    state.SessionDuration += Clock::RealDelta();
}

DefaultContext AnalyticsService::GetDefaultContext() const {
    const AnalyticsState& state = State();
    const QualityState& quality = _gameStateService->GetGameState().QualityState;
    DefaultContext context{
        .TimeInGame = state.PlayTimeInSeconds,
        .Online = !_reachability->IsUnreachable(),
        .ABTestVersion = _remoteConfigService->GetRemoteConfig().AbTestVersion,
        .AverageFps = _fpsCounter.Average(),
        .SessionNumber = state.SessionNumber,
        .CurrentSessionDuration = state.SessionDuration,
        .WeaponGeneralUpgradeSum = state.WeaponGeneralUpgradeSum,
        .QualityLevel = quality.QualityTestCompleted ? ToText(quality.QualityTestResult) : "",
    };
    // Events can be sent while this service or the two below are absent; their fields then keep
    // their defaults.
    if (const auto* questLine = Services::TryGet<IQuestLineAnalytics>()) {
        context.CompletedMainQuestCount = questLine->GetCurrentQuestSequentialIndex();
        // With index 4 and a quest id of intro this gives 5_intro, which SendStartMainQuest also
        // uses as its key for quests already reported.
        context.MainQuestId = Format("{0}_{1}", context.CompletedMainQuestCount + 1, questLine->GetCurrentQuestID());
    }
    if (const auto* player = Services::TryGet<PlayerService>()) context.Level = player->PlayerLevelService().Level();
    if (const auto* wallet = Services::TryGet<ResourceService>()) {
        using enum ResourceType;
        context.MoneyBalance = wallet->Get(Dollar);
        context.BlueprintPistol = wallet->Get(BlueprintPistol);
        for (ResourceType type : {Plank, Metal, Screw, Gear, Plastic, Spring})
            context.Resources += Format("{0}: {1}", type, wallet->Get(type));
    }
    return context;
}

// If a provider throws, the later ones do not get the event.
void AnalyticsService::Send(std::string_view name, TextPairs data, const DefaultContext& context) {
    ++_sentEvents;
    for (IAnalyticsProvider* provider : _providers) provider->SendEvent(name, data, context);
}

void AnalyticsService::SendLoadingEnd() {
    Send("loading_end", {{"in_game_time", ToText(float(Clock::Time()))}, {"realtime_since", ToText(float(Clock::RealTime()))}});
}

// Ads

int& AnalyticsService::AdCounter(const std::string& placement, const std::string& uniqueId) {
    // The reference lets callers raise the stored number in place. The key must be built as in
    // SendAd, or the events would report another counter.
    return State().AdCounter[placement + "_" + uniqueId];
}

// Reads the counter without raising it, so the start, close and finish of one viewing share a
// number.
void AnalyticsService::SendAd(std::string_view event, std::string_view type, const std::string& placement, const std::string& uniqueId) {
    Send(event, {{"ad_name", placement}, {"placement_group", placement}, {"placement_id", uniqueId}, {"ad_type", std::string(type)},
                    {"ad_number", ToText(State().AdCounter.ValueOr(placement + "_" + uniqueId))}});
}

// Does not count the ad: SendRewardedAdInteraction raises the number, so it has to be called first
// for a new viewing to get a new one.
void AnalyticsService::SendRewardedAdStart(const std::string& placement, const std::string& uniqueId) {
    SendAd("ad_view_start", "rewarded", placement, uniqueId);
}

void AnalyticsService::SendRewardedAdClose(const std::string& placement, const std::string& uniqueId) {
    SendAd("ad_view_close", "rewarded", placement, uniqueId);
}

void AnalyticsService::SendRewardedAdFinish(const std::string& placement, const std::string& uniqueId) {
    SendAd("ad_view_finish", "rewarded", placement, uniqueId);
}

// This event swaps placement_id and placement_group on purpose: the reports expect it.
void AnalyticsService::SendRewardedAdInteraction(const std::string& placement, const std::string& uniqueId) {
    int number = ++AdCounter(placement, uniqueId);
    Send("ad_view_interaction",
        {{"ad_name", placement}, {"placement_id", placement}, {"placement_group", uniqueId}, {"ad_number", ToText(number)}});
}

void AnalyticsService::SendInterstitialAdStart(const std::string& placement, const std::string& uniqueId) {
    // The start does the counting for interstitials, and has to do it before SendAd reads the
    // number.
    ++AdCounter(placement, uniqueId);
    SendAd("ad_view_start", "interstitial", placement, uniqueId);
}

void AnalyticsService::SendInterstitialAdClose(const std::string& placement, const std::string& uniqueId) {
    SendAd("ad_view_close", "interstitial", placement, uniqueId);
}

void AnalyticsService::SendInterstitialAdFinish(const std::string& placement, const std::string& uniqueId) {
    SendAd("ad_view_finish", "interstitial", placement, uniqueId);
}

// Quests

void AnalyticsService::SendStartMainQuest() {
    DefaultContext context = GetDefaultContext();
    // Add refuses an id it already holds, so a quest that starts again is not reported twice,
    // neither to the providers nor to attribution.
    if (!State().StartedQuestIds.Add(context.MainQuestId)) return;
    Send("quest_main_start", {{"quest_id", context.MainQuestId}}, context);
    _attributionService->SendQuestStartEvent(Services::Get<IQuestLineAnalytics>().GetCurrentQuestID(), context.CompletedMainQuestCount + 1);
}

void AnalyticsService::SendCompleteMainQuest() {
    // Has to run before the quest line moves on, because the id and number are read from the
    // current quest. Unlike the start, a repeated call is sent again.
    DefaultContext context = GetDefaultContext();
    int sideQuests = _gameStateService->GetGameState().DailyQuestsState.QuestsCompleted;
    Send("quest_main_complete", {{"quest_id", context.MainQuestId}, {"side_quests_count", ToText(sideQuests)}}, context);
    _attributionService->SendQuestCompleteEvent(
        Services::Get<IQuestLineAnalytics>().GetCurrentQuestID(), context.CompletedMainQuestCount + 1);
}

void AnalyticsService::SendFailMainQuest() {
    // This is the bare id; the start and complete events send the one with the number in front.
    Send("quest_main_fail", {{"quest_id", Services::Get<IQuestLineAnalytics>().GetCurrentQuestID()}});
}

void AnalyticsService::SendPlayerDeath() {
    const auto& questLine = Services::Get<IQuestLineAnalytics>();
    Send("player_death",
        {{"quest_id", questLine.GetCurrentQuestID()}, {"quest_number", ToText(questLine.GetCurrentQuestSequentialIndex() + 1)}});
}

void AnalyticsService::SendTutorialStep(const std::string& name) {
    AnalyticsState& state = State();
    // A repeated step returns before the last play time is touched, so the next new step is still
    // measured from the last new one.
    if (!state.CompletedTutorialIds.Add(name)) return;
    double sinceLast = double(state.PlayTimeInSeconds) - double(state.LastCompletedTutorialPlayTime);
    state.LastCompletedTutorialPlayTime = state.PlayTimeInSeconds;
    // The set already holds this step, so the third distinct one is number 3. With the last step
    // at 120 seconds of play and this one at 150, the time sent is 30.
    Send("tutorial_step", {{"step_name", name}, {"step_number", ToText(state.CompletedTutorialIds.size())},
                              {"time_from_last_step_start", ToText(sinceLast)}});
}

// The rest

void AnalyticsService::SendClothPurchase(const std::string& name, const std::string& id, int moneyCost, bool isSale) {
    Send("clothing_purchase", {{"clothing_name", name}, {"productId", id}, {"base_cost", ToText(moneyCost)}, {"sale", ToText(isSale)}});
}

void AnalyticsService::SendTalentsSystemStart() { Send("start_skill_road", {}); }

void AnalyticsService::SendTalentsUpgrade(const std::string& talentName, int unlockedCount) {
    Send("skill_road_upgrade", {{"skill_name", talentName}, {"skill_value", ToText(unlockedCount)}});
}

void AnalyticsService::SendLaunchedFromNotification(const std::string& id) { Send("launch_from_notification", {{"notification_id", id}}); }

void AnalyticsService::SendTimeEvent() {
    DefaultContext context = GetDefaultContext();
    TextPairs data = UserProperties(context);
    constexpr std::string_view Told[] = {"time_in_game", "online", "average_fps", "quest_id", "session_num", "current_session_duration"};
    // Only the listed properties stay in the event's own data, while the whole context is still
    // passed along. A property renamed in UserProperties but not in this list drops out without
    // notice.
    std::erase_if(data, [&](const auto& pair) { return !Contains(Told, pair.first); });
    Send("time_event", std::move(data), context);
}

} // namespace Vantor
