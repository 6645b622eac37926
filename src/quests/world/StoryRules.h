#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/data/Content.h"

namespace Vantor {

struct ChapterConfig;

using LevelIds = OrderedMap<std::string, OrderedSet<std::string>>; // the ids in a level's scenes, by the kind of their component

// What must hold between a city's story and its scenes. Returns one text for each mistake:
// - every car, character, barrier, anchor, tour, door, district, respawn point and prop that a step names is in the level;
// - saving is switched on once, in the first quest; a barrier is opened once; a phone call has a text;
// - a quest that drives a car has it requested, and the driving lesson's car is requested in the lesson's own quest;
// - a character's text is hidden before the next one is shown.
std::vector<std::string> CheckStory(std::span<const ChapterConfig* const> chapters, const LevelIds& ids);

} // namespace Vantor
