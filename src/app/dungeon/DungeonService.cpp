/*
 * Opens and shuts the dungeon entrances of a level on each update, and teleports a living player
 * who stands in an open one. The same class serves the city and the dungeon, and _isInside picks
 * the rule. What outlasts the level, the number of completed runs and the start of the cooldown,
 * is kept in DungeonState: CompleteRoutine writes both, and OnStart in the next level reads them
 * to enable the entrances and to show the timer.
 */
#include "app/dungeon/DungeonService.h"

#include "app/flow/TeleportService.h"
#include "core/time/SystemClock.h"
#include "economy/rewards/RewardApplyService.h"
#include "hud/announcers/DungeonViews.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "player/hub/PlayerService.h"
#include "quests/line/QuestLineService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"

namespace Vantor {

using CooldownMinutes = std::chrono::duration<double, std::ratio<60>>;

void DungeonService::OnStart() {
    _entranceSpawner.Init(*_config.EntranceView);
    _enabled = State().CompletedDungeonCount > 0 || Services::Get<QuestLineStateService>().IsAnyDone<UnlockDungeonConfig>();
    // The ring is started only here, for a cooldown that already runs when the level starts.
    if (IsCooldownRunning()) StartRoutine(PresentTimerRoutine());
}

bool DungeonService::UpdateIsOpened() {
    // The win is latched: once the quest line has been at its transition inside the dungeon, the
    // way out stays shut even if AtTransition turns false again.
    _isWon |= _isInside && Services::Get<QuestLineService>().AtTransition();
    return _isInside ? !_isWon : _enabled && !IsCooldownRunning();
}

void DungeonService::OnUpdate() {
    bool isOpened = UpdateIsOpened();
    _entranceSpawner.SetOpened(isOpened);
    // The position is tested only while the entrances are open and no teleport is under way.
    const DungeonEntranceSpawnPoint* entrance = isOpened && !_isLoading ? FindEnteredEntrance() : nullptr;
    if (!entrance) return;
    // Set before the request and not cleared here, so a player who still stands in the entrance on
    // the next update doesn't ask for a second teleport.
    _isLoading = true;
    Services::Get<TeleportService>().Teleport(entrance->LevelType);
}

const DungeonEntranceSpawnPoint* DungeonService::FindEnteredEntrance() const {
    if (!Services::Get<PlayerService>().HasPlayer()) return nullptr;
    const Player& player = Services::Get<PlayerService>().Player();
    return Services::Get<UnitService>().IsDead(player) ? nullptr : _entranceSpawner.FindEntranceAt(player.Position());
}

void DungeonService::DebugTeleport() { Services::Get<TeleportService>().Teleport(LevelType::Dungeon); }

void DungeonService::SetCooldown() { State().CooldownStartDate = GetNowTimestamp(Services::Get<IClock>()); }

bool DungeonService::IsCooldownRunning() const {
    return IsUnixTimerRunning(Services::Get<IClock>(), State().CooldownStartDate, CooldownMinutes(_config.CooldownInMinutes));
}

// There is only one timer ring. It moves to the entrance nearest to the player.
Routine DungeonService::PresentTimerRoutine() {
    constexpr float overheadDistance = 10; // metres
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    auto& players = Services::Get<PlayerService>();
    Ref<UIDungeonOverhead> overhead = *overheads.Add<UIDungeonOverhead>();
    const CooldownMinutes cooldown(_config.CooldownInMinutes);
    for (const DungeonEntranceView* shownAt = nullptr; IsCooldownRunning();) {
        // With a cooldown of 10 minutes that began 4 minutes ago, 6 minutes remain and the ring
        // gets the fraction 0.6.
        CooldownMinutes remaining = cooldown - (Services::Get<IClock>().UtcNow() - TimestampToDateTimeOffset(State().CooldownStartDate));
        overhead->SetCooldown(std::chrono::duration_cast<TimeSpan>(remaining), float(remaining / cooldown));
        co_await NextFrame();
        auto* nearest = players.HasPlayer() ? _entranceSpawner.FindNearestView(players.Player().Position(), overheadDistance) : nullptr;
        // The exchange stores the new entrance and returns the old one. The overhead is touched
        // only when the two differ, including a change to or from null when the player leaves the
        // reach or is gone.
        if (std::exchange(shownAt, nearest) == nearest) continue;
        if (nearest) {
            overheads.SetPivot(*overhead, nearest->OverheadPivot());
            overheads.ShowWithAutoHide(*overhead, overheadDistance);
        } else {
            overheads.Hide(*overhead);
        }
    }
    overheads.HideAndRemove(*overhead);
}

Routine DungeonService::CompleteRoutine() {
    // The count and the cooldown are set before the first wait, so both are in the state while the
    // rewards are still being announced. The teleport comes last, after the reward routine has
    // ended.
    ++State().CompletedDungeonCount;
    SetCooldown(); // an emptied vault has to fill again
    co_await Services::Get<RewardApplyService>().ApplyResourceRewardsRoutine(
        GetRewards(), UISystem::Get<UIAnnouncerPanel>().ShowDungeonCompleteRoutine(GetRewards()));
    Services::Get<TeleportService>().Teleport(LevelType::City);
}

} // namespace Vantor
