#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <compare>
#include <optional>
#include <unordered_map>
#include <vector>

namespace Vantor {

// Finds the way on foot as a person does: straight towards the goal and round what is in sight, or where the small map's line leads. What
// lies farther off counts as open until it is seen, and what was seen stays known.
class Wayfinder {
public:
    Vector3 Next(Vector3 here, Vector3 goal); // the place in sight to head for now

    void NoteObstacle(Vector3 here, Vector3 ahead); // that the mesh lacks: the player has run into it

private:
    struct Cell {
        int X = 0, Z = 0;

        Cell operator+(Cell other) const { return {X + other.X, Z + other.Z}; }

        auto operator<=>(const Cell&) const = default;
    };

    static constexpr float Size = 2; // m, of a cell

    static Cell CellAt(Vector3 place);

    static Vector3 MiddleOf(Cell cell) { return Vector3(cell.X + 0.5f, 0, cell.Z + 0.5f) * Size; }

    static uint64_t StepOf(Cell from, Cell to); // the same in both directions

    bool IsPlain(Vector3 here, Vector3 goal); // hardly longer than the straight way
    bool IsObstacle(Cell cell) const;
    bool HasObstacle(Vector3 from, Vector3 to) const;
    void LookAround(Vector3 here);
    std::vector<Cell> FindWay(Cell from, Cell to, const std::vector<Vector3>& line) const;

    std::unordered_map<uint64_t, bool> _steps; // between neighbouring cells, as last seen: true if open
    std::vector<Vector3> _corners;
    Vector3 _goal;
    std::optional<Vector3> _next;
    double _plannedAt = -100, _obstacleEnd = -100; // game times
    Cell _obstacle;
};

} // namespace Vantor
