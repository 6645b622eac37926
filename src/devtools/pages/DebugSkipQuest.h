#pragma once

#include "story/QuestConfig.h"

#include <span>

namespace Vantor {

class UIDebugGroup;

// Moves the active city's quest line to any quest. The steps on the way apply their lasting effects without being played.
// Chapters and quests count from 0 here, and only a chapter's visible quests count.
struct DebugSkipQuest {
    static void AddDebugSkipQuest(UIDebugGroup& mainPage); // the pickers and the button of the developer menu
    static void GoToQuest(int chapter, int quest); // skips, saves and reloads the city; throws OutOfRange for an unknown quest

    // Moves the position. Walking backwards undoes nothing.
    static void SkipAllQuests(std::span<const ChapterConfig* const> chapters, LevelQuestLineState& state, int chapter, int quest);
};

} // namespace Vantor
