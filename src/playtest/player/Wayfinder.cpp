/*
 * Turns a far goal into a place to head for now. Next keeps its last answer for up to a second
 * while the goal stays put; when it plans anew, it takes the mesh's path if that is short and
 * unblocked. Otherwise it looks at the cells around the player, searches the grid and picks a
 * place on the way found. The looks fill _steps, which the search reads, and a noted obstacle
 * counts in both the path check and the looks.
 */
#include "playtest/player/Wayfinder.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Layers.h"
#include "platform/navigation/Navigation.h"
#include "platform/physics/Physics.h"
#include "platform/time/Clock.h"
#include "playtest/player/Screen.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <queue>
#include <set>

namespace Vantor {

static constexpr float Sight = 18; // m; the camera looks down on low walls, and the small map shows the houses

// The mesh ignores the gates of closed districts.
static bool HasFence(Vector3 from, Vector3 to) {
    return Physics::CastRay({from + WorldUp, Normalize(to - from)}, Distance(from, to), MaskOf(Layer::Fences)).has_value();
}

// Floor and not a plain cast, or cell 0 would be twice as wide: x = -0.5 m gives -0.25 and so cell
// -1.
Wayfinder::Cell Wayfinder::CellAt(Vector3 place) { return {int(std::floor(place.x / Size)), int(std::floor(place.z / Size))}; }

uint64_t Wayfinder::StepOf(Cell from, Cell to) {
    // The uint16_t keeps a negative number out of the other half. As the smaller number goes
    // first, {0, 0} and {1, 0} give the pair 0 and 65536 in either direction.
    auto number = [](Cell cell) { return uint64_t(uint16_t(cell.X)) << 16 | uint16_t(cell.Z); };
    return std::min(number(from), number(to)) << 32 | std::max(number(from), number(to));
}

bool Wayfinder::IsPlain(Vector3 here, Vector3 goal) {
    constexpr float reach = 4, detour = 1.2f, aside = 4; // m, times the straight way, m
    Vector3 start = Navigation::Nearest(here, reach).value_or(here), end = Navigation::Nearest(goal, reach).value_or(goal);
    if (Navigation::FindPath(start, end, {}, _corners) == PathStatus::Invalid) return true; // the last metres are straight
    for (size_t i = 1; i < _corners.size(); ++i)
        if (HasFence(_corners[i - 1], _corners[i]) || HasObstacle(_corners[i - 1], _corners[i])) return false;
    // For a goal 10 m off, the path must be shorter than 10 * 1.2 + 4 = 16 m. The fixed part lets
    // a short way bend round a corner.
    return PathLength(_corners) < Flat(goal - here).Length() * detour + aside;
}

void Wayfinder::NoteObstacle(Vector3 here, Vector3 ahead) {
    constexpr double remembered = 20; // s: it may have been a passer-by
    // One cell ahead at most, less if `ahead` is nearer. Only one obstacle is held, so this
    // replaces the last.
    _obstacle = CellAt(MoveTowards(here, ahead, Size));
    _obstacleEnd = Clock::Time() + remembered;
    // Makes Next plan again at once instead of keeping the way that led here.
    _plannedAt = -100;
}

// The end lies before the start of the game at first, so the default cell {0, 0} blocks nothing.
bool Wayfinder::IsObstacle(Cell cell) const { return cell == _obstacle && Clock::Time() < _obstacleEnd; }

bool Wayfinder::HasObstacle(Vector3 from, Vector3 to) const {
    // Samples every 0.5 m, a quarter of a cell, and not at all once the obstacle is forgotten.
    for (Vector3 at = from; at != to && Clock::Time() < _obstacleEnd; at = MoveTowards(at, to, Size / 4))
        if (IsObstacle(CellAt(at))) return true;
    return false;
}

void Wayfinder::LookAround(Vector3 here) {
    constexpr float aroundCorner = 2; // times the straight step
    constexpr int reach = int(Sight / Size);
    std::vector<Vector3> corners;
    // 1.4 m is about half the diagonal of a cell, so a cell hardly borrows ground from beyond its
    // neighbours.
    auto groundIn = [&](Cell cell) { return Navigation::Nearest(SetY(MiddleOf(cell), here.y), Size * 0.7f); };
    for (int x = -reach; x <= reach; ++x)
        for (int z = -reach; z <= reach; ++z) {
            Cell cell = CellAt(here) + Cell{x, z};
            auto from = groundIn(cell);
            // Four ways do for eight neighbours, since a step has one key for both directions.
            for (Cell way : {Cell{1, 0}, Cell{0, 1}, Cell{1, 1}, Cell{1, -1}}) {
                auto to = from ? groundIn(cell + way) : std::nullopt;
                bool isOpen = to && !HasFence(*from, *to) && !IsObstacle(cell) && !IsObstacle(cell + way);
                if (isOpen && Navigation::WalkStraight(*from, *to, {}))
                    isOpen = Navigation::FindPath(*from, *to, {}, corners) == PathStatus::Complete &&
                             PathLength(corners) < aroundCorner * Distance(*from, *to);
                // Closed steps are stored too, and a later look overwrites them. That is how a
                // step reopens after its obstacle has expired.
                _steps[StepOf(cell, cell + way)] = isOpen;
            }
        }
}

// The cells of the cheapest way, or of one that ends as near to the goal as possible. The unknown costs more than what is seen or drawn.
std::vector<Wayfinder::Cell> Wayfinder::FindWay(Cell from, Cell to, const std::vector<Vector3>& line) const {
    constexpr float unknown = 1.4f; // times its length
    constexpr size_t mostCells = 30000;

    struct Visit {
        Cell Before;
        float Cost = INFINITY;
    };

    std::map<Cell, Visit> visits;
    std::set<Cell> drawn;
    for (size_t i = 1; i < line.size(); ++i)
        for (Vector3 at = line[i - 1]; at != line[i]; at = MoveTowards(at, line[i], Size / 2)) drawn.insert(CellAt(at));
    auto left = [to](Cell cell) { return std::hypot(float(to.X - cell.X), float(to.Z - cell.Z)); };
    using Entry = std::pair<float, Cell>;
    std::priority_queue<Entry, std::vector<Entry>, std::greater<>> open;
    visits[from] = {from, 0};
    open.emplace(left(from), from);
    Cell nearest = from;
    // The grid has no edge, so without the cap a goal that is walled in would keep the search
    // going for ever.
    while (!open.empty() && nearest != to && visits.size() < mostCells) {
        auto [estimate, cell] = open.top();
        open.pop();
        float cost = visits[cell].Cost;
        // A cheaper way adds a second entry and leaves the old one in the queue. The 0.01 allows
        // for rounding.
        if (estimate > cost + left(cell) + 0.01f) continue; // reached more cheaply since
        if (left(cell) < left(nearest)) nearest = cell;
        for (int x = -1; x <= 1; ++x)
            for (int z = -1; z <= 1; ++z) {
                Cell next = cell + Cell{x, z};
                auto seen = _steps.find(StepOf(cell, next));
                // Only a step seen closed is refused, even where the map's line crosses it; an
                // unseen one just costs more.
                if (next == cell || (seen != _steps.end() && !seen->second)) continue;
                bool isKnown = seen != _steps.end() || drawn.contains(next);
                Visit& visit = visits[next];
                // An unknown diagonal step costs 1.41 * 1.4, about 1.98. No step costs less than
                // its length, so `left` never overestimates.
                float total = cost + std::hypot(float(x), float(z)) * (isKnown ? 1 : unknown);
                if (total >= visit.Cost) continue;
                visit = {cell, total};
                open.emplace(total + left(next), next);
            }
    }
    // `from` costs 0 and is never replaced, so the way back ends there. If nothing nearer was
    // found, the way is `from` alone.
    std::vector<Cell> way{nearest};
    while (way.back() != from) way.push_back(visits[way.back()].Before);
    std::ranges::reverse(way);
    return way;
}

Vector3 Wayfinder::Next(Vector3 here, Vector3 goal) {
    constexpr float sameGoal = 2, arrived = 1; // m
    constexpr double planFor = 1; // s
    bool isSame = Distance(std::exchange(_goal, goal), goal) < sameGoal && Clock::Time() - _plannedAt < planFor;
    // An empty _next means that the goal itself was the answer, which is kept as well.
    if (isSame && !(_next && Flat(*_next - here).Length() < arrived)) return _next.value_or(goal);
    _plannedAt = Clock::Time();
    _next.reset();
    if (IsPlain(here, goal)) return goal;
    LookAround(here);
    std::vector<Cell> way = FindWay(CellAt(here), CellAt(goal), Screen::MapLine(goal));
    // Stops at the first step not yet seen, as the rest of the way is a guess.
    for (size_t i = 1; i < way.size() && _steps.contains(StepOf(way[i - 1], way[i])); ++i) {
        std::optional<Vector3> place = Navigation::Nearest(SetY(MiddleOf(way[i]), here.y), Size);
        // The farthest place that is plain to reach wins. The first cell needs no such test, so
        // that there is something to head for in a tight spot.
        if (place && (i == 1 || IsPlain(here, *place))) _next = place;
    }
    return _next.value_or(goal);
}

} // namespace Vantor
