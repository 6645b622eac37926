#include "activities/daily_quests/DailyQuestService.h"
#include "activities/daily_quests/UIDailyQuestsView.h"
#include "construction/constructs/ConstructService.h"
#include "core/persistence/ResourceService.h"
#include "core/services/CoroutineHost.h"
#include "economy/talents/TalentsService.h"
#include "economy/talents/UITalentsScreenView.h"
#include "hud/buttons/UIDailyQuestsButton.h"
#include "hud/buttons/UITalentButton.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "hud/tutorials/TapTutorial.h"
#include "online/analytics/AnalyticsService.h"
#include "player/hub/PlayerSkillBlocker.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/talents/TalentConfigs.h"
#include "quest_steps/talents/TalentsTutorial.h"
#include "quests/hud/QuestViewModel.h"
#include "quests/steps/SegmentFactory.h"
#include "story/LastingSteps.h"
#include "ui/root/UISystem.h"

namespace Vantor {

// Points at the button until the goal is reached, by that tap or in any other way. The hint, and the blocker with it, shows only while
// the button can be pressed: a window or a death that hides the HUD must not leave the player locked out.
static Routine GuideTap(Ref<Button> button, Ref<Object> target, bool isForced, Function<bool()> isDone) {
    Ref blocker = UISystem::Get<UIBlockerTutorial>();
    RoutineHandle hint;
    Undo takeBack([&] {
        hint.Stop();
        if (blocker && isForced) blocker->Hide(false);
    });
    Owner listener;
    bool isClicked = false;
    button->Clicked.Subscribe(listener, [&isClicked] { isClicked = true; });
    for (; !isClicked && !isDone(); co_await NextFrame()) {
        bool isOffered =
            button->IsActiveInTree() && button->TakesTouches() && !UISystem::Instance().IsAnyOfPresenterOpen({PresenterType::QuestLine});
        if (isOffered == hint.IsRunning()) continue;
        if (isForced) isOffered ? blocker->Show() : blocker->Hide(false);
        if (isOffered)
            hint = listener.StartRoutine(WaitTapTutorial(button, target));
        else
            hint.Stop();
    }
}

static bool IsOnScreen(const IShowElement& window) { return window.IsShowProcess() || window.IsShowed(); }

static Undo BlockScreen() {
    Ref blocker = UISystem::Get<UIBlockerTutorial>();
    blocker->Show();
    return Undo([blocker] {
        if (blocker) blocker->Hide(true);
    });
}

// Guides the player to a HUD button until its window has opened. A forced guide also blocks the window while it opens: otherwise the
// player could scroll the next button out of sight. It waits while another window is open, such as the bag, whose cross it would block.
static Routine GuideOpening(Ref<NotifyingHudButton> button, Ref<IShowElement> window, bool isForced) {
    auto isAnyOpen = [window] { return IsOnScreen(*window) || UISystem::Instance().IsWindowOpen(); };
    while (!window->IsShowed()) {
        if (!isAnyOpen()) co_await GuideTap(button->Button(), button->TutorialPoint(), isForced, isAnyOpen);
        Undo blocked = isForced && IsOnScreen(*window) ? BlockScreen() : Undo();
        co_await NextFrame();
    }
}

// A finger that was dragging while the window opened may scroll on, and the blocker would then hold the button out of sight.
static Routine HoldInSight(Ref<UITalentsScreenView> screen, int purchased) {
    for (; screen; co_await NextFrame()) screen->ScrollImmediately(purchased - 1);
}

static Routine GuidePurchase(Ref<UITalentsScreenView> screen, bool isForced) {
    UITalentElement* cell = screen->FindBuyableElement();
    if (!cell) co_return;
    Owner holder;
    holder.StartRoutine(HoldInSight(screen, Services::Get<TalentsService>().CountPurchased()));
    co_await GuideTap(cell->UpgradeButton(), cell->UpgradeButtonTutorialPoint(), isForced, [&] { return !screen->IsShowed(); });
}

// The blocker stays up between two taps.
static Routine WaitBlocked(float seconds) {
    Undo blocked = BlockScreen();
    co_await Seconds(seconds, TimeKind::Real);
}

Routine RunTalentsTutorial() {
    auto& daily = Services::Get<DailyQuestService>();
    auto& window = UISystem::Get<UIDailyQuestsView>();
    auto& screen = UISystem::Get<UITalentsScreenView>();
    co_await Seconds(1.25f, TimeKind::Real);
    // The reward can be claimed only after the row has shown the completion.
    while (daily.AnimationInProgress() || IsOnScreen(screen)) co_await NextFrame();
    daily.StopAutoSwitchingTapHint();
    daily.ForceRefreshButton();

    if (window.GetFirstPendingElement()) co_await GuideOpening(UISystem::Get<UIDailyQuestsButton>(), window, true);
    if (UIDailyQuestElement* slot = window.GetFirstPendingElement()) {
        co_await GuideTap(
            slot->Button(), slot->HandPivot(), true, [&] { return !window.IsShowed() || window.GetFirstPendingElement() != slot; });
        co_await WaitBlocked(0.8f);
    }
    while (!window.IsHided()) co_await NextFrame();

    Services::Get<HudVisibilitySwitcher>().SetVisible(HudElementType::TalentsButton, true, true);
    co_await GuideOpening(UISystem::Get<UITalentButton>(), screen, true);
    Services::Get<AnalyticsService>().SendTalentsSystemStart();
    co_await GuidePurchase(screen, true);
    co_await WaitBlocked(1);
    Services::Get<TalentsService>().SetTutorialCompleted();
}

namespace {

struct TalentsTutorial final : InstantSegment<TalentsTutorialConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<CoroutineHost>().StartRoutine(RunTalentsTutorial()); } // it outlives the step
};

