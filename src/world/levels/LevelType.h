#pragma once

namespace Vantor {

enum class LevelType { Jail, City, Dungeon };

} // namespace Vantor
