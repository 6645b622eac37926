/*
 * Raises the bat by one level per cycle: it waits until the bench can upgrade, waits for the
 * player to pay, runs the timer until it is completed, then raises the level and presents it. The
 * Started flag of the timer state links these steps, so a cycle that finds it set skips the
 * payment and goes on with the timer. The level counts from 0: one more is the level being built,
 * and two more is the number used for unlocks and notifications.
 */
#include "construction/orders/UpgradeOrderBehaviour.h"

#include "construction/constructs/WorkbenchView.h"
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "core/services/CoroutineHost.h"
#include "hud/buttons/UIInventoryBat.h"
#include "platform/content/Content.h"
#include "player/farming/PlayerMeleeView.h"
#include "player/farming/ToolService.h"
#include "player/farming/UIToolLevelUpPopup.h"
#include "player/hub/PlayerService.h"
#include "player/progress/PlayerLevelUnlockService.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void UpgradeOrderBehaviour::Init(Object& player, WorkbenchView& view, WorkbenchState& state) {
    Attach(player, view);
    // The pointer leads into the caller's state, which must therefore hold a timer state and
    // outlive this order.
    _timerState = &*state.TimerState;
    _overhead = AddOverhead<UIUpgradeWorkbenchOverhead>(view.OverheadPivot());
    RefreshIconAndTitle();
}

int UpgradeOrderBehaviour::ToolLevel() const { return SavedGame().PlayerState.ToolLevel; }

bool UpgradeOrderBehaviour::IsNextToolUnlocked() const {
    // At saved level 0 the bat counts as tool 1, so the question is about tool 2.
    return _playerService->PlayerLevelUnlockService().IsToolUnlocked(ToolLevel() + 2);
}

// From the saved record, because quest steps ask right after a restart.
TimeData UpgradeOrderBehaviour::GetTimeData() const {
    const WorkbenchState* state = SavedConstructs().FindWorkbenchState(_id);
    // With no order running, or with the bat at the cap, nothing is left to wait for and the
    // progress reads as finished.
    if (!state || !state->TimerState || !state->TimerState->Started || !CanUpgrade()) return {.Percentage = 1};
    return TimeData::Since(state->TimerState->StartedTimeStamp, _configs.GetUpgradeBuildTime(ToolLevel() + 1));
}

bool UpgradeOrderBehaviour::ShouldHaveOverhead() const {
    // While a timer behaviour exists it decides, otherwise the flag does. The cap and the rest
    // after a level-up overrule both.
    return CanUpgrade() && !_isResting && (_timerBehaviour ? _timerBehaviour->ShouldHaveOverhead() : _shouldHaveOverhead);
}

// The bat may reach its maximum level by other means during any wait, so CanUpgrade is checked after each.
Routine UpgradeOrderBehaviour::RunOneCycle() {
    constexpr float hideAfterTimeSeconds = 8.5f;
    _shouldHaveOverhead = false;
    while (!CanUpgrade()) co_await NextFrame();
    _overhead->IsAwaitRegularState = true;
    _overhead->SetRegularState();
    if (!_timerState->Started) co_await WaitForOrderRoutine();
    if (CanUpgrade()) co_await TimerRoutine();
    if (!CanUpgrade()) co_return;

    // Without this the next cycle would skip the payment and go straight to the timer.
    _timerState->Started = false;
    LevelUp();
    _overhead->IsAwaitRegularState = true;
    // The cycle ends only after the rest, so no new order can be placed while the overhead is
    // away.
    _isResting = true;
    co_await Seconds(hideAfterTimeSeconds);
    _isResting = false;
}

Routine UpgradeOrderBehaviour::WaitForOrderRoutine() {
    _overhead->UpgradeClicked.Subscribe(*this, &UpgradeOrderBehaviour::StartOrder);
    _resourceService->AmountSet.Subscribe(*this, [this] { // a reward pile may pay out while the player stands here
        if (_shouldHaveOverhead && CanUpgrade()) RefreshOverhead();
    });
    for (; !_timerState->Started && CanUpgrade(); co_await NextFrame()) {
        // `continue` still runs the co_await in the loop header, so waiting for the player takes
        // one pass a frame and does not block the game.
        if (!UpdatePlayerInside()) continue;
        RefreshOverhead();
        ShowNeededCounters(Cost());
    }
    _overhead->UpgradeClicked.Unsubscribe(*this);
    // StartOrder does this too, but the wait can also end without an order, when the bat reaches
    // the cap.
    _resourceService->AmountSet.Unsubscribe(*this);
}

