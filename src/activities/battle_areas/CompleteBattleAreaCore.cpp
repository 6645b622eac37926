/*
 * Runs one fight in a battle area: it starts the activity, follows the kills, then hands out the
 * chests and ends the activity. Run polls the fight and keeps the quest's row up to date until all
 * kills are presented. It then takes the same way out as ForceComplete, which can also be called
 * from outside to end a fight early. Stop breaks everything off without a reward.
 */
#include "activities/battle_areas/CompleteBattleAreaCore.h"

#include "activities/battle_areas/LootChestSegmentCore.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "economy/loot_chests/LootChestService.h"
#include "navigation/guidance/NavigationAssets.h"
#include "platform/content/Content.h"
#include "quests/hud/QuestViewModel.h"
#include "world/rendering/CameraSceneSetup.h"

namespace Vantor {

// Resets what an earlier run left, so the same object can be run again. With no points to reach,
// the loop is skipped and the fight completes at once.
Routine CompleteBattleAreaCore::Run(bool activateFarNavigation) {
    constexpr int pollFrames = 3;
    auto& data = Services::Get<BattleAreaActivityDataService>();
    _status = QuestStatus::Standby;
    _latestBanditDeathPoint.reset();
    _completion.reset();
    _presentedKillCount = 0;
    _activity = data.GetActivityHandle(_config.Id);
    _fight = Make<KillBanditGroupsCore>(_activity, data.GetGroupHandles(_activity, _config.LayoutIndex),
        KillBanditGroupsCore::Settings{_config.ShouldShowTutorial, _layer, _type, _config.IsNavigationEnabled, _config.AreBanditsPointed});
    Services::Get<BattleAreaActivityService>().Start(_type, _activity, _config.LayoutIndex, _config.BanditLevel);
    RefreshModel();
    co_await _fight->PrepareRoutine();
    if (activateFarNavigation) SetFarNavigationEnabled(true);

    while (_presentedKillCount < _fight->GetPointCount()) {
        co_await Frames(pollFrames);
        // Worked out anew at each poll, so the status can fall back to Standby.
        _status = _fight->Entered() ? QuestStatus::Running : QuestStatus::Standby;
        if (!_fight->TryPresentKills(_presentedKillCount)) continue;
        RefreshModel();
        // An empty answer keeps the older point, which the chest needs later.
        if (std::optional<Vector3> point = _fight->FlushLatestBanditDeathPoint()) _latestBanditDeathPoint = point;
    }
    co_await ForceComplete();
    _status = QuestStatus::Completed;
}

Routine CompleteBattleAreaCore::ForceComplete() {
    // Started once and then shared. If the fight is forced to its end while Run also gets there,
    // both wait for one completion, and the chests are not given twice.
    if (!_completion) _completion = StartRoutine(CompletionRoutine());
    // The copy stays usable even if Run resets the member in the meantime.
    RoutineHandle completion = *_completion;
    co_await completion;
}

// The activity is stopped only after the chests, as its handle is still used to find the area's
// own chest.
Routine CompleteBattleAreaCore::CompletionRoutine() {
    co_await _fight->CompleteRoutine();
    _fight->Stop();
    if (!_config.ChestId.empty()) co_await ChestsRoutine();
    Services::Get<BattleAreaActivityService>().Stop(_type, _activity);
    co_await NextFrame();
}

// First the area's own chest, then a new one between the last bandit and the camera.
Routine CompleteBattleAreaCore::ChestsRoutine() {
    constexpr float towardsCamera = 1.5f; // metres
    // The first wait yields a handle to the show, the second lasts until that show is over.
    RoutineHandle show = co_await LootChestSegmentCore::Loot(_activity, _config.ChestId, _config.BanditLevel);
    co_await show;
    // Flattened, or a camera that looks down would lift the chest off the ground. If it looks
    // along +z and the last bandit fell at z 10, the chest comes to z 8.5 and faces -z.
    Vector3 forward = Normalize(Flat(Services::Get<CameraSceneSetup>().NormalCameraBase().Forward()));
    // The centre stands in when no death was recorded, as when the fight is forced to its end
    // before the first kill.
    Vector3 point = _latestBanditDeathPoint.value_or(_fight->GetCenter()) - forward * towardsCamera;
    co_await Services::Get<LootChestService>().LootChestPresenter(_config.ChestId, _config.Id, _config.BanditLevel, point, -forward);
}

// Routines end first, so that none fills the row again. Before the first Run there is no fight,
// and only the row is cleared. After a completed fight, the fight and the activity are stopped a
// second time.
void CompleteBattleAreaCore::Stop() {
    StopRoutines();
    ClearRow();
    if (!_fight) return;
    _fight->Stop();
    Services::Get<BattleAreaActivityService>().Stop(_type, _activity);
    Services::Get<BanditsNpcService>().DisableAliveNavigationTarget(_activity);
}

// Needs the fight, which Run makes.
void CompleteBattleAreaCore::SetFarNavigationEnabled(bool isEnabled) { _fight->SetFarNavigationEnabled(isEnabled); }

// Null detaches the row. A new model is filled at once if there is a fight.
void CompleteBattleAreaCore::SetModel(QuestViewModel* model) {
    ClearRow(); // of the quest that shows the fight no longer
    _model = model;
    RefreshModel();
}

void CompleteBattleAreaCore::ClearRow() {
    if (_model) _model->HeaderElementModel.reset();
}

void CompleteBattleAreaCore::RefreshModel() {
    if (!_model || !_fight) return;
    // A full count removes the row instead of showing it: of 5 points, 4 is the last number seen.
    if (_presentedKillCount == _fight->GetPointCount()) return ClearRow();
    _model->HeaderElementModel =
        ProgressRow(Content::Only<NavigationAssets>().BanditKillIcon, _presentedKillCount, _fight->GetPointCount());
}

} // namespace Vantor
