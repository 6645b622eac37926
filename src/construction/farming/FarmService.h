#pragma once

#include "bandits/battle_areas/IBattleAreaHandler.h"
#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/scene/Scenes.h"
#include "units/character/PlayerHooks.h"
#include "world/streaming/SceneReceivers.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Vantor {

class FarmBlockerService;
class FarmNavigationPresenter;
class FarmSpawnPoint;
class FarmSpawner;
class FarmUnitView;
class Player;

// Where a quest points to show a node.
struct FarmTarget {
    Vector3 Position;
    float PointerHeightOffset = 0; // m
};

// The sector in which the bat looks for nodes. Angles are degrees from the forward direction.
struct FarmSearch {
    Vector3 Position;
    Vector2 Forward;
    float Distance = 0, AngleStart = 0, AngleEnd = 0;
};

// Owns the resource nodes of the level: the boxes, bins and wrecks that the bat or a car breaks. Levels count from 0.
class FarmService final : public Owner,
                          public IService,
                          public ISceneReceiver,
                          public ISceneContent,
                          public IBattleAreaHandler,
                          public IStart,
                          public IUpdate,
                          public IPlayerCreated {
public:
    FarmService();
    ~FarmService() override;

    void OnStart() override;
    void OnUpdate() override;
    void OnPlayerCreated(Player& player) override;
    void AddScene(Scene scene) override;
    void SetSceneActive(Scene scene, bool isActive) override;
    Undo SetFarmable(bool farmable); // false: no node can be broken until the Undo

    void Enter(BattleArea&) override { _fight = SetFarmable(false); }

    void Exit(BattleArea&) override { _fight.Now(); }

    // For the bat and for cars. While farming is off, both searches leave the list as it is.
    void FindTargets(std::vector<Ref<FarmUnitView>>& hitTargets, const FarmSearch& search) const;
    void FindTargetsFast(std::vector<Ref<Object>>& hitTargets, const FarmSearch& search) const;
    int GetLevel(const FarmUnitView& target) const;
    int GetMinLevel(std::span<const Ref<FarmUnitView>> targets) const; // 10000 for an empty list
    std::optional<ResourceType> TryGetRewardResourceType(const FarmUnitView& target, std::span<const ResourceType> bonusDamageTypes) const;

    // For quests. These also know the nodes of level parts that are switched off.
    bool IsFarmable(ResourceType resourceType) const;
    // Appends the standing nodes whose first reward is the resource, without those in a locked blocker zone.
    void GetNearTargets(ResourceType resourceType, std::vector<FarmTarget>& targets, int maxLevel) const;
    FarmTarget GetFarmSpawnPoint(std::string_view id) const; // an unknown id throws
    bool IsFarmed(std::string_view id) const; // saved as broken

    void SpawnFarmItems(std::span<const std::string> ids); // of manual points; they appear within ten frames
    // For a resource that has no source left: brings back its nearest manual node that is out of sight.
    void RenewSource(ResourceType resourceType, int maxLevel);
    FarmUnitView* FindNode(std::string_view id) const; // spawned and not destroyed yet

    bool Exist(std::string_view id) const { return FindNode(id); } // not used in this city

    bool IsFarmedSpawnable(std::string_view id) const; // the node is broken or not spawned
    void SetOutlinesNormal(ResourceType type);
    void SetOutlinesYellow(ResourceType type, int toolLevel);
    void SetIgnoreDistance(bool ignore);
    void SetCullEnabled(const std::string& id, bool enabled);

private:
    Own<FarmBlockerService> _blockers;
    Own<FarmNavigationPresenter> _presenter;
    Own<FarmSpawner> _spawner;
    Ref<Player> _player;
    Holds _farmingBans;
    Undo _fight;
};

} // namespace Vantor
