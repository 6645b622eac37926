#pragma once

#include "bandits/battle_areas/IBattleAreaHandler.h"
#include "bandits/spawning/BanditKillContext.h"
#include "core/services/EventBuffer.h"
#include "navigation/guidance/GuidanceMark.h"
#include "platform/time/Routine.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Vantor {

struct BanditNpcContext;

// One fight against some groups of an activity: counts the kills, guides the player, works the area's door and watches for the player's
// death. Its owner polls it and decides when the fight is over: Start, PrepareRoutine, then CompleteRoutine and Stop, or Stop alone.
class KillBanditGroupsCore final : public Owner, public IBattleAreaHandler {
public:
    struct Settings {
        bool ShouldShowTutorial = false; // release to shoot
        NavigationLayer Layer{};
        NavigationType Type = NavigationType::QuestLine;
        bool IsGroupCenterPointNavigationEnabled = false; // the far target, and the near markers on the minimap
        bool AreBanditsPointed = false;
        std::string CameraAnchorId{}; // empty: no look at the start
    };

    KillBanditGroupsCore(BattleAreaActivityHandle activity, std::span<const BanditSpawnGroupHandle> groups, Settings settings);

    void Start(); // begins to watch for the player's death
    Routine PrepareRoutine();
    Routine CompleteRoutine();
    void Stop(); // leaves the door as it is

    int GetPointCount() const { return int(_points.size()); }

    int GetKillCount() const; // bandits that are culled or have not spawned yet count as alive
    Vector3 GetCenter() const; // of the box around the spawn points
    std::optional<Vector3> FlushLatestBanditDeathPoint(); // none: no bandit of the groups has died since the last call
    const BanditNpcContext* TryGetSpawnedBossData() const; // the first living boss

    void UpdateNavigationIfNeeded(); // puts the near markers on the bandits that are alive now
    void SetFarNavigationEnabled(bool isEnabled);
    void SetNavigationLayer(NavigationLayer layer, NavigationType type); // for what is shown from now on

    bool Entered() const { return _entered; }

    bool Died() const { return _died; }

    void Enter(BattleArea& area) override;
    void Exit(BattleArea& area) override;

private:
    Routine WatchPlayerDeath();
    Routine LookAtAnchor();
    BattleArea* FindArea() const;
    const BanditNpcContext* FindAlive(BanditSpawnPointHandle point) const;
    void SetDoorOpened(bool isOpened);
    void RefreshFarNavigation();
    void SetNearNavigationActive(bool isActive);
    void EndGuidance();

    BattleAreaActivityHandle _activity;
    std::vector<BanditSpawnGroupHandle> _groups;
    std::vector<BanditSpawnPointHandle> _points; // of all groups, in order
    Settings _settings;

    EventBuffer<BanditKillContext> _killEventBuffer;
    Undo _killListening, _pointers;
    GuidanceMark _farTarget;
    NavigationLayer _nearLayer;
    std::vector<Ref<Object>> _targetedEnemies;
    RoutineHandle _deathWatch, _tutorial;
    bool _isPrepared = false, _isFarNavigationEnabled = false, _isNearNavigationActive = false, _entered = false, _died = false;
};

} // namespace Vantor