// Blocks the story until the player has bought the skill that a workbench needs, and points at the daily quests while tokens are short.
class BlockOnTalentSkill final : public Segment<BlockOnTalentSkillConfig>, public IQuestsViewHandler {
public:
    using Segment::Segment;

    std::string_view GetQuestAnnouncerText() const override { return _config.RequirementTitle; }

    void Start() override {
        Play(Run());
        _formerTitle = _context.Model->Title();
        _context.Model->SetTitle(_config.RequirementTitle);
    }

    void Stop() override {
        StopRoutines();
        _context.Model->SetTitle(_formerTitle);
    }

private:
    bool IsLocked() const { return Services::Get<PlayerSkillBlocker>().IsLocked(_config.SkillType); }

    // Whether the tokens pay for all talents up to the one that gives the skill.
    bool HasEnoughTokens() const {
        std::optional<int> goal = _talents->Config().FindSkill(_config.SkillType);
        if (!goal) return false;
        const auto& track = _talents->Config().Talents;
        int sum = 0;
        for (int i = _talents->CountPurchased(); i <= *goal; ++i) sum += track[i].Cost()->Amount;
        return Services::Get<ResourceService>().Get(track[*goal].Cost()->Type) >= sum;
    }

    Routine Run() {
        co_await Seconds(_config.PauseBeforeDaily);
        if (IsLocked()) {
            Ref screen = UISystem::Get<UITalentsScreenView>();
            auto& button = UISystem::Get<UITalentButton>();
            co_await GuideTap(button.Button(), button.TutorialPoint(), false, [screen] { return IsOnScreen(*screen); });
            co_await _talents->PreviewTalent(_config.SkillType);
            if (!HasEnoughTokens()) co_await EarnTokens(screen);
            if (IsLocked()) co_await GuideOpening(button, *screen, false);
            co_await BuySkill(screen);
            Button& close = screen->CloseButton();
            co_await GuideTap(close, close.GetObject(), false, [screen] { return !IsOnScreen(*screen); });
        }
        Services::Get<ConstructService>().DisableSkillBlock(_config.WorkbenchId);
        _status = QuestStatus::Completed;
    }

    Routine EarnTokens(Ref<UITalentsScreenView> screen) {
        while (IsOnScreen(*screen)) co_await NextFrame();
        Ref daily = Services::Get<DailyQuestService>();
        Undo stopHint([daily] {
            if (daily) daily->StopAutoSwitchingTapHint();
        });
        for (; !HasEnoughTokens(); co_await Frames(3))
            daily->StashOnCooldown() ? daily->StopAutoSwitchingTapHint() : daily->StartAutoSwitchingTapHint();
    }

    Routine BuySkill(Ref<UITalentsScreenView> screen) {
        screen->CloseButton().SetInteractable(false);
        Undo allowClosing([screen] {
            if (screen) screen->CloseButton().SetInteractable(true);
        });
        while (IsLocked()) {
            co_await GuidePurchase(screen, false);
            co_await Seconds(1, TimeKind::Real);
        }
    }

    Uses<TalentsService> _talents;
    std::string _formerTitle;
};

} // namespace

void AddTalentSteps() { AddSegments<TalentsTutorial, BlockOnTalentSkill>(); }

} // namespace Vantor
