/*
 * Keeps one context per running business, holding its binding, navigation layer, row model and
 * flow, and drives it with a routine of its own. An iteration builds a fresh quest on that layer
 * and model, awaits the flow, then hands the announcement to a separate routine. Independently of
 * the loops, the update looks through the contexts each frame for the one that should lead the
 * guidance.
 */
#include "quests/business/LocalQuestService.h"

#include "core/persistence/StateServices.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/root/UISystem.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void LocalQuestService::OnPlayStarted() {
    // Several passed steps may name the same business; the repeated call finds its context and
    // returns.
    for (const auto* step : Services::Get<QuestLineStateService>().FindDone<UnlockDistrictConfig>())
        for (const std::string& id : step->BusinessIdValues) RunBusinessQuestLoop({id});
}

void LocalQuestService::RunBusinessQuestLoop(const BusinessId& businessId) {
    const auto& businesses = Content::Only<BusinessesConfig>();
    if (TryGetContext(businessId) || !businesses.Has(businessId)) return;
    // The context is held by pointer, so the reference given to the routine stays valid when the
    // vector grows for another business.
    LocalQuestFlowContext& context = *_contexts.emplace_back(Make<LocalQuestFlowContext>());
    context.Binding = &businesses.GetBinding(businessId);
    context.NavigationLayer = Services::Get<NavigationLayerSwitcher>().CreateFreeLayer(Format("Business_{0}", businessId.Value));
    context.Model = Make<QuestViewModel>();
    StartRoutine(FlowLoopRoutine(context));
}

LocalQuestService::LocalQuestFlowContext* LocalQuestService::TryGetContext(const BusinessId& businessId) const {
    for (const auto& context : _contexts)
        if (context->Binding->IdValue == businessId.Value) return context.get();
    return nullptr;
}

void LocalQuestService::GetBusinessNavigationTargetPoints(const BusinessId& businessId, std::vector<Vector3>& buffer) const {
    buffer.clear();
    if (const LocalQuestFlowContext* context = TryGetContext(businessId); context && context->IsQuestStarted)
        Services::Get<NavigationService>().GetNavigationTargetPoints(context->NavigationLayer, buffer);
}

void LocalQuestService::DebugSkipQuest() {
    // Reaches flows in cooldown too, but Run clears the flag when it starts, so their next job is
    // not skipped.
    for (const auto& context : _contexts) context->Flow->DebugSkipQuest();
}

// The loop

Routine LocalQuestService::FlowLoopRoutine(Ref<LocalQuestFlowContext> context) {
    for (;;) {
        co_await FlowIterationRoutine(context);
        // The cooldown starts as soon as the run ends and overlaps the announcement, which
        // FlowIterationRoutine does not await.
        co_await Seconds(Content::Only<LocalQuestsConfig>().QuestTimeIntervalSeconds);
    }
}

Routine LocalQuestService::FlowIterationRoutine(Ref<LocalQuestFlowContext> context) {
    context->IsQuestStarted = false;
    LocalQuest quest = LocalQuest::Create(*context->Binding, BusinessRewardLootChestLevel,
        {QuestKind::Local, NavigationType::LocalQuest, context->NavigationLayer, context->Model.get()});
    context->Model->SetTitle(quest.Title);
    context->Model->QuestText = quest.Description;
    // Raised once the steps exist and the row has its texts. If Create throws, the flag stays
    // false and the business reports no target points.
    context->IsQuestStarted = true;
    co_await context->Flow->Run(std::move(quest));

    ++context->CompletedCount;
    SavedGame().LocalQuestsState.TapTutorialCompleted = true;
    StartRoutine(ShowLocalQuestCompleteRoutine(context->Binding->Title));
}

Routine LocalQuestService::ShowLocalQuestCompleteRoutine(std::string title) {
    AtQuestCompleteAnimation = true;
    // Lowers the flag however the routine ends, also when it is stopped halfway; otherwise the
    // story would stay held back.
    Undo lower([this] { AtQuestCompleteAnimation = false; });
    Services::Get<SoundService>().PlayDailyComplete();
    co_await UISystem::Get<UIAnnouncerPanel>().ShowTitleRoutine(title, Content::Only<LocalQuestsConfig>().CompletionText);
}

// The arrow

const LocalQuestService::LocalQuestFlowContext* LocalQuestService::FindCalledByStory() {
    if (!Services::Get<NavigationLayerSwitcher>().IsQuestLineActive()) return nullptr;
    for (const auto& context : _contexts) {
        if (!context->Binding->IsCalledByStory) continue;
        // Emptied for each context, so that points found for an earlier one can't count for this
        // one. The first context in start order that has a point wins.
        _targets.clear();
        Services::Get<NavigationService>().GetNavigationTargetPoints(context->NavigationLayer, _targets);
        if (!_targets.empty()) return context.get();
    }
    return nullptr;
}

void LocalQuestService::OnUpdate() {
    const LocalQuestFlowContext* called = FindCalledByStory();
    // Set every frame, null included, so the lead is withdrawn once the job has no target or the
    // quest line is inactive. The pointer refers into a context that this service owns.
    Services::Get<NavigationLayerSwitcher>().SetLeadingBusinessLayer(called ? &called->NavigationLayer : nullptr);
}

} // namespace Vantor
