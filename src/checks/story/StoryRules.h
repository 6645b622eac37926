#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/content/Content.h"

namespace Vantor {

class CheckedLevel;

using LevelIds = OrderedMap<std::string, OrderedSet<std::string>>; // the ids in a level's scenes, by the kind of their component

// Finds the steps of a level's chapters, loop and daily quests that would hang a quest or stop the level. The daily quests are played
// only in a city.
void CheckStory(const CheckedLevel& level, const LevelIds& ids);

} // namespace Vantor
