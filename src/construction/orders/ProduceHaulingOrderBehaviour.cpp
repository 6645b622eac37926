/*
 * Runs a producer whose parts the player fetches by hand. RunOneCycle waits for an order, shows
 * its progress and ends once the connected construction has received enough, while HaulRoutine,
 * running beside it, hands over parts and drops them if the player strays too far. Both derive the
 * pile from what is produced, carried and delivered instead of storing a count. Without a
 * construction from ConnectConstruction the pile counts as empty and a started order does not end.
 */
#include "construction/orders/ProduceHaulingOrderBehaviour.h"

#include "construction/constructs/WorkbenchView.h"
#include "core/persistence/ResourceService.h"
#include "core/services/CoroutineHost.h"
#include "economy/talents/TalentsService.h"
#include "online/ads/IRewardedVideoService.h"
#include "online/ads/RewardedVideo.h"
#include "player/farming/PlayerHauler.h"

namespace Vantor {

static PlayerHauler& ProductHauler() { return Services::Get<PlayerHauler>(); }

void ProduceHaulingOrderBehaviour::Init(Object& player, WorkbenchView& view, WorkbenchState& state) {
    Attach(player, view);
    _state = &state;
    _overhead = _produceOverhead = AddOverhead<UIProduceWorkbenchOverhead>(view.OverheadPivot());
    _produceOverhead->SetTitle(_config.Title);
    _produceOverhead->SetIcon(_icon);
    _produceOverhead->RequiredSkill().GoToSkillClicked.Subscribe(*this, &ProduceHaulingOrderBehaviour::GoToSkill);
    _produceOverhead->MoreResourcesClicked.Subscribe(*this, [this] {
        if (!IsWorking()) Services::Get<CoroutineHost>().StartRoutine(MoreResourcesRoutine());
    });
    RefreshBlockedState();
    Services::Get<CoroutineHost>().StartRoutine(HaulRoutine());
}

void ProduceHaulingOrderBehaviour::ConnectConstruction(
    const ConstructionState& construction, int requiredToEnterAmount, Vector3 constructionCenter) {
    // Kept as a pointer, so the construction state has to outlive its use here.
    _connectedConstructionState = &construction;
    _requiredToEnterAmount = requiredToEnterAmount;
    _constructionCenter = constructionCenter;
}

Routine ProduceHaulingOrderBehaviour::RunOneCycle() {
    co_await WaitForOrderRoutine();
    _view->StartAnimateWorking();
    _overhead->Timer().SetProgressState(!_overhead->IsVisible());
    // The null test comes first because GetDeliveredAmount dereferences the pointer. A finished
    // timer does not end the loop, since parts still have to be carried over.
    for (bool isFinished = false; !_connectedConstructionState || GetDeliveredAmount() < _requiredToEnterAmount; co_await NextFrame()) {
        _view->TrySetPileAmount(GetPileAmount());
        if (isFinished) continue;
        TimeData order = GetTimeData();
        isFinished = order.IsCompleted();
        if (isFinished) {
            _view->StopAnimateWorking();
            _shouldHaveOverhead = false;
        }
        if (_shouldHaveOverhead) _overhead->Timer().SetWaitingTimer(GetItemTimeData(order));
    }
    _view->StopAnimateWorking(); // barrels from elsewhere may have completed the construction early
    _view->TrySetPileAmount(0);
    _state->TimerState->Started = false;
}

int ProduceHaulingOrderBehaviour::GetDeliveredAmount() const {
    return GetEnteredAmount(*_connectedConstructionState, _config.ProduceResourceType);
}

int ProduceHaulingOrderBehaviour::GetCarriedAmount() const {
    return ProductHauler().CurrentType() == _config.ProduceResourceType ? ProductHauler().PileAmount() : 0;
}

// Nothing is saved about single parts, so one that is dropped or lost in a restart is back on the pile.
int ProduceHaulingOrderBehaviour::GetPileAmount() const {
    // With 10 made, 1 carried and 4 delivered, 5 are left. While no order runs the produced count
    // is 0 and the result can be negative, so HaulRoutine has to test for more than 0.
    return _connectedConstructionState ? GetProducedAmount() - GetCarriedAmount() - GetDeliveredAmount() : 0;
}

Routine ProduceHaulingOrderBehaviour::HaulRoutine() {
    constexpr float suckDistance = 4; // m
    constexpr float suckItemsIntervalSeconds = 1;
    // Only a part from this pile is dropped: a barrel that was found far away would be lost.
    for (bool isCarryingPart = false;; co_await NextFrame()) {
        Vector3 pile = _view->PilePosition();
        if (Distance(_player->Position(), pile) < suckDistance && ProductHauler().CanTake(_config.ProduceResourceType) &&
            GetPileAmount() > 0) {
            // Brings the visible pile up to date before an item is popped from it.
            _view->TrySetPileAmount(GetPileAmount());
            ProductHauler().TakeHaulingItem(_config.ProduceResourceType, *_view->PopPileItem());
            isCarryingPart = true;
            co_await Seconds(suckItemsIntervalSeconds);
        }
        // Once nothing is carried the flag falls, and a new pickup here has to set it again before
        // anything can be dropped below.
        isCarryingPart = isCarryingPart && GetCarriedAmount() > 0;
        // With the pile at 0 and the site at 30 metres the midpoint is 15, so along that line a
        // part is dropped beyond 37 or below -7.
        if (isCarryingPart && Distance(_player->Position(), (pile + _constructionCenter) / 2) > DropDistance)
            ProductHauler().DropHaulingItems();
    }
}

Routine ProduceHaulingOrderBehaviour::MoreResourcesRoutine() {
    constexpr int amount = 5;
    OrderCost cost(_config.ProduceResourcesNeeded, GetShownAmount());
    // The pointer leads into cost, which lives in the coroutine's frame and so lasts through the
    // video. With nothing missing no video starts, and the gift is 5 however large the gap.
    const ResourceElementModel* missing = FindBy(cost.Models, false, &ResourceElementModel::Available);
    if (missing && co_await WatchRewardedVideo(std::string(RewardedVideoPlacements::ConstructMoreResources), _config.Id))
        _resourceService->Add(missing->Resource.Type, amount);
}

// The skill block

void ProduceHaulingOrderBehaviour::EnableSkillBlock(PlayerSkillType skillType, std::string_view key, std::string_view title) {
    _skillBlockSkillType = skillType;
    _skillBlockKey = key;
    _skillBlockTitle = title;
    // Before Init there is no overhead to refresh, but the flag stays set and Init's
    // RefreshBlockedState then shows the block.
    _blocked = true;
    RefreshOverhead();
}

void ProduceHaulingOrderBehaviour::DisableSkillBlock() {
    _blocked = false;
    RefreshOverhead();
}

void ProduceHaulingOrderBehaviour::ShowBlocked() {
    _produceOverhead->RequiredSkill().SetTitle(_skillBlockTitle);
    _produceOverhead->RequiredSkill().SetIcon(Content::Only<TalentsAssets>().Items.ValueOr(_skillBlockKey));
    _produceOverhead->SetRequiredSkillState();
}

void ProduceHaulingOrderBehaviour::GoToSkill() {
    auto& talents = Services::Get<TalentsService>();
    talents.StartRoutine(talents.PreviewTalent(_skillBlockSkillType));
    talents.OpenTalentScreen();
}

} // namespace Vantor
