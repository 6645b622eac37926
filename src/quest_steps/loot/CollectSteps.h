#pragma once

#include "platform/time/Routine.h"
#include "quests/steps/Segment.h"
#include "story/LastingSteps.h"
#include "story/LootConfigs.h"

#include <string_view>

namespace Vantor {

// Offers a battle area's chest. Completes whether or not the chest was opened in time.
class OpenLootChest final : public RoutineSegment<OpenLootChestConfig>, public IQuestsViewHandler {
public:
    using RoutineSegment::RoutineSegment;
    std::string_view GetQuestAnnouncerText() const override;

private:
    Routine Run() override;
};

// Drops an item, out of the last bandit if asked, and puts a backpack on the player who picks it up.
class DropAndLootBackpack final : public RoutineSegment<DropAndLootBackpackConfig>, public ISegmentDataReceiver<LatestDeathPointData> {
public:
    using RoutineSegment::RoutineSegment;

    void SetData(LatestDeathPointData data) override { _deathPoint = data.Value; }

private:
    Routine Run() override;

    Vector3 _deathPoint; // zero: no bandit has died
};

class DestroyBackpack final : public InstantSegment<DestroyBackpackConfig> {
public:
    using InstantSegment::InstantSegment;

private:
    void Act() override;
};

// Spawns an item for the player to pick up. Only a bat is granted; other rewards are for show.
class LootCollectable final : public RoutineSegment<LootCollectableConfig>, public IDebugSkip {
public:
    using RoutineSegment::RoutineSegment;
    void DebugSkip() override;

private:
    Routine Run() override;
};

// Leads the player to a one-time segment of BattleAreaFlowService and waits for its end.
class WaitForLootCollectable final : public Segment<WaitForLootCollectableConfig>, public IDebugSkip {
public:
    using Segment::Segment;

    void Start() override;
    QuestStatus GetStatus() const override;
    void DebugSkip() override;
};

class SetCollectableReward final : public InstantSegment<SetCollectableRewardConfig>, public IQuestsViewHandler {
public:
    using InstantSegment::InstantSegment;

    std::string_view GetQuestAnnouncerText() const override { return {}; }

private:
    void Act() override;
};

} // namespace Vantor
