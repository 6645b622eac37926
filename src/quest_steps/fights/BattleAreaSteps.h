#pragma once

#include "activities/battle_areas/CompleteBattleAreaCore.h"
#include "quests/steps/Segment.h"
#include "story/FightConfigs.h"
#include "story/LastingSteps.h"

#include <string_view>

namespace Vantor {

// Plays a whole fight of the main line, without a chest.
class CompleteBattleAreaActivity final : public Segment<CompleteBattleAreaActivityConfig>, public IQuestsViewHandler {
public:
    using Segment::Segment;
    void Start() override;
    void Stop() override;

    std::string_view GetQuestAnnouncerText() const override { return _config.Title; }

private:
    Routine Run();

    Own<CompleteBattleAreaCore> _core;
};

// Plays a whole fight of a business or daily quest.
class CompleteBattleAreaActivityLocalQuest final : public Segment<CompleteBattleAreaActivityLocalQuestConfig> {
public:
    using Segment::Segment;
    void Init() override;

    void Start() override { Play(_core->Run(true)); }

    void Stop() override {
        StopRoutines();
        _core->Stop();
    }

    QuestStatus GetStatus() const override { return _core->GetStatus(); }

private:
    Own<CompleteBattleAreaCore> _core;
};

class StartBattleAreaActivity final : public InstantSegment<StartBattleAreaActivityConfig> {
public:
    using InstantSegment::InstantSegment;

private:
    void Act() override;
};

class StopBattleAreaActivity final : public InstantSegment<StopBattleAreaActivityConfig> {
public:
    using InstantSegment::InstantSegment;

private:
    void Act() override;
};

// Raises or removes the walls of an area.
class BattleAreaActivityBlocker final : public InstantSegment<BattleAreaActivityBlockerConfig> {
public:
    using InstantSegment::InstantSegment;

private:
    void Act() override;
};

// Starts a one-time segment of BattleAreaFlowService.
class AddOneTimeBattleArea final : public InstantSegment<AddOneTimeBattleAreaConfig>, public IDebugSkip {
public:
    using InstantSegment::InstantSegment;
    void DebugSkip() override;

private:
    void Act() override;
};

// Leads the player to a one-time area and shows its progress. The fight itself belongs to BattleAreaFlowService.
class WaitForBattleAreaCompletion final : public Segment<WaitForBattleAreaCompletionConfig>, public IQuestsViewHandler, public IDebugSkip {
public:
    using Segment::Segment;
    void Start() override;
    void Stop() override;
    QuestStatus GetStatus() const override;
    void DebugSkip() override;

    std::string_view GetQuestAnnouncerText() const override { return _config.Title; }
};

// Ends a one-time area as soon as one of its groups has lost enough health, and heals the player.
class WaitHealthForBattleAreaCompletion final : public RoutineSegment<WaitHealthForBattleAreaCompletionConfig>,
                                                public IQuestsViewHandler,
                                                public IDebugSkip {
public:
    using RoutineSegment::RoutineSegment;
    void DebugSkip() override;

    std::string_view GetQuestAnnouncerText() const override { return _config.Title; }

private:
    Routine Run() override;
};

// Waits for the fight of a robbery mission.
class RobberyMissionBattleAreaComplete final : public RoutineSegment<RobberyMissionBattleAreaCompleteConfig>, public IQuestsViewHandler {
public:
    using RoutineSegment::RoutineSegment;

    std::string_view GetQuestAnnouncerText() const override { return _config.Title; }

private:
    Routine Run() override;
};

} // namespace Vantor
