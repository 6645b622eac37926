/*
 * Spawns bandits for the active requests near the player and removes them when they die or are
 * culled. Update passes turn requests into contexts, stored by spawn point and also found by
 * character. Late update reports new deaths, starts their routines and then culls. A kill drops
 * the request, while culling leaves it, so a culled bandit is spawned again once its point is back
 * in reach. Both ways end in DestroyBanditContext, which undoes what Instantiate registered.
 */
#include "bandits/spawning/BanditsNpcService.h"

#include "bandits/battle_areas/BattleAreaActivityMinimapIconsPresenter.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/battle_areas/SceneBattleAreaActivities.h"
#include "bandits/spawning/BanditConfig.h"
#include "bandits/spawning/BanditFactory.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "bandits/spawning/BossHpBarsPresenter.h"
#include "core/utility/ArrayExtensions.h"
#include "core/utility/CollectionExtensions.h"
#include "navigation/guidance/NavigationService.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/CharacterDeathService.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"
#include "world/culling/UpdatesCullingService.h"
#include "world/streaming/LevelStreamingService.h"

namespace Vantor {

BanditsNpcService::BanditsNpcService()
    : _activityMinimapIconsPresenter(Make<BattleAreaActivityMinimapIconsPresenter>()), _bossHpBarsPresenter(Make<BossHpBarsPresenter>()) {}

BanditsNpcService::~BanditsNpcService() = default;

void BanditsNpcService::OnStart() {
    Services::Get<BattleAreaService>().AddBattleAreaHandler(*_activityMinimapIconsPresenter);
    ShowMinimapIcons();
}

void BanditsNpcService::OnUpdate() {
    if (ShouldUpdateSpawn()) UpdateSpawn();
    _bossHpBarsPresenter->Update();
}

void BanditsNpcService::OnLateUpdate() {
    // Deaths go first. A dead bandit that was culled before this step would never be reported as a
    // kill, and its request would bring it back.
    AnimateNpcDeathIfNeeded();
    CullNpc();
}

// Which requests are active depends on the loaded points, so a scene change calls for a rebuild.
void BanditsNpcService::SetSceneActive(Scene, bool) { _spawnRequestProvider->SetDirty(); }

void BanditsNpcService::SetBehaviourRunEnabled(BanditSpawnPointHandle pointHandle, bool isEnabled) {
    // Read only at the moment of spawning; a bandit that already stands there is not started or
    // stopped by this.
    SetContained(_behaviourRunSkippedPointHandles, pointHandle, !isEnabled);
}

void BanditsNpcService::SetActivityCullingEnabled(BattleAreaActivityHandle activityHandle, bool isEnabled) {
    for (BanditSpawnPointHandle point : _activityDataService->GetAllPointHandles(activityHandle))
        SetContained(_cullingDisabledPointHandles, point, !isEnabled);
}

// Only the address is kept, so a buffer must be removed before it is destroyed.
void BanditsNpcService::AddKillEventBuffer(EventBuffer<BanditKillContext>& buffer) { _killEventBuffers.push_back(&buffer); }

void BanditsNpcService::RemoveKillEventBuffer(EventBuffer<BanditKillContext>& buffer) { RemoveFirst(_killEventBuffers, &buffer); }

// Spawning

// Passes are rarer for a player who travels fast.
bool BanditsNpcService::ShouldUpdateSpawn() const {
    constexpr float farMove = 5; // metres since the last pass
    auto& playerService = Services::Get<PlayerService>();
    if (!playerService.HasPlayer()) return Clock::Frame() % 5 == 0;
    // The distance counts from the last pass. After a pass at frame 32, a player 3 metres away at
    // frame 37 gets the next one there, since 37 % 5 is 2. At 6 metres the period is 30, 37 % 30
    // is 7, and the pass waits until frame 62 if he stays that far away.
    int period = Distance(playerService.Player().Position(), _prevPlayerPosition) < farMove ? 5 : 30; // frames
    return Clock::Frame() % period == 2;
}

void BanditsNpcService::UpdateSpawn() {
    auto& playerService = Services::Get<PlayerService>();
    if (playerService.HasPlayer()) _prevPlayerPosition = playerService.Player().Position();

    for (const BanditSpawnRequest& request : _spawnRequestProvider->GetActive()) {
        // The request lasts as long as the bandit lives, so most passes meet points that are
        // already taken.
        if (IsBanditSpawned(request.PointHandle)) continue;
        // Comes before the culling test, so the icon also shows for bandits that are too far away
        // to be spawned.
        _activityMinimapIconsPresenter->SetIconShowing(_activityDataService->GetActivityHandle(request.PointHandle), true);
        if (!playerService.HasPlayer() || IsCulled(request.Point->Position(), request.PointHandle)) continue; // behaviours need the player
        BanditNpcContext& context = Instantiate(request);
        // Runs last, because a behaviour finds its group and spawn point through the finished
        // context.
        if (!_behaviourRunSkippedPointHandles.Contains(request.PointHandle)) context.Behaviour->Run();
    }

    // Leaving an area shows its icon, also when it has been cleared.
    for (const auto& entry : _activityMinimapIconsPresenter->Icons())
        if (_spawnRequestProvider->CountRequested(_activityDataService->GetAllPointHandles(entry.Key)) == 0)
            RefreshAreaMinimapIcons(entry.Key);
}

bool BanditsNpcService::IsCulled(Vector3 position, BanditSpawnPointHandle pointHandle) const {
    // The order of the tests matters. Inside the entered active area nothing is culled, whatever
    // the later tests would say. Elsewhere an unloaded world always culls, and switching off
    // culling for a point lifts only the last test. Spawning asks with the point's position,
    // culling later with the bandit's own.
    if (Services::Get<BattleAreaService>().IsPointInsideEnteredActiveArea(position)) return false;
    if (!Services::Get<LevelStreamingService>().IsWorldPointLoaded(position)) return true;
    return !Services::Get<UpdatesCullingService>().ShouldBeUpdated(position) && !_cullingDisabledPointHandles.Contains(pointHandle);
}

BanditNpcContext& BanditsNpcService::Instantiate(const BanditSpawnRequest& request) {
    Scope scope("BanditsNpcService.Instantiate");
    BanditSpawnPoint& point = *request.Point;
    BanditSpawnPointHandle handle = request.PointHandle;
    const Character& prefab = request.PrefabMaybe ? *request.PrefabMaybe : point.Prefab();
    const BanditConfig& config = request.ConfigMaybe ? *request.ConfigMaybe : point.BanditConfig();
    // An override moves the bandit but keeps the point's rotation.
    Pose pose{request.SpawnPositionOverride.value_or(point.Position()), point.Rotation()};

    BanditNpcContext& context = _spawnedNpcContexts.Add(handle,
        _banditFactory->Instantiate(prefab, config, pose, request.Level, point.HasHitRewards(), point.IsBoss(), request.ModifierConfigs));
    context.SpawnPoint = point;
    // BanditsGroupService compares this handle to find the members of a group.
    context.SpawnGroupHandle = _activityDataService->GetGroupHandle(handle);
    context.GangType = Services::Get<SceneBattleAreaActivities>().GetGangType(point);
    Character& character = *context.Character;
    // Points into the table of spawned contexts, so the two entries must be removed together.
    _contextsByCharacter[character] = &context;

    if (point.IsBoss()) _bossHpBarsPresenter->AddBossPresenter(*context.Behaviour, character, point);
    if (!point.IdleAnimations().empty()) character.Animator().OverrideIdleAnimation(*GetRandom(point.IdleAnimations()));
    AddGuidance(handle, context);
    _activityMinimapIconsPresenter->SetIconShowing(_activityDataService->GetActivityHandle(handle), true);
    return context;
}

// Dying and vanishing

void BanditsNpcService::AnimateNpcDeathIfNeeded() {
    for (auto& [handle, context] : _spawnedNpcContexts) {
        // The started flag keeps a body that is still being presented from being reported a second
        // time.
        if (context.IsDeathStarted() || !_characterUnitService->IsDead(*context.Character)) continue;
        // Filled before the death routine starts, because that routine removes the unit and in the
        // end the whole context.
        BanditKillContext kill{context.Character->Position(), context.GangType,
            context.SpawnPoint->BanditConfig().RewardConfig.value_or(nullptr), context.Level, handle};
        for (EventBuffer<BanditKillContext>* buffer : _killEventBuffers) buffer->Add(kill);
        _bossHpBarsPresenter->RemoveBossPresenter(*context.Behaviour);
        // The handle lets DestroyBandits stop the routine when the bandit is removed early.
        context.Dying = StartRoutine(DeathRoutine(handle));
    }
}

// Runs on this service, so that the point is freed even if the body is switched off early.
Routine BanditsNpcService::DeathRoutine(BanditSpawnPointHandle pointHandle) {
    // This reference is used again after the wait, so whoever removes the context meanwhile must
    // stop the routine first.
    BanditNpcContext& context = _spawnedNpcContexts.Get(pointHandle);
    // From here on FindAlive and the culling pass over this bandit, so its body stays until the
    // presentation ends.
    context.SetDeathStarted();
    RemoveGuidance(pointHandle, context);
    Routine presentation = Services::Get<CharacterDeathService>().CreateDeathRoutine(*context.Character); // reads the unit's last hit
    _characterUnitService->RemoveUnit(*context.Character);
    // Needs the started flag set above, or the dying bandit would keep its own icon showing. With
    // another bandit of the activity alive the icon stays.
    RefreshAreaMinimapIcons(_activityDataService->GetActivityHandle(pointHandle));
    // Done before the wait, so the point counts as beaten while the body still lies there. It also
    // has to precede the removal of the context, or the free point would get a new bandit.
    _spawnRequestProvider->TrackKill(pointHandle);
    co_await StartRoutine(std::move(presentation));
    DestroyBanditContext(pointHandle, context);
}

template <class F> void BanditsNpcService::DestroyAliveBanditsIf(F isChosen) {
    // The handles are collected first, because destroying a bandit removes it from the table that
    // this loop walks.
    std::vector<BanditSpawnPointHandle> chosen;
    for (const auto& [handle, context] : _spawnedNpcContexts)
        if (!context.IsDeathStarted() && isChosen(handle, *context.Character)) chosen.push_back(handle);
    DestroyBandits(chosen);
}

void BanditsNpcService::CullNpc() {
    DestroyAliveBanditsIf([this](BanditSpawnPointHandle point, const Character& bandit) { return IsCulled(bandit.Position(), point); });
}

void BanditsNpcService::DestroyAliveBandits() {
    // The requests stay, so the next pass may spawn these bandits again unless the request
    // provider is cleared as well.
    DestroyAliveBanditsIf([](BanditSpawnPointHandle, const Character&) { return true; });
}

void BanditsNpcService::DestroyAliveBandits(BattleAreaActivityHandle activityHandle) {
    DestroyAliveBanditsIf(
        [&](BanditSpawnPointHandle point, const Character&) { return _activityDataService->GetActivityHandle(point) == activityHandle; });
}

void BanditsNpcService::DestroyBandits(std::span<const BanditSpawnPointHandle> pointHandles) {
    for (BanditSpawnPointHandle handle : pointHandles) {
        BanditNpcContext* context = _spawnedNpcContexts.Find(handle);
        // Bandits earlier in the list are already gone when this throws. A handle listed twice
        // also ends here.
        if (!context) throw InvalidOperation("No bandit stands at this spawn point");
        // A death routine that went on would use a context that no longer exists.
        context->Dying.Stop();
        DestroyBanditContext(handle, *context);
    }
}

void BanditsNpcService::DestroyBanditContext(BanditSpawnPointHandle pointHandle, BanditNpcContext& stored) {
    // Moved out first, since removing the table entry ends the stored context while the steps
    // below still need it. With both entries gone, lookups during the teardown no longer find the
    // bandit.
    BanditNpcContext context = std::move(stored);
    _spawnedNpcContexts.Remove(pointHandle);
    _contextsByCharacter.Remove(context.Character);
    RemoveGuidance(pointHandle, context);
    // After a death the routine has already made this call; for a culled bandit it is the first.
    // The factory expects the unit to be removed before it takes the bandit apart.
    _characterUnitService->RemoveUnit(*context.Character);
    context.Behaviour->Stop();
    _banditFactory->Destroy(context);
    _bossHpBarsPresenter->RemoveBossPresenter(*context.Behaviour);
}

// Queries

Character& BanditsNpcService::GetSpawnedCharacter(BanditSpawnPointHandle pointHandle) const {
    // A dying bandit is still returned until its context is destroyed.
    const BanditNpcContext* context = TryGetSpawnedNpcContext(pointHandle);
    if (!context) throw OutOfRange("pointHandle");
    return *context->Character;
}

const BanditNpcContext* BanditsNpcService::FindAlive(BanditSpawnPointHandle pointHandle) const {
    const BanditNpcContext* context = TryGetSpawnedNpcContext(pointHandle);
    // Goes by the started flag, not by health, so a bandit killed this frame counts as alive until
    // late update starts its death.
    return context && !context->IsDeathStarted() ? context : nullptr;
}

int BanditsNpcService::GetGroupAliveCount(BanditSpawnGroupHandle groupHandle) const {
    return int(std::ranges::count_if(_activityDataService->GetPointHandles(groupHandle), [this](auto point) { return FindAlive(point); }));
}

bool BanditsNpcService::IsAnyBanditFromActivityAlive(BattleAreaActivityHandle activityHandle) const {
    return std::ranges::any_of(_activityDataService->GetAllPointHandles(activityHandle), [this](auto point) { return FindAlive(point); });
}

std::optional<float> BanditsNpcService::TryGetGroupHealthPercent(BanditSpawnGroupHandle groupHandle) const {
    float sum = 0;
    for (BanditSpawnPointHandle point : _activityDataService->GetPointHandles(groupHandle))
        if (const BanditNpcContext* context = FindAlive(point))
            sum += Clamp01(_characterUnitService->GetHealthPercentage(*context->Character));
    int count = GetGroupAliveCount(groupHandle);
    // The mean covers living bandits only. With one at 1.0, one at 0.5 and a third dying, it is
    // 1.5 / 2 = 0.75. A group with nobody alive gives no value instead of a division by zero.
    return count > 0 ? std::optional(sum / float(count)) : std::nullopt;
}

int BanditsNpcService::GetMaxCombatPower(BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel) const {
    // The first loaded point stands for the layout; with none loaded the result is 0.
    const BanditSpawnPoint* point = _spawnRequestProvider->GetFirst(activityHandle, layoutIndex);
    return point ? BanditFactory::GetBanditCombatPower(point->BanditConfig(), banditLevel) : 0;
}

bool BanditsNpcService::IsInKnockout(const Character& character) const {
    const BanditNpcContext* context = TryGetSpawnedNpcContext(character);
    return context && context->Behaviour->IsInKnockout();
}

bool BanditsNpcService::IsShooting(const Character& character) const {
    const BanditNpcContext* context = TryGetSpawnedNpcContext(character);
    // Having an aim line counts as shooting. A character that this service did not spawn gives
    // false.
    return context && context->Behaviour->HasAimLine();
}

void BanditsNpcService::TryKnockback(const Character& bandit, const KnockbackStateContext& knockbackStateContext) {
    const BanditNpcContext* context = TryGetSpawnedNpcContext(bandit);
    // The health test covers the time between the killing hit and the start of the death routine,
    // when the flag is not set yet.
    if (context && !context->IsDeathStarted() && !_characterUnitService->IsDead(bandit))
        context->Behaviour->TryKockout(knockbackStateContext);
}

// The minimap

void BanditsNpcService::ShowMinimapIcons() {
    _activityMinimapIconsPresenter->SetEnabled(true);
    // Only switches icons on; activities without a living bandit keep the state they have.
    for (const auto& [point, context] : _spawnedNpcContexts)
        if (!context.IsDeathStarted()) _activityMinimapIconsPresenter->SetIconShowing(_activityDataService->GetActivityHandle(point), true);
}

void BanditsNpcService::RefreshAreaMinimapIcons(BattleAreaActivityHandle activityHandle) {
    // Can also hide the icon, unlike ShowMinimapIcons. If requests remain whose bandits are not
    // spawned, the next spawn pass shows it again.
    _activityMinimapIconsPresenter->SetIconShowing(activityHandle, IsAnyBanditFromActivityAlive(activityHandle));
}

void BanditsNpcService::SetMinimapIconsBouncing(bool isBouncing) { _activityMinimapIconsPresenter->SetIconsBouncing(isBouncing); }

} // namespace Vantor
