/*
 * Carries a reward from the request to the player. Both public throwing routines end in
 * ApplyRoutine, which credits first and then hands a weapon to CollectWeaponCore and anything else
 * to ThrowAndCollectRoutine. That one throws the amount in steps, lets the items slide and then
 * starts their flights. The resource methods skip the items and go straight to the wallet. The
 * feedback over the player's head is fetched in OnPlayerCreated, which has to come before the
 * methods that show or hide it.
 */
#include "economy/rewards/RewardApplyService.h"

#include "core/persistence/ResourceService.h"
#include "economy/collectables/CollectablesService.h"
#include "economy/rewards/CollectWeaponCore.h"
#include "hud/feedback/UIResourceFeedback.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"

#include <algorithm>

namespace Vantor {

// Serves twice: as the divisor that sets the size of a step, and as the cap on the items within
// one step.
static int CalculateCollectableBatchCount(int amount) { return std::min(amount, 10); }

void RewardApplyService::OnPlayerCreated(Player& player) {
    _playerResourceFeedback = UISystem::Get<UIResourceFeedback>();
    _player = player.GetObject();
}

void RewardApplyService::OnLateUpdate() {
    constexpr float OverHead = 2.2f; // m
    // Before a player is created there is neither a player to follow nor a feedback to move.
    if (_player) _playerResourceFeedback->SetPosition(_player->Position() + WorldUp * OverHead);
}

Routine RewardApplyService::ApplyCollectableRewardRoutine(CollectableRewardApplyRequest applyRequest) {
    if (applyRequest.Reward.IsWeapon()) applyRequest = {applyRequest.Reward, applyRequest.StartPoint}; // always straight up
    // StartRoutine, instead of awaiting ApplyRoutine directly, is what keeps the reward going
    // without its caller.
    co_await StartRoutine(ApplyRoutine(std::move(applyRequest)));
}

Routine RewardApplyService::ApplyDirectionalCollectableRewardRoutine(
    Reward reward, Vector3 startPoint, Vector3 direction, RewardCredit credit) {
    co_await StartRoutine(ApplyRoutine({.Reward = std::move(reward),
        .StartPoint = startPoint,
        .Direction = direction,
        .SpreadSpeed = 8,
        .SpreadAngle = 70,
        .ManualFlightCollectDelay = 0,
        .Credit = credit}));
}

Routine RewardApplyService::ApplyRoutine(CollectableRewardApplyRequest request) {
    // The result replaces the request's mode, so the weapon and the item path both work with the
    // outcome of this early credit.
    if (request.Credit == RewardCredit::OnArrival) request.Credit = CollectablesService::TryCredit(request.Reward);
    if (!request.Reward.IsWeapon()) co_return co_await ThrowAndCollectRoutine(std::move(request));
    auto weapon = Make<CollectWeaponCore>();
    weapon->Init(request.Reward.Weapon, request.StartPoint, request.Direction, request.SpreadSpeed, request.SpreadAngle, request.Credit);
    co_await weapon->AutoRun(false);
}

std::vector<int> RewardApplyService::SplitIntoSteps(int amount) {
    if (amount <= 0) return {};
    // For 25 the divisor is 10 and the share 2, which makes 12 steps; the last one takes the
    // remainder of 1 and throws 3. The steps always add up to the amount.
    int share = amount / CalculateCollectableBatchCount(amount);
    std::vector<int> steps(amount / share, share);
    steps.back() += amount % share;
    return steps;
}

Routine RewardApplyService::ThrowAndCollectRoutine(CollectableRewardApplyRequest request) {
    constexpr float BetweenSteps = 0.04f, WithoutFriction = 0.15f; // seconds
    std::vector<CollectableRewardItem> items;
    for (int share : SplitIntoSteps(request.Reward.Amount)) {
        auto thrown = _collectablesService->CreateManualFlightReward({.Reward = request.Reward.WithAmount(share),
            .Position = request.StartPoint,
            .BatchCount = CalculateCollectableBatchCount(share),
            .ItemSpreadSpeed = request.SpreadSpeed,
            .MoveDirection = request.Direction,
            .SpreadAngle = request.SpreadAngle,
            .Credit = request.Credit});
        std::ranges::move(thrown, std::back_inserter(items));
        if (request.Reward.Amount > 1) co_await Seconds(BetweenSteps);
    }

    // Items may vanish during the waits, so each is tested again before both friction changes.
    for (const auto& item : items)
        if (item.Item) item.Item->ReduceFriction();
    co_await Seconds(WithoutFriction);
    for (const auto& item : items)
        if (item.Item) item.Item->RestoreFriction();

    // The flights overlap, each starting a short delay after the one before. Awaiting them inside
    // the first loop would fly the next item only after the previous one had arrived.
    std::vector<RoutineHandle> flights;
    for (const auto& item : items) {
        flights.push_back(StartRoutine(_collectablesService->ManualFlightCollectRoutine(item, request.ManualFlightCollectDelay, false)));
        co_await Seconds(request.BetweenManualFlightsDelay);
    }
    for (RoutineHandle flight : flights) co_await flight;
}

void RewardApplyService::AddResourceRewards(std::span<const Reward> rewards) {
    for (const Reward& reward : rewards)
        if (reward.IsResource()) _resourceService->Add(reward.ResourceType, reward.Amount);
}

Routine RewardApplyService::ApplyResourceRewardsRoutine(std::vector<Reward> rewards, Routine animationRoutine) {
    // Holds its own references and tests them, because it runs a second time after the animation,
    // when either object may be gone.
    auto setEchoed = [feedback = _playerResourceFeedback, wallet = Ref(*_resourceService)](bool isEchoed) {
        if (feedback) feedback->SetTracking(isEchoed);
        if (wallet) wallet->ShouldRefreshCountersAutomatically = isEchoed;
    };
    setEchoed(false);
    // Set up before the credit and the animation, so that leaving the routine early also turns the
    // echo on again.
    Undo echoAgain([setEchoed] { setEchoed(true); });
    AddResourceRewards(rewards);
    co_await std::move(animationRoutine);
}

void RewardApplyService::SetAllowHidePlayerFeedback(bool isAllowed) { _playerResourceFeedback->SetAllowHide(isAllowed); }

void RewardApplyService::SetTemporaryShowPlayerFeedback(bool isShow) {
    isShow ? _playerResourceFeedback->SetTemporaryShow() : _playerResourceFeedback->SetTemporaryHide();
}

} // namespace Vantor
