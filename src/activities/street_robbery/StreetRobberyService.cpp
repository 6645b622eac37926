#include "activities/street_robbery/StreetRobberyService.h"

#include "activities/street_robbery/RobberyHandlers.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "core/utility/TimeSpanExtensions.h"
#include "platform/base/Text.h"
#include "platform/time/Clock.h"
#include "player/hub/Player.h"
#include "player/hub/PlayerService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/overheads/UILockedOverhead.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "world/streaming/LevelPreprocessConfig.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

void StreetRobberyService::OnStart() {
    if (Services::Get<QuestLineStateService>().IsAnyDone<UnlockStreetRobberyConfig>()) Unlock();
}

void StreetRobberyService::OnPlayerCreated(Player& player) { _player = player; }

void StreetRobberyService::Unlock() {
    _isUnlocked = true;
    for (const auto& [point, spot] : _spots)
        if (spot.Item && !spot.RobbedAt) spot.Item->SetRobbable(true);
}

void StreetRobberyService::AddScene(Scene scene) {
    for (RobberySpawnPoint* point : scene.Components<RobberySpawnPoint>(Inactive::Include)) {
        Spot& spot = _spots.Add(point, Spot{point, nullptr, std::nullopt, nullptr});
        if (!point->Id().empty()) _spotsById.Add(point->Id(), &spot);
        if (!point->ManualSpawn() || _manuallyActivatedPointIds.Contains(point->Id())) EnsureItem(spot);
    }
}

void StreetRobberyService::EnsureItem(Spot& spot) {
    if (spot.Item) return;
    if (spot.Picture) spot.Picture->Destroy();
    const std::string& id = spot.Point->Id();
    RobberyItem& item = Clone(*spot.Point->Config().RobberyItem, spot.Point->GetObject().GetPose());
    spot.Item = item;
    item.SetRobbable(_isUnlocked);
    if (_cachedProgress.Contains(id)) item.SetProgress(_cachedProgress.Take(id));
    if (_questStartedTargetIds.Contains(id)) item.SetAsQuest();
}

// Every frame

void StreetRobberyService::OnUpdate() {
    if (!_isUnlocked) return;
    Respawn();
    TryStartRobbery();
    for (auto& [key, seconds] : _delayedDisableTimeById) {
        if ((seconds -= Clock::Delta()) >= 0) continue;
        std::string id = key;
        _delayedDisableTimeById.Remove(id);
        SetRobberyPointActive(id, false);
    }
}

void StreetRobberyService::Respawn() {
    for (auto& [point, spot] : _spots) {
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
        if (!spot.Item || spot.RobbedAt || !spot.Item->IsInside(position) || _delayedDisableTimeById.Contains(point->Id())) continue;
        // A wall stops the player in mid-run. A cash box waits for the stick's release: it would fail in its first frame.
        if (point->Config().Spraying ? _hackingPresenter->IsPlayerAble() : _hackingPresenter->IsRunRelevant())
            _robbery = StartRoutine(RobberyRoutine(point));
        return;
    }
}

// Shows the finished picture past the player, who stands before it.
static Routine LookAtPicture(const Object& wall, Vector3 player) {
    constexpr float seconds = 1.2f;
    auto& camera = Services::Get<CameraAnchorService>();
    if (camera.CameraFlying()) co_return;
    float side = wall.PointToLocal(player).x > 0 ? -1 : 1;
    Vector3 eye = wall.PointToWorld({side * 3.4f, 2.6f, 3});
    co_await camera.LookAtRoutine(Pose{eye, LookRotation(wall.PointToWorld({0, 1.2f, 0}) - eye)});
    co_await Seconds(seconds);
    co_await camera.ReturnRoutine();
}

// A box that has been robbed tells a player beside it when it has more.
static Routine ShowEmptyRoutine(Ref<RobberyItem> box, float refillTime) {
    constexpr float height = 2.4f, reach = 5; // m
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    Ref<UILockedOverhead> empty = overheads.Add<UILockedOverhead>(box->GetObject().Position() + WorldUp * height);
    overheads.ShowWithAutoHide(*empty, reach);
    double refilled = Clock::Time() + refillTime;
    for (int shown = -1; box && empty && !box->IsRobbable(); co_await NextFrame()) {
        int left = std::max(0, int(std::ceil(refilled - Clock::Time()))); // s
        if (std::exchange(shown, left) != left) empty->SetText(Format("EMPTY {0}", GetUITextValue(TimeSpan(left))));
    }
    if (empty) overheads.HideAndRemove(*empty);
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
    if (_hackingPresenter->Status() != PlayerHackingStatus::Completed) co_return;
    if (config.Spraying) co_await LookAtPicture(point->GetObject(), _player->Position());

    ItemRobbed.Raise({spot.Item, point});
    co_await Seconds(0.2f);
    if (point->ManualSpawn() || !spot.Item) co_return;
    spot.RobbedAt = Clock::Time();
    if (!config.Spraying) StartRoutine(ShowEmptyRoutine(spot.Item, config.RespawnTime));
}

// For quests

RobberyItem* StreetRobberyService::FindItem(std::string_view id) const {
    const Spot* spot = _spotsById.ValueOr(id);
    return spot ? spot->Item.Get() : nullptr;
}

void StreetRobberyService::SetRobberyPointActive(const std::string& id, bool isActive) {
    Spot* spot = _spotsById.ValueOr(id);
    if (isActive) {
        _delayedDisableTimeById.Remove(id);
        _manuallyActivatedPointIds.Add(id);
        if (!spot) return;
        EnsureItem(*spot);
        spot->Item->SetRobbable(true);
    } else if (_manuallyActivatedPointIds.Remove(id) && spot) {
        spot->Picture = spot->Item->LeavePicture(spot->Point->GetObject());
        spot->Item->GetObject().Destroy();
        spot->RobbedAt.reset();
    }
}

void StreetRobberyService::DisableAfterDelay(const std::string& id, float decalStayTime) {
    if (!_delayedDisableTimeById.Contains(id)) _delayedDisableTimeById.Add(id, decalStayTime);
}

Vector3 StreetRobberyService::GetSpawnPosition(std::string_view id) const {
    using Baked = LevelPreprocessConfig::RobberyItemPreprocessConfig;
    const Baked* item = FindBy(Services::Get<LevelPreprocessConfig>().RobberyItemPreprocessConfigs, id, &Baked::Id);
    if (!item) throw InvalidOperation(Format("There is no robbery point {0}", id));
    return item->SpawnPosition;
}

void StreetRobberyService::StartQuest(const std::string& targetId) {
    if (_questStartedTargetIds.Add(targetId) && FindItem(targetId)) FindItem(targetId)->SetAsQuest();
}

void StreetRobberyService::StartNormal(const std::string& targetId) {
    if (_questStartedTargetIds.Add(targetId) && FindItem(targetId)) FindItem(targetId)->SetAsNormal();
}

void StreetRobberyService::StopQuest(const std::string& targetId) {
    if (_questStartedTargetIds.Remove(targetId) && FindItem(targetId)) FindItem(targetId)->SetRobbable(false);
}

void StreetRobberyService::SetRobberyItemProgress(const std::string& id, float value) {
    if (!_spotsById.Contains(id))
        _cachedProgress[id] = value;
    else if (RobberyItem* item = FindItem(id))
        item->SetProgress(value);
}

} // namespace Vantor
