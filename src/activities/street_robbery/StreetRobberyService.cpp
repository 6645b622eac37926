/*
 * Keeps one Spot per spawn point and moves it from robbable to robbed and back. Each frame after
 * the unlock it brings back items whose time is up, tries to start one robbery at the player's
 * position, and counts down the delayed switch-offs. RobberyRoutine then runs the robbery through
 * the hacking presenter and raises ItemRobbed for the quests. Quest calls work by id and store
 * their wishes in sets and maps, which AddScene and EnsureItem read when the point is loaded.
 */
#include "activities/street_robbery/StreetRobberyService.h"

#include "activities/street_robbery/RobberyHandlers.h"
#include "platform/base/Text.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "units/character/Player.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

void StreetRobberyService::OnStart() {
    if (Services::Get<QuestLineStateService>().IsAnyDone<UnlockStreetRobberyConfig>()) Unlock();
}

void StreetRobberyService::OnPlayerCreated(Player& player) { _player = player; }

void StreetRobberyService::Unlock() {
    _isUnlocked = true;
    // Items created before the unlock were made unrobbable by EnsureItem. Those waiting for their
    // respawn stay robbed.
    for (const auto& [point, spot] : _spots)
        if (spot.Item && !spot.RobbedAt) spot.Item->SetRobbable(true);
}

void StreetRobberyService::AddScene(Scene scene) {
    for (RobberySpawnPoint* point : scene.Components<RobberySpawnPoint>(Inactive::Include)) {
        // _spotsById keeps pointers into _spots, so entries must not change their address when
        // more are added.
        Spot& spot = _spots.Add(point, Spot{point, nullptr, std::nullopt});
        // A point with an empty id still works for ordinary robberies, but quest calls cannot find
        // it.
        if (!point->Id().empty()) _spotsById.Add(point->Id(), &spot);
        if (!point->ManualSpawn() || _manuallyActivatedPointIds.Contains(point->Id())) EnsureItem(spot);
    }
}

void StreetRobberyService::EnsureItem(Spot& spot) {
    if (spot.Item) return;
    const std::string& id = spot.Point->Id();
    RobberyItem& item = Clone(*spot.Point->Config().RobberyItem, spot.Point->GetObject().GetPose());
    spot.Item = item;
    item.SetRobbable(_isUnlocked);
    // Progress follows SetRobbable, which would otherwise hide a wall's graffiti again. Take also
    // removes the cached value, so a later item of this point does not get it.
    if (_cachedProgress.Contains(id)) item.SetProgress(_cachedProgress.Take(id));
    if (_questStartedTargetIds.Contains(id)) item.SetAsQuest();
}

// Every frame

void StreetRobberyService::OnUpdate() {
    // Before the unlock the delayed switch-offs do not count down either.
    if (!_isUnlocked) return;
    Respawn();
    TryStartRobbery();
    for (auto& [key, seconds] : _delayedDisableTimeById) {
        if ((seconds -= Clock::Delta()) >= 0) continue;
        // A copy, because Remove destroys the key that the reference names.
        std::string id = key;
        _delayedDisableTimeById.Remove(id);
        SetRobberyPointActive(id, false);
    }
}

void StreetRobberyService::Respawn() {
    for (auto& [point, spot] : _spots) {
        // Robbed at 100 with a RespawnTime of 15, an item returns in the first frame at 115 or
        // later.
        if (!spot.RobbedAt || *spot.RobbedAt + point->Config().RespawnTime > Clock::Time()) continue;
        spot.RobbedAt.reset();
        spot.Item->SetRobbable(true);
        spot.Item->SetProgress(0);
    }
}

void StreetRobberyService::TryStartRobbery() {
    if (!_player || _robbery.IsRunning()) return;
    Vector3 position = _player->Position();
    for (const auto& [point, spot] : _spots) {
        // A pending switch-off blocks the point, so a freshly sprayed wall cannot be started again
        // while its graffiti stays.
        if (!spot.Item || spot.RobbedAt || !spot.Item->IsInside(position) || _delayedDisableTimeById.Contains(point->Id())) continue;
        // A wall stops the player in mid-run. A cash box waits for the stick's release: it would fail in its first frame.
        if (point->Config().Spraying ? _hackingPresenter->IsPlayerAble() : _hackingPresenter->IsRunRelevant())
            _robbery = StartRoutine(RobberyRoutine(point));
        // The first matching spot ends the search even if the player is not able to start yet, so
        // overlapping areas are served in map order.
        return;
    }
}

