/*
 * Counts a product and steers between two goals, its pile and the construction. Run decides anew
 * on each pass which goal applies, stops the other and starts the wanted one; the subclasses
 * supply the amount and the choice. While the navigation is off both goals are empty and the loop
 * only counts.
 */
#include "quests/resource_lines/ProduceResourceSubElementBehaviours.h"

#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/ConstructConfigs.h"
#include "core/persistence/ConstructStates.h"
#include "core/persistence/ResourceService.h"
#include "hud/feedback/ResourceAssets.h"
#include "player/farming/PlayerHauler.h"

#include <utility>

namespace Vantor {

void ProduceResourceSubElementBehaviour::OnNavigationStarted() {
    const auto& producers = GetConstructConfigs().GetAllProduceWorkbenchConfigs();
    if (const auto* producer = FindBy(producers, _resourceAmount.Type, &ProduceWorkbenchConfig::ProduceResourceType))
        _toPile.emplace(producer->Id, _navigationLayer, NavigationType::QuestLine).SetToPile();
    if (_state) _toConstruction.emplace(_state->Id, _navigationLayer, NavigationType::QuestLine);
}

void ProduceResourceSubElementBehaviour::OnNavigationStopping() {
    for (auto* navigation : {&_toPile, &_toConstruction}) {
        if (*navigation) (*navigation)->Stop();
        navigation->reset();
    }
}

Routine ProduceResourceSubElementBehaviour::Run() {
    constexpr int pollFrames = 3;
    const auto& icon = Content::Only<ResourceAssets>().TypeBindings.Get(_resourceAmount.Type).BlackOutlineSprite;
    for (int shown = -1;; co_await Frames(pollFrames)) {
        auto *wanted = &_toPile, *other = &_toConstruction;
        if (LeadsToConstruction()) std::swap(wanted, other);
        if (*other) (*other)->Stop();
        // Repeated on each pass because Start also retries a goal whose workbench was not there
        // before.
        if (*wanted) (*wanted)->Start();
        int amount = GetShownAmount();
        // The start value of -1 makes the first pass draw the row; later ones draw only on a
        // change.
        if (std::exchange(shown, amount) != amount) _subElement->SetModel(ProgressRow(icon, amount, _resourceAmount.Amount));
    }
}

int ProduceCollectableResourceSubElementBehaviour::GetShownAmount() const {
    return Services::Get<ResourceService>().Get(_resourceAmount.Type);
}

int ProduceHaulResourceSubElementBehaviour::GetShownAmount() const { return _state ? GetEnteredAmount(*_state, _resourceAmount.Type) : 0; }

bool ProduceHaulResourceSubElementBehaviour::LeadsToConstruction() const {
    const PlayerHauler& hauler = Services::Get<PlayerHauler>();
    bool canTakeMore = hauler.CanTake(_resourceAmount.Type) || hauler.CurrentType() != _resourceAmount.Type;
    // With 10 required and 4 entered, carrying 3 with room for more leads to the pile (7 < 10),
    // carrying 6 leads to the construction, and so does a full load of 5. Without a state it is
    // the pile.
    return _state && !(canTakeMore && GetShownAmount() + hauler.PileAmount() < _resourceAmount.Amount);
}

} // namespace Vantor
