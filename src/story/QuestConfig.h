#pragma once

#include "core/Core.h"
#include "platform/content/Content.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

struct LevelQuestLineState;
class ISegmentConfig; // the base of all step configs; SegmentFactory turns a record into a running step
using SegmentConfigs = std::vector<OneOf<ISegmentConfig>>;

// One quest: the steps before its phone message, its main steps, and the steps after its completion.
struct QuestConfig {
    std::string VisualName; // on the phone and in the quest's row
    SegmentConfigs PreSegments;
    SegmentConfigs Segments;
    SegmentConfigs PostSegments;
    std::optional<int> RequiredRespectRank; // not used in this city

    std::array<const SegmentConfigs*, 3> StepLists() const { return {&PreSegments, &Segments, &PostSegments}; } // in their order
};

struct ChapterConfig {
    std::string Id;
    int ChapterNumber = 0;
    std::string ChapterName;
    std::vector<QuestConfig> PreQuests; // pre-quests and post-quests run without a row or a phone message
    std::vector<QuestConfig> Quests;
    std::vector<QuestConfig> PostQuests;
};

struct QuestOfLine {
    const QuestConfig& Quest;
    bool IsDone;
};

// All quests of a line in their order: in each chapter its pre-quests, quests and post-quests.
std::vector<QuestOfLine> ListQuests(std::span<const ChapterConfig* const> chapters, const LevelQuestLineState& state);

// The endless random quests that follow the last chapter.
struct QuestLineLoopConfig {
    std::string Id;
    int MinBanditLevel = 0;
    int MaxBanditLevel = 0;
    std::vector<QuestConfig> RandomQuestsPool;
};

// The quest lines of all cities and dungeons.
struct QuestLineConfig {
    struct LevelBinding {
        int LevelIndex = 0;
        std::vector<const ChapterConfig*> Chapters;
        std::optional<const QuestLineLoopConfig*> LoopConfig;
    };

    std::vector<LevelBinding> ChaptersByCityIndex;
    std::vector<LevelBinding> ChaptersByDungeonIndex;

    std::span<const ChapterConfig* const> GetCityChapters(int cityIndex) const; // empty if the city has no chapters
    std::span<const ChapterConfig* const> GetDungeonChapters(int dungeonIndex) const;
    const QuestLineLoopConfig& GetLoopDefinition(int cityIndex) const; // an empty record if the city has no loop

    // For developers: logs the name of every city quest that has a step of this type, such as "UnlockDistrictConfig".
    void LogSegmentConfigPlaces(std::string_view configTypeName) const; // not used in this city
};

void Check(const QuestConfig& quest, Problems& problems); // in SegmentFactory.cpp, which knows the steps that can be played
void Check(const QuestLineConfig& config, Problems& problems);

} // namespace Vantor
