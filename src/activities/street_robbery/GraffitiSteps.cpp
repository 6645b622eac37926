/*
 * Runs graffiti quests on top of StreetRobberyService. SprayGraffiti picks one random wall, while
 * OneTimeSprayGraffiti opens its whole list and finishes when each wall on it has been sprayed.
 * Both learn that a wall is done from the ItemRobbed event, so they subscribe before their first
 * wait and unsubscribe at the end. The service remembers requests by wall id, which lets these
 * routines start before the wall itself is loaded.
 */
#include "activities/street_robbery/GraffitiSteps.h"

#include "activities/street_robbery/StreetRobberyService.h"
#include "core/utility/ArrayExtensions.h"
#include "units/character/Player.h"

#include <algorithm>

namespace Vantor {

static constexpr float DecalStayTime = 30; // seconds

static StreetRobberyService& Robberies() { return Services::Get<StreetRobberyService>(); }

// Only at this wall: a player who robs a cash box meanwhile is not working on the graffiti.
static bool IsSprayed(const std::string& wall) {
    // The item is null while the wall is not loaded or its point is switched off, and this then
    // counts as not spraying.
    const RobberyItem* item = Robberies().FindItem(wall);
    return item && Robberies().IsHackingRunning() && item->IsInside(Services::Get<Player>().Position());
}

Routine SprayGraffiti::Run() {
    _status = QuestStatus::Standby;
    const std::string& target = GetRandom(_config.TargetIds);
    // Activation comes first because it creates the item of a loaded wall, which the marker and
    // progress calls below then find.
    Robberies().SetRobberyPointActive(target, true);
    // Both calls enter the id in the same set of started targets, which StopQuest checks later;
    // they differ in the ground marker they show.
    _context.Kind == QuestKind::Local ? Robberies().StartNormal(target) : Robberies().StartQuest(target);
    Robberies().SetRobberyItemProgress(target, 0);
    GuidanceMark mark(_context.Layer, "SprayGraffiti_target", Robberies().GetSpawnPosition(target));
    mark.StartGuiding(_context.Type);

    bool isSprayed = false;
    Robberies().ItemRobbed.Subscribe(*this, [&](const ItemRobEventArgs& robbery) {
        const std::string& id = robbery.SpawnPoint->Id();
        // A daily quest stays subscribed for a long time, and must not disable the cash boxes that are robbed meanwhile.
        if (id.empty() || (id != target && !robbery.SpawnPoint->Config().Spraying)) return;
        Robberies().DisableAfterDelay(id, DecalStayTime);
        Robberies().StopQuest(id);
        isSprayed |= id == target;
    });
    // Declared after the locals that the handler captures by reference, so it is destroyed before
    // them and the handler is gone by then. After a sprayed wall the two service calls repeat
    // those of the handler harmlessly: a pending delay is kept, and a stopped id is not stopped
    // twice.
    Undo end([&] {
        Robberies().ItemRobbed.Unsubscribe(*this);
        Robberies().DisableAfterDelay(target, DecalStayTime);
        Robberies().StopQuest(target);
        mark.Remove();
    });
    while (!isSprayed) {
        _status = IsSprayed(target) ? QuestStatus::Running : QuestStatus::Standby;
        co_await NextFrame();
    }
}

bool OneTimeSprayGraffiti::IsCompleted() const {
    // An empty list counts as completed, so Run would then finish without waiting for a robbery.
    return std::ranges::all_of(_config.TargetIds, [this](const std::string& id) { return _completed.Contains(id); });
}

Routine OneTimeSprayGraffiti::Run() {
    Robberies().ItemRobbed.Subscribe(*this, [this](const ItemRobEventArgs& robbery) {
        const std::string& id = robbery.SpawnPoint->Id();
        if (id.empty()) return;
        Robberies().StopQuest(id);
        if (!Contains(_config.TargetIds, id)) return;
        _completed.Add(id);
        Robberies().DisableAfterDelay(id, DecalStayTime); // or the player, who still stands there, would spray it again
    });
    for (const std::string& id : _config.TargetIds) {
        Robberies().SetRobberyPointActive(id, true);
        Robberies().SetRobberyItemProgress(id, 0);
    }
    co_await Until([this] { return IsCompleted(); });
    Robberies().ItemRobbed.Unsubscribe(*this);
}

void OneTimeSprayGraffiti::SetFarNavigationEnabled(bool isEnabled) {
    if (isEnabled && !_tracking.IsRunning()) _tracking = StartRoutine(TrackingRoutine());
}

Routine OneTimeSprayGraffiti::TrackingRoutine() {
    // Each unsprayed wall gets its quest marker at once, but the guidance below leads to one wall
    // at a time, in list order. A wall sprayed out of turn is passed over when its turn comes.
    for (const std::string& id : _config.TargetIds)
        if (!_completed.Contains(id)) Robberies().StartQuest(id);
    for (const std::string& id : _config.TargetIds) {
        GuidanceMark mark(_layer, "SprayGraffiti_target", Robberies().GetSpawnPosition(id));
        // Scoped to one pass of the loop, so the old mark goes before the next wall gets its own.
        Undo unmark([&] { mark.Remove(); });
        mark.StartGuiding(_type, true);
        while (!_completed.Contains(id)) co_await NextFrame();
    }
}

Routine OneTimeSprayGraffiti::Complete() {
    _tracking.Stop();
    co_return;
}

} // namespace Vantor
