/*
 * Collects home views as level parts load, gives each unlocked one a HomePresenter, and updates
 * these from the player's position late in each frame. Unlocks and views may arrive in either
 * order: the id is remembered, and the presenter is made once both are there. Build states are
 * then replayed from the finished quest steps, which has to follow the unlocks because rooms are
 * built only through a presenter. Doors reach PlayerService once both the player and a built room
 * exist.
 */
#include "construction/home/HomeService.h"

#include "construction/constructs/ConstructService.h"
#include "construction/constructs/ConstructSpawnPoint.h"
#include "hud/minimap/MinimapConfig.h"
#include "hud/minimap/MinimapIcon.h"
#include "platform/content/Content.h"
#include "player/hub/PlayerService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "units/character/Player.h"

namespace Vantor {

void HomeService::OnStart() {
    // No view is registered yet, so this only records the ids; AddHome below completes each
    // unlock.
    for (const auto* step : Services::Get<QuestLineStateService>().FindDone<UnlockHomeConfig>()) UnlockHome(step->HomeId);
    for (HomeView* view : FindAllPlaced<HomeView>()) AddHome(*view);
    ReplayBuildStates();
}

void HomeService::AddScene(Scene scene) {
    for (HomeView* view : FindAllPlaced<HomeView>(scene)) AddHome(*view);
    ReplayBuildStates();
}

void HomeService::AddHome(HomeView& view) {
    // The first view with an id is kept, and a later one with the same id is ignored.
    if (!_allHomeViews.Contains(view.Id())) _allHomeViews.Add(view.Id(), view);
    if (_unlockedHomeIds.Contains(view.Id())) UnlockHome(view.Id());
}

// Whole homes come first, since SetHomeBuild sets the look of every room and would undo rooms
// built one by one.
void HomeService::ReplayBuildStates() {
    const auto& line = Services::Get<QuestLineStateService>();
    for (const auto* step : line.FindDone<SetHomeStateConfig>()) SetHomeBuild(step->HomeId, step->IsBuild, step->IsActiveEnterFx);
    for (const auto* step : line.FindDone<BuildHomeRoomConfig>()) BuildHomeRoom(step->HomeId, step->RoomId, true);
}

// Catches up on rooms that were built before the player existed, when HandOverDoors did nothing.
void HomeService::OnPlayerCreated(Player& player) {
    _player = player.GetObject();
    for (const auto& [id, home] : _unlockedHomes) HandOverDoors(home);
}

void HomeService::HandOverDoors(const HomePresenter& home) const {
    if (_player) Services::Get<PlayerService>().AddHomeDoorEntrances(home.GetEntrances());
}

void HomeService::OnLateUpdate() {
    if (!_player) return;
    for (auto& [id, home] : _unlockedHomes) home.Update(*_player);
}

void HomeService::UnlockHome(const std::string& homeId) {
    // Recorded before the view is looked up, so that an unlock ahead of loading isn't lost.
    _unlockedHomeIds.Add(homeId);
    HomeView* view = GetHomeView(homeId);
    // Repeated calls stop here, which keeps a home to one presenter and one minimap icon. It also
    // ensures that the view exists for the position lookup below, which would otherwise throw.
    if (!view || _unlockedHomes.Contains(homeId)) return;
    _unlockedHomes.Add(homeId, *view);
    Clone(*Content::Only<MinimapConfig>().HomeMinimapIcon, Pose{GetHomeNavigationPosition(homeId)}); // stays while the home's part sleeps
}

// Goes straight to the view and leaves the presenter's build flags alone, so it opens no doors.
void HomeService::SetHomeBuild(std::string_view homeId, bool isBuild, bool isActiveEnterFx) {
    if (HomeView* view = GetHomeView(homeId)) view->SetBuild(isBuild, isActiveEnterFx);
}

void HomeService::BuildHomeRoom(std::string_view homeId, std::string_view roomId, bool isActiveEnterFx) {
    HomePresenter* home = _unlockedHomes.Find(homeId);
    if (!home) return;
    home->SetRoomBuildState(roomId, true, isActiveEnterFx);
    // Passes the doors of all the home's built rooms, not just this one, so a replay hands over
    // the same doors again.
    HandOverDoors(*home);
}

void HomeService::SetActiveHomeFx(std::string_view homeId, bool isActive) { _allHomeViews.Get(homeId)->SetActiveFx(isActive); }

// False hides all the roofs; true shows them, except over the room the player is in. A locked home
// is ignored.
void HomeService::ForceRoofHide(std::string_view homeId, bool isVisible) {
    if (HomePresenter* home = _unlockedHomes.Find(homeId)) home->SetRoofState(isVisible);
}

bool HomeService::IsInsideHome(std::string_view homeId, Vector3 point) const {
    const HomePresenter* home = _unlockedHomes.Find(homeId);
    return home && home->ContainPoint(point);
}

// Tests the construct's spawn point against the unlocked homes. The result is empty if there is no
// such point or it lies outside all of them.
std::optional<std::string> HomeService::TryGetConstructHome(std::string_view constructId) const {
    const ConstructSpawnPoint* point = Services::Get<ConstructService>().TryGetSpawnPoint(constructId);
    if (!point) return std::nullopt;
    for (const auto& [id, home] : _unlockedHomes)
        if (home.ContainPoint(point->GetObject().Position())) return id;
    return std::nullopt;
}

// Reads the flags of the last OnLateUpdate, so a move made since then doesn't count yet.
bool HomeService::IsPlayerAtHome() const {
    return std::ranges::any_of(_unlockedHomes, [](const auto& home) { return home.Value.IsPlayerInside(); });
}

Vector3 HomeService::GetHomeNavigationPosition(std::string_view homeId) const {
    return _allHomeViews.Get(homeId)->EntranceNavigationPivot().Position();
}

} // namespace Vantor