Routine StreetRobberyService::RobberyRoutine(Ref<RobberySpawnPoint> point) {
    const RobberyObjectConfig& config = point->Config();
    Spot& spot = _spots.Get(point);
    Undo noCars = Services::Get<PlayerService>().SetTransportEnterAllowed(false);
    Own<IHackingHandler> handler;
    if (config.Spraying)
        handler = Make<GraffitiHandler>(config, *spot.Item);
    else
        handler = Make<AtmHandler>(config, *spot.Item);
    _hackingPresenter->Run(config.BreakTime, point->GetObject().Position(), std::move(handler));
    while (_hackingPresenter->IsRunning()) co_await NextFrame();
    // A robbery that was broken off raises no event and sets no respawn time, so it can be started
    // again.
    if (_hackingPresenter->Status() != PlayerHackingStatus::Completed) co_return;
    ItemRobbed.Raise({spot.Item, point});
    co_await Seconds(0.2f);
    // The item is checked again because a quest may have switched the point off during the wait.
    // Manual points get no respawn time; they come back only through SetRobberyPointActive.
    if (!point->ManualSpawn() && spot.Item) spot.RobbedAt = Clock::Time();
}

// For quests

RobberyItem* StreetRobberyService::FindItem(std::string_view id) const {
    const Spot* spot = _spotsById.ValueOr(id);
    return spot ? spot->Item.Get() : nullptr;
}

void StreetRobberyService::SetRobberyPointActive(const std::string& id, bool isActive) {
    Spot* spot = _spotsById.ValueOr(id);
    if (isActive) {
        // Cancels a pending switch-off, which would otherwise remove the wall in the middle of a
        // new quest.
        _delayedDisableTimeById.Remove(id);
        _manuallyActivatedPointIds.Add(id);
        if (!spot) return;
        EnsureItem(*spot);
        // EnsureItem leaves an existing item as it is, so one that still has its robbed look is
        // reset here.
        spot->Item->SetRobbable(true);
    } else if (_manuallyActivatedPointIds.Remove(id) && spot) {
        spot->Item->GetObject().Destroy();
        // Without this, Respawn would later reach for the destroyed item.
        spot->RobbedAt.reset();
    }
}

void StreetRobberyService::DisableAfterDelay(const std::string& id, float decalStayTime) {
    if (!_delayedDisableTimeById.Contains(id)) _delayedDisableTimeById.Add(id, decalStayTime);
}

Vector3 StreetRobberyService::GetSpawnPosition(std::string_view id) const {
    using Baked = LevelPreprocessConfig::RobberyItemPreprocessConfig;
    // Positions come from the level's baked data, so guidance can start before the point's scene
    // is loaded.
    const Baked* item = FindBy(Services::Get<LevelPreprocessConfig>().RobberyItemPreprocessConfigs, id, &Baked::Id);
    if (!item) throw InvalidOperation(Format("There is no robbery point {0}", id));
    return item->SpawnPosition;
}

void StreetRobberyService::StartQuest(const std::string& targetId) {
    // Add succeeds only for a new id. As StartNormal uses the same set, a target started in one
    // way keeps its marker until StopQuest releases it.
    if (_questStartedTargetIds.Add(targetId) && FindItem(targetId)) FindItem(targetId)->SetAsQuest();
}

void StreetRobberyService::StartNormal(const std::string& targetId) {
    if (_questStartedTargetIds.Add(targetId) && FindItem(targetId)) FindItem(targetId)->SetAsNormal();
}

void StreetRobberyService::StopQuest(const std::string& targetId) {
    if (_questStartedTargetIds.Remove(targetId) && FindItem(targetId)) FindItem(targetId)->SetRobbable(false);
}

void StreetRobberyService::SetRobberyItemProgress(const std::string& id, float value) {
    // Only points that are not loaded yet get a cached value. For a loaded point without an item
    // the value is dropped, so activate the point first.
    if (!_spotsById.Contains(id))
        _cachedProgress[id] = value;
    else if (RobberyItem* item = FindItem(id))
        item->SetProgress(value);
}

} // namespace Vantor
