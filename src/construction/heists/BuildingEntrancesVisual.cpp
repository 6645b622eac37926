/*
 * Keeps a set of marks for each building: its entrance areas with their signs, and the countdown
 * overheads at its doors. Show and HideAreas switch a flag per building, and UpdateAreas turns
 * that flag and the player's distance into what is visible. A countdown keeps Show from bringing
 * the areas back. AddBuilding has to come first, as the calls for a single building look up its
 * marks.
 */
#include "construction/heists/BuildingEntrancesVisual.h"

#include "hud/overheads/ActivityWidgets.h"
#include "ui/overheads/OverheadWidgets.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

static UIOverheadSystem& EntranceOverheads() { return UISystem::Get<UIOverheadSystem>(); }

// Areas

void BuildingEntrancesVisual::AddBuilding(Building& building) {
    Marks& marks = _buildings.Add(building);
    for (const auto& area : building.AreaWithOverhead())
        marks.Areas.push_back({area, EntranceOverheads().Add<UIBuildingEntranceOverhead>(area->OverheadTarget())});
}

void BuildingEntrancesVisual::Show() {
    // A building with a countdown keeps its flag as it was. Nothing appears here yet: the next
    // UpdateAreas does that.
    for (auto& [building, marks] : _buildings) marks.AreAreasShown |= marks.Timers.empty();
}

void BuildingEntrancesVisual::HideAreas() {
    for (auto& [building, marks] : _buildings) {
        marks.AreAreasShown = false;
        for (EntranceArea& area : marks.Areas) SetShown(area, false, false);
    }
}

void BuildingEntrancesVisual::UpdateAreas() {
    for (auto& [building, marks] : _buildings) {
        if (!marks.AreAreasShown) continue;
        for (EntranceArea& area : marks.Areas) {
            float distance = Distance(area.Area->GetObject().Position(), _player->Position());
            bool isInRange = distance <= _distanceToShowEnter;
            // With 30 m to show and 10 m to hide, a locked building has zone and sign at 20 m, the
            // zone alone at 10 m or nearer, and neither at 40 m. Unlocking removes the zone but
            // not the sign.
            SetShown(area, isInRange && !marks.IsUnlocked, isInRange && distance > _distanceToHideEnter);
        }
    }
}

void BuildingEntrancesVisual::SetShown(EntranceArea& area, bool isZoneShown, bool isOverheadShown) const {
    isZoneShown ? area.Area->Appear() : area.Area->Disappear();
    // UpdateAreas repeats this call, so the overhead system hears about changes only.
    if (std::exchange(area.IsOverheadShown, isOverheadShown) == isOverheadShown) return;
    if (isOverheadShown)
        EntranceOverheads().ShowWithAutoHide(*area.Overhead, _distanceToShowEnter);
    else
        EntranceOverheads().Hide(*area.Overhead);
}

bool BuildingEntrancesVisual::IsPointInside(const Building& building, Vector3 point) const {
    return std::ranges::any_of(_buildings.Get(building).Areas, [&](const EntranceArea& area) { return area.Area->IsPointInside(point); });
}

void BuildingEntrancesVisual::AddUnlockedBuilding(const Building& building) {
    Marks& marks = _buildings.Get(building);
    marks.IsUnlocked = true;
    // The zones vanish at once, and the flag stops the next UpdateAreas from bringing them back.
    for (const EntranceArea& area : marks.Areas) area.Area->Disappear();
}

// Countdowns

void BuildingEntrancesVisual::AddTimer(const Building& building) {
    constexpr float height = 2; // m
    Marks& marks = _buildings.Get(building);
    // A second call during a countdown must not stack another set of overheads on the doors.
    if (!marks.Timers.empty()) return;
    for (const auto& entrance : building.Entrances()) {
        marks.Timers.push_back(EntranceOverheads().Add<UITimerOverhead>(entrance->LockPoint(), WorldUp * height));
        EntranceOverheads().ShowWithAutoHide(*marks.Timers.back(), _distanceToShowEnter);
    }
}

void BuildingEntrancesVisual::RemoveTimer(const Building& building) {
    Marks& marks = _buildings.Get(building);
    // Without a countdown this leaves before Show, so the area flags of the other buildings stay
    // untouched.
    if (marks.Timers.empty()) return;
    for (const auto& timer : marks.Timers) EntranceOverheads().HideAndRemove(*timer);
    marks.Timers.clear();
    // Show tests for an empty timer list, so it has to follow the clear. It turns on the areas of
    // every building without a countdown, so a caller that wants them hidden must call HideAreas
    // afterwards.
    Show();
}

void BuildingEntrancesVisual::ShowTimers() {
    for (const auto& [building, marks] : _buildings)
        for (const auto& timer : marks.Timers) EntranceOverheads().ShowWithAutoHide(*timer, _distanceToShowEnter);
}

void BuildingEntrancesVisual::HideTimers() {
    for (const auto& [building, marks] : _buildings)
        for (const auto& timer : marks.Timers) EntranceOverheads().Hide(*timer);
}

// All doors of a building share one time and progress. Without a countdown the list is empty and
// nothing happens.
void BuildingEntrancesVisual::UpdateBuildingTimers(const Building& building, float timerTime, float progress) {
    for (const auto& timer : _buildings.Get(building).Timers) timer->SetTimeAndProgress(timerTime, progress);
}

} // namespace Vantor
