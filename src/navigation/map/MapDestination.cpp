/*
 * Holds at most one tapped place, with its mark and its own layer as the chosen one. A second tap,
 * a click on a quest row and arrival all end in Drop.
 */
#include "navigation/map/MapDestination.h"

#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "player/hub/Player.h"
#include "quests/hud/QuestListViewPresenter.h"

namespace Vantor {

MapDestination::MapDestination() {
    auto& rows = Services::Get<QuestListViewPresenter>();
    for (Event<>* tap : {&rows.LineQuestClicked, &rows.DailyQuestClicked}) tap->Subscribe(*this, &MapDestination::Drop);
    StartRoutine(WatchArrival());
}

void MapDestination::Toggle(Vector3 place) {
    // Must be compared before Drop, which clears the place.
    bool isCancelled = _place == place;
    Drop();
    if (isCancelled) return;
    auto& layers = Services::Get<NavigationLayerSwitcher>();
    if (_layer.Name.empty()) _layer = layers.CreateFreeLayer("Map_place"); // layers need the player, who comes after the map
    _place = place;
    _mark = GuidanceMark(_layer, "Place", place);
    _mark.StartGuiding(NavigationType::LocalQuest);
    layers.SetChosenLayer(&_layer);
}

void MapDestination::Drop() {
    // Without a place the chosen layer is left alone, since something else may have chosen it.
    if (!_place) return;
    _place.reset();
    _mark.Remove();
    Services::Get<NavigationLayerSwitcher>().SetChosenLayer(nullptr);
}

Routine MapDestination::WatchArrival() {
    constexpr float lookEvery = 0.25f, arrived = 4; // s; m
    // Height is ignored, so standing above or below the place counts as arrival.
    for (;; co_await Seconds(lookEvery))
        if (_place && Flat(Services::Get<Player>().Position() - *_place).Length() < arrived) Drop();
}

} // namespace Vantor
