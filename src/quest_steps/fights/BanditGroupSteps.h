#pragma once

#include "activities/battle_areas/KillBanditGroupsCore.h"
#include "platform/base/Text.h"
#include "quests/steps/Segment.h"
#include "story/FightConfigs.h"

#include <string>
#include <vector>

namespace Vantor {

// Fights some groups until all their bandits are dead. Fails when the player dies.
template <class C>
class KillBanditsSegment : public Segment<C>, public IQuestsViewHandler, public ISegmentDataProvider<LatestDeathPointData> {
public:
    using Segment<C>::Segment;

    void Start() override { this->Play(Run()); }

    void Stop() override;
    QuestStatus GetStatus() const override;

    std::string_view GetQuestAnnouncerText() const override { return this->_config.Title; }

    LatestDeathPointData GetData() const override { return {_latestBanditDeathPoint}; }

protected:
    std::vector<BanditSpawnGroupHandle> _groups; // filled by Init; all of one activity
    std::string _cameraAnchorId;

private:
    Routine Run();

    Own<KillBanditGroupsCore> _fight;
    Vector3 _latestBanditDeathPoint;
    int _presentedKillCount = 0; // kept over restarts, so that a fight that was won is not fought again
    bool _isFighting = false; // until the last bandit has fallen
};

extern template class KillBanditsSegment<KillBanditGroupConfig>;
extern template class KillBanditsSegment<KillBattleAreaActivityBanditsConfig>;

// Fights the listed groups, whose layout an earlier step has started.
class KillBanditGroup final : public KillBanditsSegment<KillBanditGroupConfig> {
public:
    using KillBanditsSegment::KillBanditsSegment;
    void Init() override;
};

// Fights a whole layout, which an earlier step has started.
class KillBattleAreaActivityBandits final : public KillBanditsSegment<KillBattleAreaActivityBanditsConfig>, public IDebugSkip {
public:
    using KillBanditsSegment::KillBanditsSegment;
    void Init() override;
    void DebugSkip() override;
};

// Waits until no bandit of a group is in the world, and passes the last bandit's death position to later steps. Not used in
// this city.
class KillBanditGroupWithWeaponDrop final : public RoutineSegment<KillBanditGroupWithWeaponDropConfig>,
                                            public ISegmentDataProvider<LatestDeathPointData> {
public:
    using RoutineSegment::RoutineSegment;

    LatestDeathPointData GetData() const override { return {_lastDeathPosition}; }

private:
    Routine Run() override;

    Vector3 _lastDeathPosition;
};

// Keeps a group from spawning until the step runs, and then stages its arrival.
class AppearBanditGroup final : public RoutineSegment<AppearBanditGroupConfig> {
public:
    using RoutineSegment::RoutineSegment;
    void Init() override;

private:
    Routine Run() override;

    BanditSpawnGroupHandle _group{};
};

// Makes a bandit of a gang drop a given weapon after a number of kills. A quest has it as its last step, or a restart would book a second
// one.
class RequestBanditKillWeaponReward final : public InstantSegment<RequestBanditKillWeaponRewardConfig> {
public:
    using InstantSegment::InstantSegment;

private:
    void Act() override;
};

} // namespace Vantor
