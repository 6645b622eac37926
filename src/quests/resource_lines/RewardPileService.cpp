/*
 * Offers piles of missing resources at given places and watches them until one is claimed or the
 * player has enough. ActivatePiles works out one offer, shows a pile at each position and starts
 * UpdatePilesRoutine, which checks the piles frame by frame and ends in DisablePiles. Guidance can
 * end earlier while the piles stay. Both ways of ending it share RemoveLayer, which also turns the
 * sub-element buttons back on.
 */
#include "quests/resource_lines/RewardPileService.h"

#include "core/utility/StringConstants.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "online/analytics/IQuestLineAnalytics.h"
#include "quests/hud/SubElementsController.h"

namespace Vantor {

void RewardPileService::ActivatePiles(std::span<const ResourceAmount> requiredResources, std::span<const Vector3> pilePositions,
    QuestKind questKind, NavigationType navigationType, bool hasNavigation) {
    std::vector<ResourceAmount> offer =
        RewardPileCalculator{_config.MinResourcesToReward, _config.RoundToAmount}.GetPileReward(requiredResources);
    // Leaves before DisablePiles, so a call with nothing to offer keeps the piles already shown.
    if (offer.empty() || pilePositions.empty()) return;
    DisablePiles();
    if (hasNavigation) {
        _navigationLayer =
            Services::Get<NavigationLayerSwitcher>().CreateLayer(std::string(StringConstants::RewardPileNavigationLayer), questKind, false);
        Services::Get<SubElementsController>().SetActiveButtons(false);
    }
    // The routines run on after this call, so they get copies instead of the caller's span.
    std::vector<ResourceAmount> required(requiredResources.begin(), requiredResources.end());
    for (Vector3 position : pilePositions) {
        // With 2 piles kept and 3 positions, the first two are reused and only the third is made.
        if (_shownCount == _piles.size()) _piles.push_back(Make<RewardPileItem>(_config));
        RewardPileItem& pile = *_piles[_shownCount++];
        pile.ShowPile(offer, position, Services::Get<IQuestLineAnalytics>().GetCurrentQuestID());
        if (hasNavigation)
            _navigationRoutines.push_back(StartRoutine(pile.ActivateNavigationRoutine(*_navigationLayer, navigationType, required)));
        else
            pile.ActivateResourceFx();
    }
    StartRoutine(UpdatePilesRoutine(std::move(required)));
}

Routine RewardPileService::UpdatePilesRoutine(std::vector<ResourceAmount> requiredResources) {
    while (!RewardPileCalculator::HasAllResources(requiredResources) &&
           std::ranges::all_of(ShownPiles(), [](const auto& pile) { return pile->IsActiveRewardPile(); })) {
        // One pile without guidance ends it for all of them. Later frames may ask again, but the
        // emptied routine list turns those calls away.
        if (std::ranges::any_of(ShownPiles(), [](const auto& pile) { return !pile->HasNavigation(); })) RemoveNavigationAndStay(true);
        co_await NextFrame();
    }
    DisablePiles();
}

void RewardPileService::DisablePiles() {
    if (!HasActiveRewardPiles()) return;
    // Comes first because the removal routine walks the shown piles, whose count drops to 0 below.
    StopRoutines();
    _navigationRoutines.clear();
    for (const auto& pile : ShownPiles()) pile->DisablePile();
    _shownCount = 0;
    RemoveLayer();
}

void RewardPileService::RemoveNavigationAndStay(bool needActivateFx) {
    if (_navigationRoutines.empty()) return;
    for (RoutineHandle routine : std::exchange(_navigationRoutines, {})) routine.Stop();
    StartRoutine(RemoveNavigationRoutine(needActivateFx));
}

Routine RewardPileService::RemoveNavigationRoutine(bool isActivateFx) {
    for (const auto& pile : ShownPiles()) {
        co_await pile->RemoveNavigation();
        if (isActivateFx) pile->ActivateResourceFx();
    }
    RemoveLayer();
}

void RewardPileService::RemoveLayer() {
    if (!_navigationLayer) return;
    Services::Get<SubElementsController>().SetActiveButtons(true);
    // The exchange empties the optional, so a second call returns at the check above.
    Services::Get<NavigationLayerSwitcher>().RemoveLayer(*std::exchange(_navigationLayer, std::nullopt));
}

} // namespace Vantor
