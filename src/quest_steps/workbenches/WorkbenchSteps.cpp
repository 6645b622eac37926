/*
 * Runs the steps that build a workbench, haul parts to it, order a product and upgrade the bat.
 * They look at the saved progress first, so that a goal already met is not asked for again.
 * Otherwise the utility starts, lines and guidance appear, and the routine polls the saved state
 * until the player has paid, delivered or ordered. Lines are cleared before any wait for a timer.
 * Reward piles hang on an Undo in the routine, so they go with it at the latest.
 */
#include "quest_steps/workbenches/WorkbenchSteps.h"

#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/ConstructConfigs.h"
#include "construction/constructs/ConstructService.h"
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "hud/feedback/ResourceAssets.h"
#include "quest_steps/Kinds.h"
#include "quests/hud/QuestViewModel.h"
#include "quests/resource_lines/RewardPileService.h"
#include "quests/steps/SegmentFactory.h"

#include <algorithm>

namespace Vantor {

static bool IsTimerStarted(const std::optional<TimerState>& timer) { return timer && timer->Started; }

static void LetRewardPilesStay() { Services::Get<RewardPileService>().RemoveNavigationAndStay(true); }

// The piles stay until the result is dropped.
template <class C> static Undo OfferRewardPiles(const C& config, std::span<const ResourceAmount> amounts) {
    // The Undo may outlive the service, so it keeps a Ref and checks it. One is returned even if
    // the config has no piles, which spares the callers a case.
    Ref<RewardPileService> piles = Services::Get<RewardPileService>();
    if (config.HasRewardPile) piles->ActivatePiles(amounts, config.PilePositions, QuestKind::Line, NavigationType::QuestLine, false);
    return Undo([piles] {
        if (piles) piles->DisablePiles();
    });
}

// Whether the bat has reached that saved level, or is being upgraded to it.
static bool IsToolPaid(int level) {
    GameState& saved = SavedGame();
    // For level 3, a saved level of 3 or more is paid and 1 or less is not. At 2 a running timer
    // on one of the upgrade workbenches decides, because the next upgrade from there leads to 3.
    if (saved.PlayerState.ToolLevel != level - 1) return saved.PlayerState.ToolLevel >= level;
    return std::ranges::any_of(GetConstructConfigs().UpgradeWorkbenchConfigs, [&](const UpgradeWorkbenchConfig& bench) {
        const WorkbenchState* state = saved.ConstructStates.FindWorkbenchState(bench.Id);
        return state && IsTimerStarted(state->TimerState);
    });
}

// Building

Routine BuildWorkbench::Run() {
    // The blockers below are applied even if the building was finished earlier, so running the
    // step again sets them again.
    if (!SavedConstructs().IsWorkbenchConstructed(_config.WorkbenchId)) co_await BuildRoutine();
    auto& constructs = Services::Get<ConstructService>();
    if (_config.HasSkillBlocker)
        constructs.EnableSkillBlock(_config.WorkbenchId, _config.PlayerSkillType, _config.TalentKey, _config.TalentTitle);
    if (_config.HasCharacterBlocker) constructs.SetCharacterLocked(_config.WorkbenchId, true);
}

Routine BuildWorkbench::BuildRoutine() {
    constexpr float overheadPause = 5; // seconds
    ConstructStates& saved = SavedConstructs();
    std::span<const ResourceAmount> cost = GetConstructConfigs().GetWorkbenchBuildCost(_config.WorkbenchId);
    co_await _utility.Start();
    while (!saved.FindConstructionState(_config.WorkbenchId)) co_await NextFrame();
    // The wait above guarantees that the pointer is not null; Start alone only waits for the
    // workbench in the world.
    const ConstructionState& state = *saved.FindConstructionState(_config.WorkbenchId);
    _utility.StartCameraFlight();

    // A running timer already counts as paid. A step resumed during construction therefore shows
    // no lines or piles and goes straight to the timer.
    auto isPaid = [&] { return IsTimerStarted(state.TimerState) || saved.IsWorkbenchConstructed(_config.WorkbenchId); };
    // Declared outside the branch so that the piles last until the routine ends; it stays empty if
    // nothing is left to pay.
    Undo piles;
    if (!isPaid()) {
        _utility.PrepareBehaviours(cost, true);
        piles = OfferRewardPiles(_config, cost);
    }
    for (; !isPaid(); co_await NextFrame()) {
        // An index in the cost is also the index of its line. With 20 of 20 entered for one
        // resource, its line goes while the others stay.
        for (size_t i = 0; i < cost.size(); ++i)
            if (GetEnteredAmount(state, cost[i].Type) >= cost[i].Amount) _utility.HideBehaviour(i);
        _utility.UpdateNavigation();
    }
    _utility.ClearBehaviours();

    _utility.KeepQuestLineTracked();
    co_await _utility.NavigateConstructionTime();
    _utility.KeepQuestLineTracked();
    _utility.SetBlockShowOverheadsTemporary(overheadPause);
}

void BuildWorkbench::DebugSkip() {
    ConstructStates& saved = SavedConstructs();
    // Writes the finished workbench straight into the saved state, without payment or timer. The
    // check prevents a second entry with the same id.
    if (!saved.IsWorkbenchConstructed(_config.WorkbenchId)) saved.WorkbenchStates.Add({_config.WorkbenchId, 0, TimerState()});
}

// Hauling

Routine BringResourceToWorkbench::Run() {
    ConstructStates& saved = SavedConstructs();
    const ConstructionState* state = saved.FindConstructionState(_config.WorkbenchId);
    std::span<const ResourceAmount> cost = GetConstructConfigs().GetWorkbenchBuildCost(_config.WorkbenchId);
    const ResourceAmount* required = FindBy(cost, _config.BringResourceType, &ResourceAmount::Type);
    // Dereferences both pointers, so it may only be called after they have been checked. The order
    // of the conditions in the early exit below sees to that.
    auto isDone = [&] {
        return saved.IsWorkbenchConstructed(_config.WorkbenchId) || GetEnteredAmount(*state, required->Type) >= required->Amount;
    };
    if (!state || !required || isDone()) co_return;

    co_await _utility.Start();
    WorkbenchSegmentUtility::Connect(_config.WorkbenchId, _config.ProducingWorkbenchId, required->Amount);
    Services::Get<ConstructService>().SetInteractable(_config.ProducingWorkbenchId, true);
    // A span of one element: only the hauled resource gets a line, even if the construction costs
    // other things too.
    _utility.PrepareBehaviours({required, 1}, true);
    _utility.StartCameraFlight();
    co_await Until(isDone);
    _utility.ClearBehaviours();
    co_await Seconds(_config.EndDelay);
}

// Producing

int ProduceResourceInWorkbench::MissingAmount() const {
    // Negative when the wallet holds more than enough: 5 wanted and 7 held gives -2. Callers
    // therefore compare with <= 0.
    return _config.ResourceAmount - Services::Get<ResourceService>().Get(_config.ResourceType);
}

void ProduceResourceInWorkbench::ShowProgress(int amount) const {
    const auto& icon = Content::Only<ResourceAssets>().TypeBindings.Get(_config.ResourceType).WhiteOutlineSprite;
    _context.Model->HeaderElementModel = ProgressRow(icon, amount, _config.ResourceAmount);
}

Routine ProduceResourceInWorkbench::Run() {
    if (MissingAmount() <= 0) co_return;
    // After a restart late in the quest the product may be used up already, and there may be nothing left to make it from.
    if (_config.ForToolLevel > 0 && IsToolPaid(_config.ForToolLevel - 1)) co_return;
    // The site may also be built already, or become so by parts that were found. Once it has them all, an order would bring nothing.
    auto isSiteBuilt = [this] {
        return !_config.ConverterMode && SavedConstructs().IsWorkbenchConstructed(_config.ConstructingWorkbenchId);
    };
    // Measures against the amount of this step, not against the construction's own cost.
    auto isSiteSupplied = [this] {
        const ConstructionState* site = SavedConstructs().FindConstructionState(_config.ConstructingWorkbenchId);
        return site && GetEnteredAmount(*site, _config.ResourceType) >= _config.ResourceAmount;
    };
    if (isSiteBuilt()) co_return;
    _status = QuestStatus::Standby;
    co_await _utility.Start();
    if (!_config.ConverterMode)
        WorkbenchSegmentUtility::Connect(_config.ConstructingWorkbenchId, _config.WorkbenchId, _config.ResourceAmount);
    std::vector<ResourceAmount> ingredients;
    if (const auto* producer = GetConstructConfigs().TryGetProduceWorkbenchConfig(_config.WorkbenchId))
        ingredients = producer->ProduceResourcesNeeded;
    // The recipe is for one product: at 2 of an ingredient each, 3 products need 6. The vector is
    // a copy, so the config keeps its amounts.
    for (ResourceAmount& ingredient : ingredients) ingredient.Amount *= _config.ResourceAmount;
    _utility.PrepareBehaviours(ingredients, false);
    _utility.StartCameraFlight();
    Undo piles = OfferRewardPiles(_config, ingredients);

    const WorkbenchState* state = nullptr;
    // Keeps guiding until the producer has a saved state, which the next loop reads without a null
    // check.
    for (; !(state = SavedConstructs().FindWorkbenchState(_config.WorkbenchId)); co_await NextFrame()) _utility.UpdateNavigation();
    for (;; co_await NextFrame()) {
        int missing = MissingAmount();
        // With 5 wanted and 2 held, 3 are missing: a started order of 3 ends the loop, one of 2
        // does not.
        if (missing <= 0 || isSiteBuilt() || (IsTimerStarted(state->TimerState) && state->ProducingAmount >= missing)) break;
        // Set anew each frame, because the missing amount changes with the wallet.
        Services::Get<ConstructService>().SetProduceAmount(_config.WorkbenchId, isSiteSupplied() ? 0 : missing);
        _utility.UpdateNavigation();
    }

    _utility.KeepQuestLineTracked();
    _utility.ClearBehaviours();
    LetRewardPilesStay();
    if (_config.ConverterMode) co_await WaitUntilCrafted();
    _utility.StopNavigation();
}

Routine ProduceResourceInWorkbench::WaitUntilCrafted() {
    constexpr int pollFrames = 3;
    // Run has waited for this state before, so the pointer is not null.
    const WorkbenchState& state = *SavedConstructs().FindWorkbenchState(_config.WorkbenchId);
    // Starting at -1 gets the loop going and makes even a progress of 0 show once.
    int goal = _config.ResourceAmount, shown = -1;
    while (shown < goal) {
        TimeData time = Services::Get<ConstructService>().GetProducingTime(_config.WorkbenchId);
        // Counts as if the order fills the amount up to the goal. With a goal of 10 and an order
        // of 4 that is half done, this is 10 + 2 - 4 = 8. An order of 5 for a goal of 3 would
        // start at -2, so it is held at 0.
        int progress = std::max(goal + int(time.Percentage * float(state.ProducingAmount)) - state.ProducingAmount, 0);
        // The cast rounds down, so the end is taken from the timer. A timer that no longer runs
        // counts as finished too, or the loop would never end.
        if (time.IsCompleted() || !IsTimerStarted(state.TimerState)) progress = goal;
        if (std::exchange(shown, progress) != progress) ShowProgress(progress);
        _utility.UpdateNavigation();
        co_await Frames(pollFrames);
    }
    _utility.KeepQuestLineTracked();
}

// The bat

Routine UpgradeTool::Run() {
    constexpr float celebration = 2.7f; // seconds
    if (SavedGame().PlayerState.ToolLevel >= TargetLevel()) co_return;
    _status = QuestStatus::Standby;
    std::span<const ResourceAmount> cost = GetConstructConfigs().GetUpgradeResourcesNeeded(TargetLevel());
    co_await _utility.Start();
    _utility.PrepareBehaviours(cost, false);
    _utility.StartCameraFlight();
    Undo piles = OfferRewardPiles(_config, cost);

    // Ends as soon as the upgrade is paid and its timer runs; the wait for the result comes after
    // the lines are gone.
    for (; !IsToolPaid(TargetLevel()); co_await NextFrame()) _utility.UpdateNavigation();

    _utility.ClearBehaviours();
    _utility.KeepQuestLineTracked();
    LetRewardPilesStay();
    co_await _utility.NavigateProductionTime();
    // Dropped by hand, so that the piles are gone before the closing pause and not after it.
    piles.Now();
    co_await Seconds(celebration);
}

void UpgradeTool::DebugSkip() {
    GameState& saved = SavedGame();
    // The maximum keeps a bat that is already better from being set back.
    saved.PlayerState.ToolLevel = std::max(saved.PlayerState.ToolLevel, TargetLevel());
    saved.ToolState.IsNotEmpty = true;
}

void AddWorkbenchSteps() { AddSegments<BuildWorkbench, BringResourceToWorkbench, ProduceResourceInWorkbench, UpgradeTool>(); }

} // namespace Vantor
