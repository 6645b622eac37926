/*
 * Switches a pair of objects on the clock's events, after setting them once from its current
 * state.
 */
#include "world/day_night/DayNightItem.h"

#include "world/day_night/DayNightCycle.h"

namespace Vantor {

void DayNightItem::Init(DayNightCycle& cycle) {
    cycle.DayStarted.Subscribe(*this, [this] { Show(true); });
    cycle.NightStarted.Subscribe(*this, [this] { Show(false); });
    Show(cycle.IsDaytimeNow());
}

void DayNightItem::DisableNight() {
    _hasNight = false;
    Show(true);
}

void DayNightItem::Show(bool isDay) {
    // The subscriptions made in Init outlive DisableNight, so a later NightStarted still arrives
    // and is overruled here.
    if (!_hasNight) isDay = true;
    if (_enableAtDay) _enableAtDay->SetActive(isDay);
    if (_enableAtNight) _enableAtNight->SetActive(!isDay);
}

} // namespace Vantor
