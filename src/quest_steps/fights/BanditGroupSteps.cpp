/*
 * Runs the quest steps that deal with groups of bandits: fighting them, waiting for their death,
 * staging their arrival and booking a weapon reward. The two fighting steps share
 * KillBanditsSegment and differ in how Init collects the groups. Init must therefore run before
 * Start, whose coroutine builds a fight core from those groups. While the fight lasts, GetStatus
 * asks that core, and afterwards it returns the stored status.
 */
#include "quest_steps/fights/BanditGroupSteps.h"

#include "activities/battle_areas/BattleAreaFlowService.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "core/services/CoroutineHost.h"
#include "economy/rewards/BanditKillRewardService.h"
#include "quest_steps/fights/BanditArrival.h"
#include "units/character/Character.h"
#include "units/model/CharacterUnitService.h"

#include <utility>

namespace Vantor {

template <class C> Routine KillBanditsSegment<C>::Run() {
    const C& config = this->_config;
    const SegmentContext& context = this->_context;
    // The activity is taken from the first group, so all groups must belong to the same one. An
    // empty list makes at(0) throw.
    _fight = Make<KillBanditGroupsCore>(Services::Get<BattleAreaActivityDataService>().GetActivityHandle(_groups.at(0)), _groups,
        KillBanditGroupsCore::Settings{
            config.ShouldShowTutorial, context.Layer, context.Type, config.IsNavigationEnabled, config.AreBanditsPointed, _cameraAnchorId});
    _fight->Start();
    _fight->SetFarNavigationEnabled(true);
    // Set only once _fight exists, because GetStatus then reads the core.
    _isFighting = true;
    auto onKills = [&](int kills) {
        // Remembered here and passed to FightRoutine again when the step is restarted.
        _presentedKillCount = kills;
        context.SetQuestText(_fight->GetProgressText(config.Title));
        // If no new death point is there to fetch, the previous one is kept.
        _latestBanditDeathPoint = _fight->FlushLatestBanditDeathPoint().value_or(_latestBanditDeathPoint);
    };
    co_await _fight->FightRoutine(onKills, _presentedKillCount);
    // The fight is won here, so a death of the player during CompleteRoutine can no longer turn
    // the status to Failed.
    _isFighting = false;
    this->_status = QuestStatus::Running;
    co_await _fight->CompleteRoutine();
    _fight->Stop();
    this->_status = QuestStatus::Completed;
}

template <class C> QuestStatus KillBanditsSegment<C>::GetStatus() const {
    if (!_isFighting) return this->_status;
    // Death is tested first, since a player who died in the fight has usually entered it as well.
    return _fight->Died() ? QuestStatus::Failed : _fight->Entered() ? QuestStatus::Running : QuestStatus::Standby;
}

// The kill count and the latest death point are deliberately left as they are; only the fight and
// the status are reset.
template <class C> void KillBanditsSegment<C>::Stop() {
    this->StopRoutines();
    if (_fight) _fight->Stop();
    _fight = nullptr;
    _isFighting = false;
    this->_status = QuestStatus::Standby;
}

// The template's bodies are in this file, so a further config type needs a line here and an extern
// one in the header, or it will not link.
template class KillBanditsSegment<KillBanditGroupConfig>;
template class KillBanditsSegment<KillBattleAreaActivityBanditsConfig>;

void KillBanditGroup::Init() {
    // Appends to the list, so a second call would enter each group twice.
    for (const std::string& id : _config.GroupIds) _groups.push_back(Services::Get<BattleAreaActivityDataService>().GetGroupHandle(id));
    _cameraAnchorId = _config.CameraAnchorId;
}

void KillBattleAreaActivityBandits::Init() {
    auto& data = Services::Get<BattleAreaActivityDataService>();
    auto groups = data.GetGroupHandles(data.GetActivityHandle(_config.Id), _config.LayoutIndex);
    _groups.assign(groups.begin(), groups.end());
}

void KillBattleAreaActivityBandits::DebugSkip() { BattleAreaFlowService::SaveAsCompleted(_config.Id); }

Routine KillBanditGroupWithWeaponDrop::Run() {
    auto& units = Services::Get<CharacterUnitService>();
    auto& bandits = Services::Get<BanditsNpcService>();
    BanditSpawnGroupHandle group = Services::Get<BattleAreaActivityDataService>().GetGroupHandle(_config.GroupId);
    units.Died.Subscribe(*this, [this, &bandits](Character& character) {
        if (bandits.IsBanditUnitView(&character)) _lastDeathPosition = character.Position();
    });
    // The handler holds this step, so it must be removed when the wait ends and also when the
    // routine is stopped early.
    Undo unsubscribe([&] { units.Died.Unsubscribe(*this); });
    co_await Until([&] { return !bandits.IsAnyGroupNpcAlive(group); });
}

void AppearBanditGroup::Init() {
    auto& data = Services::Get<BattleAreaActivityDataService>();
    _group = data.GetGroupHandle(_config.GroupId);
    // Happens in Init and not in Run, so that the group cannot spawn before its step begins.
    // BanditArrivalRoutine enables the points again.
    for (BanditSpawnPointHandle point : data.GetPointHandles(_group))
        Services::Get<BanditSpawnRequestProvider>().SetSpawnPointEnabled(point, false);
}

Routine AppearBanditGroup::Run() {
    constexpr float backgroundDelay = 1.5f; // seconds
    Routine arrival = BanditArrivalRoutine(_group, _config.HidingPosition, _context.Layer, _config.Instant ? backgroundDelay : 0);
    // An instant step ends at once and leaves the arrival to the CoroutineHost, where it starts
    // after 1.5 s and no longer depends on this step. Otherwise the step lasts as long as the
    // arrival, and stopping it releases the bandits early.
    if (_config.Instant)
        Services::Get<CoroutineHost>().StartRoutine(std::move(arrival));
    else
        co_await std::move(arrival);
}

void RequestBanditKillWeaponReward::Act() {
    Services::Get<BanditKillRewardService>().RequestReward(_config.GangType, _config.WeaponSpecification, _config.BanditKillCount);
}

} // namespace Vantor
