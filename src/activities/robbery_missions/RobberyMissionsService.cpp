/*
 * Runs the missions on both sides of a level change, using the saved state to tell which side it
 * is on. In the city, OnUpdate opens the list while the player stands on a point, and a picked
 * mission is saved before its island loads. On the island, gains move from the wallet into
 * _rewardsOnMission until ExitRoutine pays them back or a declined revival drops them. The flags
 * for loading, exiting and death keep OnUpdate from starting a second routine while one is under
 * way.
 */
#include "activities/robbery_missions/RobberyMissionsService.h"

#include "app/cinematics/TimelineCinematicService.h"
#include "app/life/PlayerLifeLoop.h"
#include "bandits/battle_areas/BattleAreaActivity.h"
#include "cameras/rig/CameraMover.h"
#include "core/persistence/ResourceService.h"
#include "economy/rewards/RewardApplyService.h"
#include "hud/controls/UIJoystick.h"
#include "hud/feedback/UIResourceFeedback.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "online/ads/RewardedVideo.h"
#include "online/analytics/AnalyticsService.h"
#include "player/combat/PlayerCombatController.h"
#include "player/hub/PlayerService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"
#include "world/levels/AppScenes.h"
#include "world/levels/CityLoadService.h"

namespace Vantor {

void RobberyMissionsService::OnStart() {
    RobberyMissionsState& state = Game().RobberyMissionsState;
    int city = Game().CityLoadState.ActiveCityIndex;
    // Must be read before Init, which may generate the first offer and store its time.
    _isFirstTimeOnMission = state.LastMissionsGenerationTimeInSeconds <= 0;
    _missionGenerator.emplace(_config, Content::Only<RobberyMissionsAssets>(), state, [this] { _gameStateService->SaveSoon(); });
    _missionGenerator->Init(city);
    _missionPresenter = Make<RobberyMissionPresenter>(UISystem::Get<UIRobberyMissions>());
    _rewardPresenter = Make<RobberyMissionRewardPresenter>(_config.RewardMultiplier, UISystem::Get<UIRobberyMissionReward>());
    _revivePopupPresenter = Make<RevivePopupPresenter>(UISystem::Get<UIRevivePopup>());

    _isOnMission = IsOnMissionScene();
    // A mission still marked as started is dropped in a city that is neither its island nor its
    // home. In the home city the index stays until the next pick overwrites it.
    if (_isOnMission)
        InitOnMissionLevel();
    else if (_missionGenerator->IsMissionStarted() && city != _missionGenerator->GetHomeCityIndex())
        _missionGenerator->ExitFromMission();

    // An island's exit works without a mission too: a cloud save can put the player there.
    _isUnlocked = AppScenes::IsIslandScene(city) || Services::Get<QuestLineStateService>().IsAnyDone<UnlockRobberyMissionsConfig>();
    MarkPoints();
}

void RobberyMissionsService::Unlock() {
    _isUnlocked = true;
    MarkPoints();
}

// Called from OnStart, Unlock and AddScene, so the marks are right whether the scene or the
// unlocking comes first.
void RobberyMissionsService::MarkPoints() const {
    for (const Ref<RobberyMissionPoint>& point : _points) point->SetMarked(_isUnlocked);
}

void RobberyMissionsService::InitOnMissionLevel() {
    // Blocked for the whole visit, because a death here goes through ReviveRoutine and its popup.
    Services::Get<PlayerLifeLoop>().BlockedReviving();
    // A gain of 50 raises the held amount by 50 and is then spent, so the wallet ends where it
    // was. Negative changes are skipped, so that spending, including the Spend below, does not
    // reduce the haul.
    Services::Get<ResourceService>().AmountChanged.Subscribe(*this, [this](ResourceType type, int amount) {
        if (amount < 0 || _isLoadingScene) return;
        _rewardsOnMission[type] += amount;
        if (_isExiting)
            _rewardPresenter->SetRewards(_rewardsOnMission); // also a drop that was still on its way
        else
            Services::Get<ResourceService>().Spend(type, amount);
    });
    // Assigning a fresh record puts every field except LoopState back to its default.
    if (LevelQuestLineState* line = Game().QuestLineState.StatesByCityIndex.Find(_missionGenerator->GetMissionLevelIndex()))
        *line = {.LoopState = line->LoopState}; // every visit replays the island's quests
}

bool RobberyMissionsService::IsOnMissionScene() const {
    return RobberyMissionGenerator::IsMissionLevel(Game().RobberyMissionsState, Game().CityLoadState.ActiveCityIndex);
}

// Turns the -1 that stands for no saved home into 1, so there is a level to return to.
int RobberyMissionsService::GetHomeCityIndex() const { return std::max(Game().RobberyMissionsState.HomeCityIndex, 1); }

// Points are collected from every scene, battle areas only from the config's islands. The areas
// must be in the list before OnPlayerCreated, which hands it to the battle activator.
void RobberyMissionsService::AddScene(Scene scene) {
    for (auto* point : scene.Components<RobberyMissionPoint>(Inactive::Include)) _points.emplace_back(*point);
    MarkPoints();
    if (!_config.IsMissionScene(scene)) return;
    for (auto* activity : scene.Components<BattleAreaActivity>(Inactive::Include)) _battleAreaActivities.emplace_back(*activity);
}

void RobberyMissionsService::OnPlayerCreated(Player& player) {
    _player = player;
    if (!_isOnMission) return;
    // Needs OnStart to have run. If Init had to replace the offer, it also cleared the current
    // mission, so _isOnMission is false and this line is not reached.
    const auto& layout = *_config.FindLayout(_missionGenerator->GetMissionLevelIndex(), _missionGenerator->GetMissionLayoutIndex());
    _battleActivator = Make<RobberyMissionBattleActivator>(layout, _battleAreaActivities);
    _battleActivator->RunBattleAreas();
    SetMissionRules(true);
    StartRoutine(StartMissionIntroRoutine());
}

// One switch for both directions, so that ExitFromMission reverts the same settings that
// OnPlayerCreated changed.
void RobberyMissionsService::SetMissionRules(bool isOnMission) {
    Services::Get<PlayerService>().SetHealActive(!isOnMission);
    Services::Get<CameraMover>().SetIsAlwaysCombat(isOnMission);
    Services::Get<RewardApplyService>().SetAllowHidePlayerFeedback(!isOnMission);
}

// The HUD stays hidden for the rest of the mission, but for the guns and the haul over the player's head during a fight.
Routine RobberyMissionsService::StartMissionIntroRoutine() {
    constexpr float zoomSeconds = 1.5f;
    auto& camera = Services::Get<CameraMover>();
    auto& joystick = UISystem::Get<UIJoystick>();
    camera.SetCombatZoomUnclamped(_config.ZoomOutOnMission);
    // This Undo and the one for the player live until the routine ends, so both stay held through
    // the zoom.
    Undo hiddenStick = joystick.SetEnabled(false);
    joystick.SetVisibleImmediately(false);
    Undo heldPlayer = Services::Get<PlayerService>().Disable();
    co_await NextFrame();
    Services::Get<HudVisibilitySwitcher>().StartTemporaryInvisibility(false);
    co_await EachFrame(zoomSeconds, [&](float progress) {
        // The cube makes the zoom start fast and settle gently. With a ZoomOutOnMission of 4 the
        // factor starts at 4, is 1 + 3 * 0.125 = 1.375 at half time, and ends at 1.
        float rest = 1 - progress;
        camera.SetCombatZoomUnclamped(1 + (_config.ZoomOutOnMission - 1) * rest * rest * rest);
    });
}

bool RobberyMissionsService::IsBattleAreaCompleted(std::string_view battleAreaId) const {
    return _battleActivator && _battleActivator->IsBattleAreaCompleted(battleAreaId);
}

void RobberyMissionsService::SetFarNavigationEnabled(std::string_view battleAreaId, const NavigationLayer& layer, bool isActive) {
    if (_battleActivator) _battleActivator->SetFarNavigationEnabled(battleAreaId, layer, isActive);
}

void RobberyMissionsService::ShowHaulInFights() {
    bool isFighting = Services::Get<PlayerService>().CombatController().InsideBattleArea;
    Services::Get<RewardApplyService>().SetTemporaryShowPlayerFeedback(isFighting);
    auto& hud = Services::Get<HudVisibilitySwitcher>(); // in the city a fight hides these lines
    // This runs each frame, so the visibility is tested first and the line is switched on only
    // when it is hidden.
    if (isFighting && !hud.IsVisible(HudElementType::ResourceFeedback)) hud.SetVisible(HudElementType::ResourceFeedback, true, true);
}

void RobberyMissionsService::OnUpdate() {
    // The enter, exit and revive routines each set their flag before their first wait, so the next
    // frame stops here instead of starting them again.
    if (!_isUnlocked || _isLoadingScene || _isExiting || _isPlayerDead || _points.empty() || !_player) return;
    bool isDead = Services::Get<UnitService>().IsDead(*_player);
    if (_isOnMission) {
        ShowHaulInFights();
        if (isDead) {
            StartRoutine(ReviveRoutine());
            return;
        }
    }
    auto point = std::ranges::find_if(_points, [&](const auto& one) { return one->Contains(_player->Position()); });
    // A dead player counts as standing on no point, so a death cannot trigger an exit, and in the
    // city it closes the list.
    bool isOnPoint = point != _points.end() && !isDead;
    if (isOnPoint && (*point)->IsExit) {
        StartRoutine(ExitRoutine());
    } else if (!_isOnMission) { // on the island a new offer would replace the running mission
        // Once a mission is picked the offer must not be renewed, because the picked index refers
        // to its entries.
        bool isRenewed = _missionPresenter->LoadMissionIndex() < 0 && _missionGenerator->UpdateMissions();
        UpdatePresenter(isOnPoint && !IsPlayerInCar(), isRenewed);
        if (_missionPresenter->LoadMissionIndex() >= 0) StartRoutine(EnterInToMissionFromHome());
    }
}

// After the player closes the list, CanShow stays false until they step off the point; otherwise
// it would reopen on the next frame. An open list is refilled only when the offer was renewed,
// while the timer is passed on at each call.
void RobberyMissionsService::UpdatePresenter(bool isPlayerOnPoint, bool isMissionsUpdated) {
    RobberyMissionPresenter& list = *_missionPresenter;
    if (!isPlayerOnPoint) {
        if (list.IsShowed()) list.HideMissions();
        return list.ResetCanShow();
    }
    if (list.IsShowed() ? isMissionsUpdated : list.CanShow()) list.ShowMissions(_missionGenerator->CreateMissionsModel());
    if (list.IsShowed()) list.UpdateTimer(_missionGenerator->GetCurrentTimer());
}

Routine RobberyMissionsService::EnterInToMissionFromHome() {
    _isLoadingScene = true;
    _missionPresenter->HideMissions();
    // Saved before the level changes, because the island's side finds its mission through this
    // state.
    _missionGenerator->SaveMissionAndHomeSceneIndexes(_missionPresenter->LoadMissionIndex(), Game().CityLoadState.ActiveCityIndex);
    // The flag dates from OnStart, before a first offer was stored, so later starts with a saved
    // offer skip the cinematic.
    if (_isFirstTimeOnMission && !_config.IntroCinematicId.empty()) {
        Undo hold = TimelineCinematicService::HoldPlay();
        co_await Services::Get<TimelineCinematicService>().PlayCinematic(_config.IntroCinematicId, true, false);
    }
    Services::Get<CityLoadService>().ChangeAndRunCity(_missionGenerator->GetMissionLevelIndex());
}

Routine RobberyMissionsService::ReviveRoutine() {
    _isPlayerDead = true;
    if (!co_await _revivePopupPresenter->RunRoutine(true)) {
        // The gains were already taken from the wallet, so clearing the map forfeits them.
        _rewardsOnMission.clear();
        ExitFromMission(false);
        co_return;
    }
    auto& life = Services::Get<PlayerLifeLoop>();
    // Lifted for this one revival and blocked again afterwards, so that the next death also comes
    // to the popup.
    life.UnBlockedReviving();
    while (life.IsReviving()) co_await NextFrame();
    life.BlockedReviving();
    // Cleared last: any earlier, OnUpdate could still find the player dead and start another
    // revival.
    _isPlayerDead = false;
}

Routine RobberyMissionsService::ExitRoutine() {
    _isExiting = true; // from here on gains stay in the wallet
    UISystem::Get<UIResourceFeedback>().SetTracking(false); // it has counted the haul already
    // The loop walks the map that was moved out, while the AmountChanged handler fills the emptied
    // member. Looping over the member itself would change it during the iteration.
    for (const auto& [type, amount] : std::exchange(_rewardsOnMission, {})) // which counts them anew
        Services::Get<ResourceService>().Add(type, amount);
    _missionGenerator->CompleteCurrentMission(); // after the payout, so that one save holds both
    _rewardPresenter->SetRewards(_rewardsOnMission);
    _rewardPresenter->Show();
    while (_rewardPresenter->IsActive() && !_rewardPresenter->IsRewardChosen()) co_await NextFrame();
    bool isWatched = false;
    // The wait ends on a click on either button. Closing leaves this false, and the player goes
    // home with the plain reward.
    if (_rewardPresenter->IsRewardChosen()) {
        const std::string placement(RewardedVideoPlacements::RobberyMissionsDouble);
        if (Services::Get<IRewardedVideoService>().IsVideoAvailable()) isWatched = co_await WatchRewardedVideo(placement, placement);
        Services::Get<AnalyticsService>().SendRewardedAdInteraction(placement, placement);
    }
    _rewardPresenter->Hide();
    ExitFromMission(isWatched);
}

void RobberyMissionsService::ExitFromMission(bool isMultipliedReward) {
    // Must come before the bonus below: the AmountChanged handler then ignores those gains instead
    // of changing _rewardsOnMission while the loop walks it.
    _isLoadingScene = true;
    SetMissionRules(false);
    Services::Get<PlayerLifeLoop>().UnBlockedReviving();
    if (_battleActivator) _battleActivator->StopAllActivities();
    // With a multiplier of 2, a haul of 300 adds 300 * (2 - 1), for 600 in total.
    if (isMultipliedReward) // the player has the plain reward since the exit was reached
        for (const auto& [type, amount] : _rewardsOnMission)
            Services::Get<ResourceService>().Add(type, amount * (_config.RewardMultiplier - 1));
    // After ExitRoutine the index is already -1, so this only requests a save that includes the
    // bonus. HomeCityIndex is left alone and can still be read for the next line.
    _missionGenerator->CompleteCurrentMission(); // also after a death
    Services::Get<CityLoadService>().ChangeAndRunCity(GetHomeCityIndex());
}

} // namespace Vantor
