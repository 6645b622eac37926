#pragma once

#include "bandits/spawning/BanditKillContext.h"
#include "bandits/spawning/BanditNpcContext.h"
#include "bandits/spawning/EnabledFeaturesStorage.h"
#include "core/services/EventBuffer.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "world/streaming/SceneReceivers.h"

#include <optional>
#include <span>
#include <vector>

namespace Vantor {

class BanditFactory;
struct BanditSpawnRequest;
class BanditSpawnRequestProvider;
class BattleAreaActivityDataService;
class BattleAreaActivityMinimapIconsPresenter;
class BossHpBarsPresenter;
class CharacterUnitService;
struct KnockbackStateContext;
class NavigationService;

// Owns the bandits that are in the world, at most one per spawn point. It turns spawn requests into bandits near the player, removes those
// that are far away, and reports every kill.
class BanditsNpcService final : public Owner, public IService, public IStart, public IUpdate, public ILateUpdate, public ISceneContent {
public:
    using Contexts = OrderedMap<BanditSpawnPointHandle, BanditNpcContext>;

    BanditsNpcService();
    ~BanditsNpcService() override;

    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void SetSceneActive(Scene scene, bool isActive) override;

    void SetBehaviourRunEnabled(BanditSpawnPointHandle pointHandle, bool isEnabled); // for bandits that spawn later
    void SetActivityCullingEnabled(BattleAreaActivityHandle activityHandle, bool isEnabled);
    void AddKillEventBuffer(EventBuffer<BanditKillContext>& buffer); // its owner removes it, unless it lasts as long as the level
    void RemoveKillEventBuffer(EventBuffer<BanditKillContext>& buffer);

    // These include the dying, whose units are gone already.
    const Contexts& SpawnedContexts() const { return _spawnedNpcContexts; }

    bool IsBanditSpawned(BanditSpawnPointHandle pointHandle) const { return _spawnedNpcContexts.Contains(pointHandle); }

    const BanditNpcContext* TryGetSpawnedNpcContext(BanditSpawnPointHandle pointHandle) const {
        return _spawnedNpcContexts.Find(pointHandle);
    }

    const BanditNpcContext* TryGetSpawnedNpcContext(const IUnitView& unitView) const { return _contextsByCharacter.ValueOr(unitView); }

    Character& GetSpawnedCharacter(BanditSpawnPointHandle pointHandle) const; // throws OutOfRange if there is none

    bool IsBanditUnitView(const IUnitView* unitView) const { return unitView && TryGetSpawnedNpcContext(*unitView); }

    int GetGroupAliveCount(BanditSpawnGroupHandle groupHandle) const;

    bool IsAnyGroupNpcAlive(BanditSpawnGroupHandle groupHandle) const { return GetGroupAliveCount(groupHandle) > 0; }

    std::optional<float> TryGetGroupHealthPercent(BanditSpawnGroupHandle groupHandle) const; // the mean of the living, 0 to 1
    bool IsAnyBanditFromActivityAlive(BattleAreaActivityHandle activityHandle) const;
    // Not used in this city.
    int GetMaxCombatPower(BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel) const; // not loaded: 0

    bool IsInKnockout(const Character& character) const;
    bool IsShooting(const Character& character) const;
    void TryKnockback(const Character& bandit, const KnockbackStateContext& knockbackStateContext);

    // No kill is reported, and the requests stay: clear them first, or the bandits come back.
    void DestroyAliveBandits();
    void DestroyAliveBandits(BattleAreaActivityHandle activityHandle);
    void DestroyBandits(std::span<const BanditSpawnPointHandle> pointHandles);

    // The gangs' icons on the minimap
    void ShowMinimapIcons();
    void RefreshAreaMinimapIcons(BattleAreaActivityHandle activityHandle);
    void SetMinimapIconsBouncing(bool isBouncing);

    // Guidance is stored with the spawn point, and applies to whichever bandit stands there until it is withdrawn.
    void SetAlivePointed(BanditSpawnPointHandle pointHandle, bool isPointed, const NavigationLayer& layer, NavigationType type);
    void SetAlivePointed(BanditSpawnGroupHandle groupHandle, bool isPointed, const NavigationLayer& layer, NavigationType type);
    void SetAlivePointed(
        std::span<const BanditSpawnGroupHandle> groupHandles, bool isPointed, const NavigationLayer& layer, NavigationType type);
    void EnableAliveNavigationTarget(BanditSpawnPointHandle pointHandle, const NavigationLayer& layer, NavigationType type);
    void EnableAliveNavigationTarget(BanditSpawnGroupHandle groupHandle, const NavigationLayer& layer, NavigationType type);
    void EnableAliveNavigationTarget(BattleAreaActivityHandle activityHandle, const NavigationLayer& layer, NavigationType type);
    void DisableAliveNavigationTarget(BanditSpawnPointHandle pointHandle);
    void DisableAliveNavigationTarget(BanditSpawnGroupHandle groupHandle);
    void DisableAliveNavigationTarget(BattleAreaActivityHandle activityHandle);

private:
    const BanditNpcContext* FindAlive(BanditSpawnPointHandle pointHandle) const;
    bool ShouldUpdateSpawn() const;
    void UpdateSpawn();
    bool IsCulled(Vector3 position, BanditSpawnPointHandle pointHandle) const;
    BanditNpcContext& Instantiate(const BanditSpawnRequest& request);
    void AnimateNpcDeathIfNeeded();
    Routine DeathRoutine(BanditSpawnPointHandle pointHandle);
    void CullNpc();
    template <class F> void DestroyAliveBanditsIf(F isChosen);
    void DestroyBanditContext(BanditSpawnPointHandle pointHandle, BanditNpcContext& context);

    void AddGuidance(BanditSpawnPointHandle pointHandle, BanditNpcContext& context);
    void RemoveGuidance(BanditSpawnPointHandle pointHandle, BanditNpcContext& context);
    void InstantiateNavigationPointer(const BanditNpcPointerFeature& feature, BanditNpcContext& context);
    void AddNavigationTarget(const BanditNavigationTargetSpecification& spec, Character& character);
    void RemoveNavigationTarget(BanditSpawnPointHandle pointHandle, Character& character);

    Uses<BanditFactory> _banditFactory;
    Uses<BanditSpawnRequestProvider> _spawnRequestProvider;
    Uses<BattleAreaActivityDataService> _activityDataService;
    Uses<CharacterUnitService> _characterUnitService;
    Uses<NavigationService> _navigationService;

    Contexts _spawnedNpcContexts;
    OrderedMap<Ref<IUnitView>, BanditNpcContext*> _contextsByCharacter;
    OrderedSet<BanditSpawnPointHandle> _behaviourRunSkippedPointHandles, _cullingDisabledPointHandles;
    std::vector<EventBuffer<BanditKillContext>*> _killEventBuffers;
    EnabledFeaturesStorage<BanditSpawnPointHandle, BanditNpcPointerFeature> _enabledPointerState;
    OrderedMap<BanditSpawnPointHandle, BanditNavigationTargetSpecification> _navigationTargetSpecs;
    Vector3 _prevPlayerPosition; // at the last spawn pass
    Own<BattleAreaActivityMinimapIconsPresenter> _activityMinimapIconsPresenter;
    Own<BossHpBarsPresenter> _bossHpBarsPresenter;
};

} // namespace Vantor
