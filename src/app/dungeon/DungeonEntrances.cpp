/*
 * Puts a copy of the entrance prefab at each active spawn point and keeps them in pairs, so that a
 * search by position can answer with either the point or its view. Init must come first: until
 * then the searches find nothing and GetEntrancePosition throws.
 */
#include "app/dungeon/DungeonEntrances.h"

#include "platform/scene/Scenes.h"

namespace Vantor {

void DungeonEntranceView::SetOpened(bool isOpened) {
    _opened->SetActive(isOpened);
    _closed->SetActive(!isOpened);
}

void DungeonEntranceSpawner::Init(const DungeonEntranceView& prefab) {
    std::vector<DungeonEntranceSpawnPoint*> points;
    Scenes::FindAll(points, Inactive::Skip);
    for (DungeonEntranceSpawnPoint* point : points) {
        DungeonEntranceView& view = Clone(prefab, point->GetObject().Parent());
        view.GetObject().SetPose(point->GetObject().GetPose());
        _spawnedEntranceViews.Add(*point, view);
    }
}

void DungeonEntranceSpawner::SetOpened(bool isOpened) {
    for (const auto& [spawnPoint, view] : _spawnedEntranceViews) view->SetOpened(isOpened);
}

const DungeonEntranceSpawnPoint* DungeonEntranceSpawner::FindEntranceAt(Vector3 point) const {
    // Where areas overlap, the first in the table's order is returned.
    for (const auto& [spawnPoint, view] : _spawnedEntranceViews)
        if (view->IsPointInEntranceArea(point)) return spawnPoint.Get();
    return nullptr;
}

DungeonEntranceView* DungeonEntranceSpawner::FindNearestView(Vector3 point, float reach) const {
    DungeonEntranceView* nearest = nullptr;
    for (const auto& [spawnPoint, view] : _spawnedEntranceViews) {
        float distance = Distance(spawnPoint->GetObject().Position(), point);
        if (distance > reach) continue;
        // The reach shrinks to the best distance so far. With a reach of 10 and entrances at 6, 8
        // and 3, 6 is taken, 8 refused and 3 wins.
        reach = distance;
        nearest = view.Get();
    }
    return nearest;
}

Vector3 DungeonEntranceSpawner::GetEntrancePosition() const {
    if (_spawnedEntranceViews.empty()) throw InvalidOperation("This level has no dungeon entrance");
    return _spawnedEntranceViews.begin()->Key->GetObject().Position();
}

} // namespace Vantor
