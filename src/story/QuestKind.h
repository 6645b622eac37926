#pragma once

namespace Vantor {

enum class QuestKind { Line, Local }; // Line: the story and its loop. Local: business jobs and daily quests

} // namespace Vantor
