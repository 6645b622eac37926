#pragma once

#include <cstdint>
#include <string>

namespace Vantor {

// Handles for battle areas and their spawn points, valid whether or not their part is loaded. BattleAreaActivityDataService assigns them
// once per level; `{}` is none.
enum class BattleAreaActivityHandle : uint32_t {};
enum class BattleAreaHandle : uint32_t {};
enum class BanditSpawnGroupHandle : uint32_t {};
enum class BanditSpawnPointHandle : uint32_t {};

// Where a group stands in its activity. Placements join the handles to the scene's components.
struct BanditSpawnGroupPlacement {
    std::string ActivityId;
    int LayoutIndex = 0;
    int GroupIndexInLayout = 0;

    bool operator==(const BanditSpawnGroupPlacement&) const = default;
};

struct BanditSpawnPointPlacement {
    BanditSpawnGroupPlacement GroupPlacement;
    int PointIndexInGroup = 0;

    bool operator==(const BanditSpawnPointPlacement&) const = default;
};

} // namespace Vantor
