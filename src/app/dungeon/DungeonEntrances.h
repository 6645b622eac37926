#pragma once

#include "core/Core.h"
#include "core/utility/Reward.h"
#include "world/buildings/AreaChecker.h"
#include "world/levels/LevelType.h"

namespace Vantor {

// The visible entrance of a dungeon, with the area that triggers it.
class DungeonEntranceView final : public Component {
public:
    bool IsPointInEntranceArea(Vector3 worldPoint) const { return _entranceAreaChecker->Contains(worldPoint); }

    Object& OverheadPivot() const { return *_overheadPivot; }

    void SetOpened(bool isOpened);

    static void Describe(Describer<DungeonEntranceView>& type) {
        type.Fields<&DungeonEntranceView::_entranceAreaChecker, &DungeonEntranceView::_overheadPivot, &DungeonEntranceView::_opened,
            &DungeonEntranceView::_closed>();
    }

private:
    Ref<AreaChecker> _entranceAreaChecker;
    Ref<Object> _overheadPivot, _opened, _closed; // the last two are shown by turns
};

struct DungeonConfig {
    float CooldownInMinutes = 0; // after each run
    std::vector<Reward> Rewards; // resources, for a completed run
    const DungeonEntranceView* EntranceView = nullptr;
};

// Marks the place of a dungeon entrance in a city.
class DungeonEntranceSpawnPoint final : public Component {
public:
    Vantor::LevelType LevelType = Vantor::LevelType::Dungeon; // where it leads

    static void Describe(Describer<DungeonEntranceSpawnPoint>& type) { type.Fields<&DungeonEntranceSpawnPoint::LevelType>(); }
};

// Puts an entrance on every active spawn point, and finds the entrance at a position.
class DungeonEntranceSpawner {
public:
    void Init(const DungeonEntranceView& prefab);

    void SetOpened(bool isOpened);
    const DungeonEntranceSpawnPoint* FindEntranceAt(Vector3 point) const;
    DungeonEntranceView* FindNearestView(Vector3 point, float reach) const; // the last one wins a tie
    Vector3 GetEntrancePosition() const; // of the first entrance; throws InvalidOperation if there is none

private:
    OrderedMap<Ref<DungeonEntranceSpawnPoint>, Ref<DungeonEntranceView>> _spawnedEntranceViews;
};

} // namespace Vantor