void UpgradeOrderBehaviour::StartOrder() {
    // The click arrives between passes of the waiting loop, so everything is tested again before
    // anything is spent. Started keeps a second click, made before the loop wakes up and
    // unsubscribes, from paying twice.
    if (_timerState->Started || !CanUpgrade() || !IsNextToolUnlocked() || !OrderCost(Cost(), 1).IsAffordable) return;
    _resourceService->AmountSet.Unsubscribe(*this); // the cost must not turn red while it fades out
    for (auto [type, amount] : Cost()) _resourceService->Spend(type, amount);
    StartTimer(*_timerState);
}

Routine UpgradeOrderBehaviour::TimerRoutine() {
    int nextLevel = ToolLevel() + 1;
    _view->StartAnimateWorking();
    _overhead->IsAwaitRegularState = false;
    _overhead->SetTimerState();
    // For saved level 0 the timer is named upgrade_bat_1_lvl, while the notifications speak of
    // level 2.
    _timerBehaviour = Make<TimerBehaviour>(Format("upgrade_bat_{0}_lvl", nextLevel), _overhead->Timer(), *_overheadContainer, *_timerState,
        _configs.GetUpgradeBuildTime(nextLevel));
    _timerBehaviour->ScheduleNotification("complete_bat_upgrade", ToText(nextLevel + 1));
    _timerBehaviour->ScheduleNotification("complete_bat_upgrade_repeat", ToText(nextLevel + 1));
    co_await _timerBehaviour->WaitForTimerRoutine();
    // If the bat reached the cap during the timer, there is nothing left to complete and this wait
    // is skipped.
    if (CanUpgrade()) co_await _timerBehaviour->WaitForCompleteRoutine();
    // From here on ShouldHaveOverhead and IsInteracted go by the flag again.
    _timerBehaviour.reset();
    _view->StopAnimateWorking();
}

static Routine PresentToolLevelRoutine(int level) {
    const auto& bats = Content::Only<MeleeFarmerAssets>();
    auto& popup = UISystem::Get<UIToolLevelUpPopup>();
    // `level` is the one already reached: for 1 the popup gets icons 0 and 1, and the number 2.
    popup.Setup(bats.GetIcon(level - 1), bats.GetIcon(level), level + 1);
    // The overheads stay hidden while this local lives, which is until the routine ends or is
    // destroyed.
    Undo hiddenOverheads = UISystem::Get<UIOverheadSystem>().SetVisibleAllOverheads(false);
    co_await popup.AnimateUpgrade(UISystem::Get<UIInventoryBat>().GetFlyInPosition());
    Services::Get<SoundService>().PlayUpgradeWeapon();
    Services::Get<ToolService>().LevelUp();
}

void UpgradeOrderBehaviour::LevelUp() {
    _playerService->UpgradeToolLevelAndSaveState();
    // At the cap there is no next bat whose icon and title could be shown.
    if (CanUpgrade()) RefreshIconAndTitle();
    // The host runs the presentation by itself, so the cycle goes on with its rest without waiting
    // for the popup. ToolLevel is read after the raise and gives the new level.
    Services::Get<CoroutineHost>().StartRoutine(PresentToolLevelRoutine(ToolLevel()));
}

void UpgradeOrderBehaviour::RefreshOverhead() {
    int requiredLevel = _playerService->PlayerLevelUnlockService().GetToolRequiredPlayerLevel(ToolLevel() + 2);
    _overhead->SetUpgradeView(OrderCost(Cost(), 1), IsNextToolUnlocked(), requiredLevel);
}

void UpgradeOrderBehaviour::RefreshIconAndTitle() {
    _overhead->SetIconAndTitle(ToolLevel() + 1, Content::Only<MeleeFarmerAssets>().GetIcon(ToolLevel() + 1));
}

} // namespace Vantor
