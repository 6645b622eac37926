/*
 * Lets the player finish a construct by carrying parts to its site. Init ties the saved
 * construction state to the site view and the overhead card, and must run first because the
 * routines use the references it sets. Each delivery goes from the player's hauler into the saved
 * counts, and from there to the site's animations and the card's rows. BuildingRoutine ends once
 * those counts cover the needed resources.
 */
#include "construction/constructs/HaulBuildingBehaviour.h"

#include "construction/constructs/WorkbenchView.h"
#include "player/farming/PlayerHauler.h"

namespace Vantor {

static PlayerHauler& PartsHauler() { return Services::Get<PlayerHauler>(); }

void HaulBuildingBehaviour::Init(Object& player, WorkbenchView& view) {
    Attach(player, view);
    _site = view.HaulingConstructionView();
    _state = &FindOrAddConstructionState(_id);
    _overhead = AddOverhead<UIConstructionOverhead>(_site->OverheadPivot());
    _overhead->SetTitle(_title);
    _overhead->SetRegularState();
    _site->InitAllItems(*_state);
}

Routine HaulBuildingBehaviour::BuildingRoutine() {
    // If the saved counts are already complete, the finishing delays, effects and StartTimer are
    // skipped.
    if (!IsEverythingEntered(*_state, _resourcesNeeded)) co_await ResourceRoutine();
    RemoveOverhead();
}

Routine HaulBuildingBehaviour::ResourceRoutine() {
    ShowRows();
    for (; !IsEverythingEntered(*_state, _resourcesNeeded); co_await NextFrame()) {
        bool isWanted = _site->AreaChecker().Contains(_player->Position()) && PartsHauler().PileAmount() == 0;
        // Rows are rebuilt only on the change from unwanted to wanted; later changes come from
        // TakeItem.
        if (!std::exchange(_shouldHaveOverhead, isWanted) && isWanted) ShowRows();
        if (!CanTake()) continue;
        co_await TakeItem();
        _site->GlowCar();
        co_await Seconds(0.7f);
    }

    co_await Seconds(_site->PreFinishConstructionDelay());
    _site->FinishCar();
    co_await Seconds(_site->PostFinishConstructionDelay());
    StartTimer(*_state->TimerState);
    _shouldHaveOverhead = false;
    co_await Seconds(0.3f);
}

// A part is accepted even if enough of its type have been delivered.
bool HaulBuildingBehaviour::CanTake() const {
    constexpr float reach = 4; // m
    const PlayerHauler& hauler = PartsHauler();
    return hauler.IsHauling() && _site->AreaChecker().CalculateDistance(_player->Position()) < reach &&
           Contains(_resourcesNeeded, hauler.CurrentType(), &ResourceAmount::Type);
}

// The part counts from the moment it leaves the hands; otherwise its producer would offer it again while it shrinks.
Routine HaulBuildingBehaviour::TakeItem() {
    ResourceType type = PartsHauler().CurrentType();
    // Read before the count is raised, because it is also the zero-based animation index: with 2
    // parts delivered, the new one plays index 2 and the count becomes 3.
    int index = GetEnteredAmount(*_state, type);
    Ref item = PartsHauler().GiveHaulingItem();
    AddEnteredAmount(*_state, type, 1);
    ScaleTo(*item, 0.3f, 0.3f);
    item->Destroy(0.2f);
    co_await Seconds(0.2f);
    _site->ApplyNextAnimation(type, index);
    ShowRows();
    co_await Seconds(0.2f);
    // While the pile still holds parts, the longer pause is skipped so that the next one can
    // follow.
    if (PartsHauler().PileAmount() > 0) co_return;

    co_await Seconds(0.4f);
    _shouldHaveOverhead = true;
    co_await Seconds(0.4f + 0.7f);
}

void HaulBuildingBehaviour::ShowRows() {
    _overhead->SetWaitingForResources(CreateFillModels(_resourcesNeeded, *_state, false), !IsOverheadShown());
}

} // namespace Vantor
