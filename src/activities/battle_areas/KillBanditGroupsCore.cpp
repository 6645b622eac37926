/*
 * Runs one fight by polling: the kill count is derived from the open spawn requests, and a change
 * in it moves the markers and reaches the owner's callback. FightRoutine prepares the area and
 * then polls until the fight is won; CompleteRoutine and Stop both go through EndGuidance. Two
 * flags steer the door and the guidance: _isPrepared holds from PrepareRoutine to EndGuidance, and
 * _entered follows Enter and Exit. The far target is for a player outside the area, the near
 * markers for one inside, so a change of either flag has to be followed by a refresh.
 */
#include "activities/battle_areas/KillBanditGroupsCore.h"

#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/spawning/BanditSpawnPoint.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "cameras/buildings/BuildingService.h"
#include "core/services/CoroutineHost.h"
#include "core/time/GameTimeService.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/input/RawInput.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "hud/tutorials/LoopedTutorials.h"
#include "navigation/guidance/NavigationService.h"
#include "platform/base/Text.h"
#include "platform/math/Bounds.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "quests/steps/StepRoutines.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"
#include "units/skin/CharacterFace.h"

#include <utility>

namespace Vantor {

// The freeze is started and not awaited, so time slows down while the view is still appearing. The
// view is passed to both the freeze and the unfreeze, which ties the two together.
static Routine ReleaseToShootTutorialRoutine() {
    constexpr float slowFactor = 0.6f, leastShown = 0.66f; // seconds
    auto& view = UISystem::Get<UIReleaseToShootTutorial>();
    auto& host = Services::Get<CoroutineHost>();
    host.StartRoutine(Services::Get<GameTimeService>().FreezeRoutine(view, slowFactor));
    co_await view.ShowRoutine();
    // The hint stays for this time even if the finger is lifted at once, and after that for as
    // long as the movement control is touched.
    co_await Seconds(leastShown);
    while (Services::Get<RawInput>().TouchingMovement()) co_await NextFrame();
    host.StartRoutine(Services::Get<GameTimeService>().UnfreezeRoutine(view));
    co_await view.HideRoutine();
}

// A type without an entry gives nullopt, and SetNearNavigationActive then puts up no markers.
static std::optional<NavigationType> NearMarkerLook(NavigationType type) {
    switch (type) {
    case NavigationType::QuestLine: return NavigationType::QuestEnemy;
    case NavigationType::Enemy: return NavigationType::EnemyMini;
    case NavigationType::LocalQuest: return NavigationType::LocalQuestEnemy;
    default: return std::nullopt;
    }
}

KillBanditGroupsCore::KillBanditGroupsCore(
    BattleAreaActivityHandle activity, std::span<const BanditSpawnGroupHandle> groups, Settings settings)
    : _activity(activity), _groups(groups.begin(), groups.end()), _settings(std::move(settings)) {
    // Flattens the groups into one list, on which the kill count, the center and the markers work.
    // Without points the count is 0, and FightRoutine ends right after the preparation.
    for (BanditSpawnGroupHandle group : groups)
        for (BanditSpawnPointHandle point : Services::Get<BattleAreaActivityDataService>().GetPointHandles(group)) _points.push_back(point);
}

// The course of the fight

void KillBanditGroupsCore::Start() { _deathWatch = StartRoutine(WatchPlayerDeath()); }

// Stop ends this routine through _deathWatch, so a fight that is stopped within the delay does not
// report the death.
Routine KillBanditGroupsCore::WatchPlayerDeath() {
    constexpr float delay = 4.5f; // seconds; a revival meanwhile changes nothing
    co_await Until([] { return Services::Get<CharacterUnitService>().IsDead(Services::Get<PlayerService>().Player()); });
    co_await Seconds(delay);
    _died = true;
}

// The caller passes in the count it already shows. With 0 shown and 2 of 5 already dead, the first
// pass calls onKills(2); without a change there is no call.
Routine KillBanditGroupsCore::FightRoutine(Function<void(int)> onKills, int presented) {
    co_await PrepareRoutine();
    for (int count = GetPointCount(); presented < count; co_await NextFrame())
        if (TryPresentKills(presented) && onKills) onKills(presented);
}

Routine KillBanditGroupsCore::PrepareRoutine() {
    auto& areas = Services::Get<BattleAreaService>();
    auto& bandits = Services::Get<BanditsNpcService>();
    // Must be set before Enter and RefreshFarNavigation, which do not close the door or show a
    // target without it.
    _isPrepared = true;
    SetDoorOpened(true);
    // The player may already stand in the area when the fight begins, so the entry is made up for
    // here.
    if (BattleArea* area = areas.EnteredActiveArea()) Enter(*area);
    RefreshFarNavigation();
    areas.AddBattleAreaHandler(*this);
    bandits.AddKillEventBuffer(_killEventBuffer);
    _killListening = Undo([this, service = Ref(bandits)] { // the service may end first
        if (service) service->RemoveKillEventBuffer(_killEventBuffer);
    });

    if (_settings.ShouldShowTutorial) {
        // A fight that is won without a shot must not wait for one.
        auto isWon = [this] { return GetKillCount() == GetPointCount(); };
        co_await Until([&] { return Services::Get<PlayerService>().RangedAttacker().IsAttacking() || isWon(); });
        // The hint runs on the host; CompleteRoutine waits for its handle, so the fight is not
        // completed with the hint still on the screen.
        if (!isWon()) _tutorial = Services::Get<CoroutineHost>().StartRoutine(ReleaseToShootTutorialRoutine());
    }
    // The wait above can last many frames, and EndGuidance may have run in them. Pointers put up
    // after that would outlast the guidance.
    if (_settings.AreBanditsPointed && _isPrepared) {
        bandits.SetAlivePointed(_groups, true, _settings.Layer, _settings.Type);
        // Layer and type are copied because SetNavigationLayer may change the settings meanwhile,
        // and the pointers must come off with the values they were put on with.
        _pointers = Undo(
            [this, &bandits, layer = _settings.Layer, type = _settings.Type] { bandits.SetAlivePointed(_groups, false, layer, type); });
    }
    // FightRoutine begins to poll after this visit; kills made during it are reported together in
    // its first pass.
    if (!_settings.CameraAnchorId.empty()) co_await LookAtAnchor();
}

Routine KillBanditGroupsCore::LookAtAnchor() {
    auto& player = Services::Get<PlayerService>();
    Undo seeThrough;
    // The first group alone decides. If its center is in a building, the update of hidden objects
    // is off for the whole visit; seeThrough lives until the routine ends and then switches it on
    // again.
    if (!_groups.empty() && Services::Get<BuildingService>().IsPointInsideBuilding(
                                Services::Get<BattleAreaActivityDataService>().GetGroupCenter(_groups.front()))) {
        player.SetCameraHiddenObjectsUpdateEnabled(false);
        seeThrough = Undo([&player] { player.SetCameraHiddenObjectsUpdateEnabled(true); });
    }
    co_await Services::Get<CoroutineHost>().StartRoutine(LookAtAnchorRoutine(_settings.CameraAnchorId, 1));
}

Routine KillBanditGroupsCore::CompleteRoutine() {
    // Comes before the door is opened: it clears _isPrepared, without which CloseDoorRoutine would
    // set the door again in its next pass.
    EndGuidance();
    AnnounceVictory();
    SetDoorOpened(true);
    co_await _tutorial;
}

// Only once the whole area is free, and after the slow motion of the last kill.
void KillBanditGroupsCore::AnnounceVictory() const {
    constexpr float delay = 0.7f, joy = 8; // seconds
    // Counts the points of the whole activity, not just this fight's. After the first of two
    // fights with 3 points each, 3 are still requested and nothing is announced.
    auto everyone = Services::Get<BattleAreaActivityDataService>().GetAllPointHandles(_activity);
    if (Services::Get<BanditSpawnRequestProvider>().CountRequested(everyone) > 0) return;
    auto& announcers = UISystem::Get<UIAnnouncerPanel>();
    // The film check runs after the delay, so it sees a film that began in the meantime.
    After(announcers, delay, [&announcers] {
        if (!Services::Get<HudVisibilitySwitcher>().IsHiddenForFilm()) announcers.ShowVictory();
    });
    if (auto* face = Services::Get<Player>().Get<CharacterFace>()) face->Show(Mood::Glad, joy);
}

void KillBanditGroupsCore::Stop() {
    SetDoorOpened(true);
    Services::Get<BattleAreaService>().RemoveBattleAreaHandler(*this);
    // The watch ends before _died is reset below, so that it cannot set the flag again.
    _deathWatch.Stop();
    EndGuidance();
    _died = false;
}

void KillBanditGroupsCore::EndGuidance() {
    // Cleared first, because RefreshFarNavigation reads it and would otherwise put the target up
    // again. It also ends the loop of CloseDoorRoutine.
    _isPrepared = false;
    RefreshFarNavigation();
    SetNearNavigationActive(false);
    _pointers.Now();
    _killListening.Now();
}

// The area

BattleArea* KillBanditGroupsCore::FindArea() const {
    return Services::Get<BattleAreaService>().FindArea(Services::Get<BattleAreaActivityDataService>().GetAreaHandle(_activity));
}

void KillBanditGroupsCore::SetDoorOpened(bool isOpened) {
    // Without an area there is no door to move, and the call does nothing.
    if (BattleArea* area = FindArea()) area->TrySetDoorEntranceOpened(isOpened);
}

// The border lies in the gateway. The door closes behind the player, and not on one who stops there or turns back, nor through a car.
// It lets in a bandit that has run out: shut out, it could not be fought, and the player could not get to it.
Routine KillBanditGroupsCore::CloseDoorRoutine() {
    constexpr float step = 1.5f, carLength = 5; // m
    constexpr float runIn = 1; // s in which a bandit gets out of the gateway
    auto& players = Services::Get<PlayerService>();
    // The player's place at the moment of entry stands for the border; the distance from it tells
    // whether the gateway is free.
    Vector3 border = players.Player().Position();
    auto isInGateway = [&] {
        float way = IsPlayerInCar() ? carLength : step;
        return Distance(players.Player().Position(), border) < way;
    };
    while (_entered && isInGateway()) co_await NextFrame();
    for (float open = 0; _entered && _isPrepared; co_await NextFrame()) {
        // A bandit outside sets the time back to 1 s. Once it is in, frames of 0.25 s give 0.75,
        // 0.5, 0.25 and 0, and the door closes. The player in the gateway prolongs this only while
        // the door is open, so stepping back to a closed door does not open it. With no bandit
        // outside, the first pass closes it at once.
        open = IsAnyBanditOutside() || (open > 0 && isInGateway()) ? runIn : open - Clock::Delta();
        SetDoorOpened(open > 0);
    }
}

bool KillBanditGroupsCore::IsAnyBanditOutside() const {
    const BattleArea* area = FindArea();
    return area && std::ranges::any_of(_points, [&](BanditSpawnPointHandle point) {
        // Dead bandits and those not spawned do not count, or they would hold the door open.
        const BanditNpcContext* bandit = FindLivingBandit(point);
        return bandit && !area->IsPointInsideBounds(bandit->Character->Position());
    });
}

void KillBanditGroupsCore::Enter(BattleArea& area) {
    // Other areas are reported here as well and must not change this fight's state.
    if (&area != FindArea()) return;
    _entered = true;
    if (!_isPrepared) return; // after the fight, nothing would reopen the door
    // An older routine measures from an older border, and two at once would set the door against
    // each other.
    _closing.Stop();
    _closing = StartRoutine(CloseDoorRoutine());
    RefreshFarNavigation();
    SetNearNavigationActive(_settings.IsGroupCenterPointNavigationEnabled);
}

void KillBanditGroupsCore::Exit(BattleArea& area) {
    if (&area != FindArea()) return;
    // Ends the door routine at its next check, and lets RefreshFarNavigation below show the far
    // target again.
    _entered = false;
    SetDoorOpened(true); // for the way back in
    SetNearNavigationActive(false);
    RefreshFarNavigation();
}

// The bandits

int KillBanditGroupsCore::GetKillCount() const {
    // With 5 points of which 3 are still requested, the count is 2.
    return GetPointCount() - Services::Get<BanditSpawnRequestProvider>().CountRequested(_points);
}

std::string KillBanditGroupsCore::GetProgressText(std::string_view title) const {
    return GetPointCount() < 2 ? std::string(title) : Format("{0} {1}/{2}", title, GetKillCount(), GetPointCount());
}

Vector3 KillBanditGroupsCore::GetCenter() const {
    std::vector<Vector3> positions;
    for (BanditSpawnPointHandle point : _points)
        positions.push_back(Services::Get<BattleAreaActivityDataService>().GetPointPosition(point));
    // Bandits that stand close together do not pull this center towards them: 0, 1 and 10 on one
    // axis give 5, not the mean of 3.67.
    return BoxAround(positions).Center;
}

std::optional<Vector3> KillBanditGroupsCore::FlushLatestBanditDeathPoint() {
    std::vector<BanditKillContext> kills;
    _killEventBuffer.Flush(kills);
    // The buffer hangs on the bandit service and not on this fight, so kills are matched against
    // the fight's own points and the others are dropped.
    for (BanditSpawnPointHandle point : _points)
        if (const BanditKillContext* kill = FindBy(kills, point, &BanditKillContext::SpawnPointHandle)) return kill->WorldPoint;
    return std::nullopt;
}

const BanditNpcContext* FindLivingBandit(BanditSpawnPointHandle point) {
    const BanditNpcContext* bandit = Services::Get<BanditsNpcService>().TryGetSpawnedNpcContext(point);
    return bandit && Services::Get<CharacterUnitService>().IsAlive(bandit->Character.Get()) ? bandit : nullptr;
}

const BanditNpcContext* KillBanditGroupsCore::TryGetSpawnedBossData() const {
    for (BanditSpawnPointHandle point : _points)
        if (const BanditNpcContext* bandit = FindLivingBandit(point); bandit && bandit->SpawnPoint->IsBoss()) return bandit;
    return nullptr;
}

// Guidance

void KillBanditGroupsCore::SetNavigationLayer(NavigationLayer layer, NavigationType type) {
    _settings.Layer = std::move(layer);
    _settings.Type = type;
    _settings.IsGroupCenterPointNavigationEnabled = true;
}

void KillBanditGroupsCore::SetFarNavigationEnabled(bool isEnabled) {
    // May be called before the preparation: the wish is kept, and PrepareRoutine shows the target.
    _isFarNavigationEnabled = isEnabled;
    RefreshFarNavigation();
}

void KillBanditGroupsCore::RefreshFarNavigation() {
    // Removes the old target and builds a new one if all conditions hold, so it can be called
    // after any change of state.
    _farTarget.Remove();
    if (!_isPrepared || !_isFarNavigationEnabled || !_settings.IsGroupCenterPointNavigationEnabled || _entered || _points.empty()) return;
    _farTarget = GuidanceMark(_settings.Layer, "KillBanditGroupsTarget", GetCenter());
    _farTarget.StartGuiding(_settings.Type);
}

void KillBanditGroupsCore::UpdateNavigationIfNeeded() {
    // Switching off first is needed: SetNearNavigationActive ignores a value that is already set,
    // and the markers of the dead would stay.
    SetNearNavigationActive(false);
    SetNearNavigationActive(_settings.IsGroupCenterPointNavigationEnabled && _isPrepared && _entered);
}

bool KillBanditGroupsCore::TryPresentKills(int& presented) {
    int kills = GetKillCount();
    // Stores the new count and compares the old one. From 1 to 3 kills within a frame gives one
    // report, with 3.
    if (std::exchange(presented, kills) == kills) return false;
    UpdateNavigationIfNeeded();
    return true;
}

void KillBanditGroupsCore::SetNearNavigationActive(bool isActive) {
    if (std::exchange(_isNearNavigationActive, isActive) == isActive) return;
    auto& navigation = Services::Get<NavigationService>();
    // Removed from the layer they were added to, as the settings may name another by now.
    for (const Ref<Object>& root : _targetedEnemies) navigation.RemoveTarget(_nearLayer, root);
    _targetedEnemies.clear();
    std::optional<NavigationType> look = NearMarkerLook(_settings.Type);
    if (!isActive || !look) return;
    _nearLayer = _settings.Layer;
    for (BanditSpawnPointHandle point : _points) {
        const BanditNpcContext* bandit = FindLivingBandit(point);
        // A bandit that spawns later gets its marker when the markers are next rebuilt, such as
        // after a kill.
        if (!bandit) continue;
        Object& root = *_targetedEnemies.emplace_back(bandit->Character->GetObject());
        navigation.AddTarget(_nearLayer, root, *look, NavigationPointConfig::CreateVisible(true), false, false);
    }
}

} // namespace Vantor
