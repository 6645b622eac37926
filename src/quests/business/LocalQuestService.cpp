#include "quests/business/LocalQuestService.h"

#include "core/persistence/StateServices.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "quests/hud/QuestListViewPresenter.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/root/UISystem.h"
#include "world/sound/SoundService.h"

#include <utility>

namespace Vantor {

void LocalQuestService::OnPlayStarted() {
    for (const auto* step : Services::Get<QuestLineStateService>().FindDone<UnlockDistrictConfig>())
        for (const std::string& id : step->BusinessIdValues) RunBusinessQuestLoop({id});
    auto& rows = Services::Get<QuestListViewPresenter>();
    for (Event<>* tap : {&rows.LineQuestClicked, &rows.DailyQuestClicked}) tap->Subscribe(*this, [this] { _followed = nullptr; });
}

void LocalQuestService::RunBusinessQuestLoop(const BusinessId& businessId) {
    const auto& businesses = Content::Only<BusinessesConfig>();
    if (TryGetContext(businessId) || !businesses.Has(businessId)) return;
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

bool LocalQuestService::IsIdle(const BusinessId& businessId) {
    const LocalQuestFlowContext* context = TryGetContext(businessId);
    return context && !context->Flow->IsPlayerEngaged() && !HasTargets(*context);
}

void LocalQuestService::ToggleFollowed(const BusinessId& businessId) {
    LocalQuestFlowContext* context = TryGetContext(businessId);
    _followed = _followed == context ? nullptr : context;
}

BusinessId LocalQuestService::Followed() const { return {_followed ? _followed->Binding->IdValue : std::string()}; }

void LocalQuestService::DebugSkipQuest() {
    for (const auto& context : _contexts) context->Flow->DebugSkipQuest();
}

// The loop

Routine LocalQuestService::FlowLoopRoutine(Ref<LocalQuestFlowContext> context) {
    for (;;) {
        co_await FlowIterationRoutine(context);
        co_await Seconds(Content::Only<LocalQuestsConfig>().QuestTimeIntervalSeconds);
    }
}

Routine LocalQuestService::FlowIterationRoutine(Ref<LocalQuestFlowContext> context) {
    context->IsQuestStarted = false;
    context->Announced.clear();
    LocalQuest quest = LocalQuest::Create(*context->Binding, BusinessRewardLootChestLevel,
        {QuestKind::Local, NavigationType::LocalQuest, context->NavigationLayer, context->Model.get()});
    context->Model->SetTitle(quest.Title);
    context->Model->QuestText = quest.Description;
    context->IsQuestStarted = true;
    co_await context->Flow->Run(std::move(quest));

    ++context->CompletedCount;
    if (_followed == context) _followed = nullptr;
    SavedGame().LocalQuestsState.TapTutorialCompleted = true;
    StartRoutine(ShowLocalQuestCompleteRoutine(context->Binding->Title));
}

Routine LocalQuestService::ShowLocalQuestCompleteRoutine(std::string title) {
    AtQuestCompleteAnimation = true;
    Undo lower([this] { AtQuestCompleteAnimation = false; });
    Services::Get<SoundService>().PlayDailyComplete();
    co_await UISystem::Get<UIAnnouncerPanel>().ShowTitleRoutine(title, "JOB DONE");
}

// The arrow

LocalQuestService::LocalQuestFlowContext* LocalQuestService::FindLeadingContext() {
    // After a step the next one leads for a while, unless it has nowhere to lead to yet: then the arrow is free for the story's task.
    for (const auto& context : _contexts)
        if (context->Flow->IsPlayerEngaged() && (context->Flow->CurrentStatus() == QuestStatus::Running || HasTargets(*context)))
            return context.get();
    if (_followed && HasTargets(*_followed)) return _followed.Get();
    if (!Services::Get<NavigationLayerSwitcher>().IsQuestLineActive()) return nullptr;
    for (const auto& context : _contexts)
        if (context->Binding->IsCalledByStory && HasTargets(*context)) return context.get();
    return nullptr;
}

bool LocalQuestService::HasTargets(const LocalQuestFlowContext& context) {
    _targets.clear();
    Services::Get<NavigationService>().GetNavigationTargetPoints(context.NavigationLayer, _targets);
    return !_targets.empty();
}

void LocalQuestService::OnUpdate() {
    if (_contexts.empty()) return;
    LocalQuestFlowContext* leading = FindLeadingContext();
    Services::Get<NavigationLayerSwitcher>().SetLeadingBusinessLayer(leading ? &leading->NavigationLayer : nullptr);

    // A job has no row on the HUD, so its description is announced, and later what its steps ask for.
    if (!leading || leading->Binding->IsCalledByStory || UISystem::Instance().IsAnyWindowOpened()) return;
    std::string_view text = leading->Flow->StepText();
    if (text.empty() && leading->Announced.empty()) text = leading->Model->QuestText;
    if (text.empty() || text == leading->Announced) return;
    leading->Announced = text;
    UISystem::Get<UIAnnouncerPanel>().ShowText(text);
}

} // namespace Vantor
