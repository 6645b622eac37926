#pragma once

#include "core/persistence/TimerState.h"

#include <string_view>

namespace Vantor {

// The endless loop of random quests after the last chapter.
struct LevelQuestLineLoopState {
    int CompletedBattleAreaQuestCount = 0;
    int CompletedQuestCount = 0;
    SavedList<int> RandomQuestIndexHistory; // oldest first
};

struct LevelQuestLineState {
    int ChapterIndex = 0;
    int QuestIndex = 0;
    LevelQuestLineLoopState LoopState;
    bool IsQuestPassed = false; // the main steps of the current quest are done, and its completion is being shown
};

struct QuestLineState {
    OrderedMap<int, LevelQuestLineState> StatesByCityIndex;
};

struct LocalQuestsState {
    bool TapTutorialCompleted = false;
};

struct OneTimeSegmentState {
    OrderedSet<std::string> CompletedIds;
};

struct RepeatedBattleAreaState {
    SavedText Id;
    std::optional<TimerState> StartDelay;
    std::optional<TimerState> Cooldown;
};

struct RepeatedBattleAreaStates {
    SavedList<RepeatedBattleAreaState> States;
};

struct DailyQuestSlotState {
    static constexpr bool KeepsItsPosition = true; // a null entry in a saved list becomes an empty record

    SavedText Id;
    int GivenQuestsAmount = 0;
    bool RewardPending = false;
};

struct DailyQuestsState {
    SavedList<DailyQuestSlotState> Slots;
    SavedList<std::string> CompletedOneTimeQuests;
    int TrackedQuestIndex = 0; // the slot that the player chose, or -1
    bool StashTaken = false;
    int StashTakenCount = 0;
    int StashProgress = 0;
    int64_t StashLastResettedTimestamp = 0; // unix seconds
    int QuestsCompleted = 0;

    DailyQuestSlotState* GetState(std::string_view id); // not used in this city
};

// Timed robberies on the islands.
struct RobberyMissionsState {
    struct MissionData {
        static constexpr bool KeepsItsPosition = true;

        int MissionSceneIndex = 0;
        int MissionLayout = 0;
        bool IsCompleted = false;
    };

    double LastMissionsGenerationTimeInSeconds = 0; // after midnight, local time; below 1: never
    SavedList<MissionData> CurrentMissions = nullptr;
    int CurrentMissionIndex = 0; // -1: none
    int HomeCityIndex = 0; // to return to from an island; -1: none
};

} // namespace Vantor
