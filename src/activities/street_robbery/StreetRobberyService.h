#pragma once

#include "activities/street_robbery/RobberyItem.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "platform/scene/Scenes.h"
#include "player/interactions/PlayerHackingPresenter.h"
#include "units/character/PlayerHooks.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

class Player;

struct ItemRobEventArgs {
    Ref<RobberyItem> Item;
    Ref<RobberySpawnPoint> SpawnPoint;
};

// Owns the cash boxes and graffiti walls of the level: starts a robbery when the player stands at one, and brings robbed ones back. Quests
// may name a point before its level part is loaded; what they asked for is applied when it is.
class StreetRobberyService final : public Owner,
                                   public IService,
                                   public ISceneReceiver,
                                   public IStart,
                                   public IUpdate,
                                   public IPlayerCreated {
public:
    void OnStart() override;
    void OnUpdate() override;
    void AddScene(Scene scene) override;
    void OnPlayerCreated(Player& player) override;
    void Unlock();

    bool IsHackingRunning() const { return _hackingPresenter->IsRunning(); }

    // For quests
    void SetRobberyPointActive(const std::string& id, bool isActive);
    void DisableAfterDelay(const std::string& id, float decalStayTime); // seconds; a pending delay stays as it is
    Vector3 GetSpawnPosition(std::string_view id) const; // an unknown id throws
    void StartQuest(const std::string& targetId);
    void StartNormal(const std::string& targetId);
    void StopQuest(const std::string& targetId);
    void SetRobberyItemProgress(const std::string& id, float value);
    RobberyItem* FindItem(std::string_view id) const;

    Event<const ItemRobEventArgs&> ItemRobbed;

    static void Describe(Describer<StreetRobberyService>& type) { type.View<&StreetRobberyService::IsHackingRunning>(); }

private:
    struct Spot {
        Ref<RobberySpawnPoint> Point;
        Ref<RobberyItem> Item; // null while a manual point is switched off
        std::optional<double> RobbedAt; // game time; set while it waits to come back
    };

    void EnsureItem(Spot& spot);
    void Respawn();
    void TryStartRobbery();
    Routine RobberyRoutine(Ref<RobberySpawnPoint> point);

    OrderedMap<Ref<RobberySpawnPoint>, Spot> _spots;
    OrderedMap<std::string, Spot*> _spotsById;
    OrderedSet<std::string> _manuallyActivatedPointIds, _questStartedTargetIds;
    OrderedMap<std::string, float> _cachedProgress, _delayedDisableTimeById;
    Own<PlayerHackingPresenter> _hackingPresenter = Make<PlayerHackingPresenter>(true);
    Ref<Player> _player;
    RoutineHandle _robbery;
    bool _isUnlocked = false;
};

} // namespace Vantor
