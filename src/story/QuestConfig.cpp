/*
 * Finds the chapters and loop bound to a level, and flattens chapters into one list of quests
 * marked as done or not. A city without a binding gets empty results, while a dungeon without one
 * throws. The spans and references handed out point into the config, so it must outlive them.
 */
#include "story/QuestConfig.h"

#include "core/persistence/QuestStates.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"

#include <algorithm>

namespace Vantor {

std::span<const ChapterConfig* const> QuestLineConfig::GetCityChapters(int cityIndex) const {
    const LevelBinding* binding = FindBy(ChaptersByCityIndex, cityIndex, &LevelBinding::LevelIndex);
    return binding ? std::span(binding->Chapters) : std::span<const ChapterConfig* const>();
}

std::span<const ChapterConfig* const> QuestLineConfig::GetDungeonChapters(int dungeonIndex) const {
    const LevelBinding* binding = FindBy(ChaptersByDungeonIndex, dungeonIndex, &LevelBinding::LevelIndex);
    if (!binding) throw InvalidOperation("No quest line for dungeon " + std::to_string(dungeonIndex));
    return binding->Chapters;
}

const QuestLineLoopConfig& QuestLineConfig::GetLoopDefinition(int cityIndex) const {
    // Static, so that the returned reference stays valid after the call.
    static const QuestLineLoopConfig none;
    const LevelBinding* binding = FindBy(ChaptersByCityIndex, cityIndex, &LevelBinding::LevelIndex);
    // The first star opens the optional and the second follows its pointer, which must not be null
    // if the optional is set.
    return binding && binding->LoopConfig ? **binding->LoopConfig : none;
}

static bool HasStepOfType(const QuestConfig& quest, std::string_view typeName) {
    for (const SegmentConfigs* steps : quest.StepLists())
        if (std::ranges::any_of(*steps, [&](const auto& step) { return step.Kind().Name() == typeName; })) return true;
    return false;
}

void QuestLineConfig::LogSegmentConfigPlaces(std::string_view configTypeName) const {
    for (const LevelBinding& binding : ChaptersByCityIndex) {
        for (const ChapterConfig* chapter : binding.Chapters) {
            auto logList = [&](const std::vector<QuestConfig>& quests, const char* list) {
                for (size_t index = 0; index < quests.size(); ++index)
                    if (HasStepOfType(quests[index], configTypeName))
                        Log(chapter->Id + list + (index < 10 ? "0" : "") + std::to_string(index));
            };
            logList(chapter->PreQuests, "_pre_");
            logList(chapter->Quests, "_main_");
            logList(chapter->PostQuests, "_post_");
        }
    }
}

std::vector<QuestOfLine> ListQuests(std::span<const ChapterConfig* const> chapters, const LevelQuestLineState& state) {
    std::pair position(std::max(state.ChapterIndex, 0), std::max(state.QuestIndex, 0)); // an edited save may hold less
    std::vector<QuestOfLine> line;
    for (int chapter = 0; chapter < std::ssize(chapters); ++chapter) {
        int index = 0;
        for (const auto* quests : {&chapters[chapter]->PreQuests, &chapters[chapter]->Quests, &chapters[chapter]->PostQuests})
            for (const QuestConfig& quest : *quests) line.push_back({quest, std::pair(chapter, index++) < position});
    }
    return line;
}

// Steps are identified by their position in the line, so a chapter must not appear in it twice.
void Check(const QuestLineConfig& config, Problems& problems) {
    for (const QuestLineConfig::LevelBinding& binding : config.ChaptersByCityIndex) {
        // Taken by reference because the next test compares addresses within the vector; a copy
        // would never match.
        for (const ChapterConfig* const& chapter : binding.Chapters) {
            if (FindBy(binding.Chapters, chapter) != &chapter) // it is also listed earlier
                problems.Add("ChaptersByCityIndex", "has " + chapter->Id + " twice in city " + std::to_string(binding.LevelIndex));
        }
    }
}

} // namespace Vantor
