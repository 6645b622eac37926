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

const BanditNpcContext* FindLivingBandit(BanditSpawnPointHandle point); // null if it is dead or not spawned

// One fight against some groups of an activity: counts the kills, guides the player, opens and closes the area's door and watches for the
// player's death. Its owner runs FightRoutine and CompleteRoutine, and ends every fight with Stop.
class KillBanditGroupsCore final : public Owner, public IBattleAreaHandler {
public:
    struct Settings {
        bool ShouldShowTutorial = false; // the "release to shoot" hint
        NavigationLayer Layer{};
        NavigationType Type = NavigationType::QuestLine;
        bool IsGroupCenterPointNavigationEnabled = false; // the far target, and the near markers on the minimap
        bool AreBanditsPointed = false;
        std::string CameraAnchorId{}; // the camera visits it at the start; may be empty
    };

    KillBanditGroupsCore(BattleAreaActivityHandle activity, std::span<const BanditSpawnGroupHandle> groups, Settings settings);

    void Start(); // begins to watch for the player's death, for owners that ask for Died
    Routine FightRoutine(Function<void(int kills)> onKills = {}, int presented = 0); // PrepareRoutine, and then until nobody is left
    Routine PrepareRoutine();
    Routine CompleteRoutine();
    void Stop(); // opens the door, too

    int GetPointCount() const { return int(_points.size()); }

    int GetKillCount() const; // bandits that are culled or have not spawned yet count as alive
    std::string GetProgressText(std::string_view title) const; // "TITLE 2/5", or only the title for a single bandit
    Vector3 GetCenter() const; // the center of the spawn points' bounding box
    std::optional<Vector3> FlushLatestBanditDeathPoint(); // empty if no bandit has died since the last call
    const BanditNpcContext* TryGetSpawnedBossData() const; // the first living boss; not used in this city

    void UpdateNavigationIfNeeded(); // puts the near markers on the bandits that are alive now
    bool TryPresentKills(int& presented); // if the kill count has changed: updates it and the near markers
    void SetFarNavigationEnabled(bool isEnabled);
    void SetNavigationLayer(NavigationLayer layer, NavigationType type); // for guidance shown from now on, also if there was none

    bool Entered() const { return _entered; }

    bool Died() const { return _died; }

    void Enter(BattleArea& area) override;
    void Exit(BattleArea& area) override;

private:
    Routine WatchPlayerDeath();
    Routine LookAtAnchor();
    BattleArea* FindArea() const;
    Routine CloseDoorRoutine();
    bool IsAnyBanditOutside() const;
    void SetDoorOpened(bool isOpened);
    void RefreshFarNavigation();
    void SetNearNavigationActive(bool isActive);
    void EndGuidance();
    void AnnounceVictory() const;

    BattleAreaActivityHandle _activity;
    std::vector<BanditSpawnGroupHandle> _groups;
    std::vector<BanditSpawnPointHandle> _points; // of all groups, in order
    Settings _settings;

    EventBuffer<BanditKillContext> _killEventBuffer;
    Undo _killListening, _pointers;
    GuidanceMark _farTarget;
    NavigationLayer _nearLayer;
    std::vector<Ref<Object>> _targetedEnemies;
    RoutineHandle _deathWatch, _tutorial, _closing;
    bool _isPrepared = false, _isFarNavigationEnabled = false, _isNearNavigationActive = false, _entered = false, _died = false;
};

} // namespace Vantor
