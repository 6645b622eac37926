/*
 * Lends a motorbike for a limited time and keeps its list of bikes in step with the cars that the
 * transport service has at its points. Spawn only switches a point on; a later refresh from Update
 * finds the car there and records it, which puts it on offer. Give turns an offer into a loan,
 * UpdateLoan counts it down, and OnUniqueCarDestroy clears a bike whose car goes.
 */
#include "quests/world/MotorbikeRewardedService.h"

#include "online/ads/IRewardedVideoService.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "player/vehicles/PlayerCarEnterer.h"
#include "quests/world/QuestTransportService.h"
#include "quests/world/QuestTransportSpawnPoint.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "transport/spawning/PlayerManualSpawnCarService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "vehicles/body/Car.h"

namespace Vantor {

MotorbikeRewardedService::MotorbikeRewardedService() : WorldOfferService(RewardedVideoPlacements::GetMotorbike) {}

void MotorbikeRewardedService::OnStart() {
    SetOverhead(*UISystem::Get<UIOverheadSystem>().Add<UIMotorbikeRewardedOverhead>());
    _spawnCarService->DestroyCarKOSTYLed.Subscribe(*this, &MotorbikeRewardedService::OnUniqueCarDestroy);
}

void MotorbikeRewardedService::AddScene(Scene loadedScene) { AddPoints<QuestTransportSpawnPoint>(loadedScene); }

void MotorbikeRewardedService::SpawnPassed() {
    for (const auto* step : Services::Get<QuestLineStateService>().FindDone<EnableMotorbikesRewardedConfig>())
        for (const std::string& id : step->MotorbikeSpawnPointIds) TrySpawn(id);
}

void MotorbikeRewardedService::Spawn(const std::string& id) {
    // The lookup adds an empty entry for a new id, which is what makes RefreshSpawnPoints watch
    // the point.
    if (!_bikes[id].Vehicle) _questTransportService->EnablePoint(id, false, true);
}

bool MotorbikeRewardedService::IsOffered(std::string_view spawnPointId) const {
    const Bike* bike = _bikes.Find(spawnPointId);
    return bike && bike->Vehicle && !bike->IsLent;
}

void MotorbikeRewardedService::Update() {
    constexpr int refreshPeriod = 30; // frames
    UpdateLoan();
    _fastUpdateTicks = std::max(_fastUpdateTicks - 1, 0);
    // _skipper is tested first, so it counts in the fast frames too. Setting 60 ticks gives 59
    // fast frames, as the count drops before the test.
    if (_skipper.IncrementAndCheck(refreshPeriod) || _fastUpdateTicks > 0) RefreshSpawnPoints();
}

// The enter button ignores a bike that is on offer.
void MotorbikeRewardedService::RefreshSpawnPoints() {
    for (auto& [id, bike] : _bikes) {
        Car* car = _questTransportService->TryGetTransport(id);
        if (car == bike.Vehicle.Get()) continue;
        if (bike.Vehicle) _playerService->CarEnterer().RemoveIgnoredCar(*bike.Vehicle);
        if (car) _playerService->CarEnterer().AddIgnoredCar(*car);
        // A changed car starts as not lent. One changed bike is handled per call, so three new
        // cars need three refreshes.
        bike = {car};
        return;
    }
}

// The loan

Routine MotorbikeRewardedService::Give(std::string id) {
    WithdrawOffer();
    Bike& bike = _bikes.Get(id);
    if (!bike.Vehicle) co_return;
    _playerService->CarEnterer().RemoveIgnoredCar(*bike.Vehicle);
    co_await Seconds(0.5f);
    // Asked again, as the car may have gone during the pause.
    Car* car = _questTransportService->TryGetTransport(id);
    if (!car) co_return;
    _questTransportService->UnblockCar(id);
    bike.IsLent = true;
    _timeLeft = _config.ActiveTimeSeconds;
    _playerService->CarEnterer().ForceEnterCar(*car);
    _spawnCarService->SetAsBike(*car);
    _spawnCarService->SetBikeTimer(*_timeLeft);
}

void MotorbikeRewardedService::UpdateLoan() {
    if (!_timeLeft) return;
    // The loan ends below zero, not at it. With 60 s and a blink time of 10 s, blinking is set in
    // each frame that has less than 10 s left.
    if ((*_timeLeft -= Clock::Delta()) < 0) {
        _timeLeft.reset();
        return _spawnCarService->SetAsCar();
    }
    _spawnCarService->SetBikeTimer(*_timeLeft);
    if (*_timeLeft < _config.TimeToStartBlink) _spawnCarService->SetBikeBlinking();
}

void MotorbikeRewardedService::OnUniqueCarDestroy(Car& toDestroyCar) {
    for (auto& [id, bike] : _bikes) {
        if (_questTransportService->TryGetTransport(id) != &toDestroyCar) continue;
        _questTransportService->DestroyCar(PointOf<QuestTransportSpawnPoint>(id));
        _questTransportService->DisablePoint(id, false, true);
        // The entry stays without a vehicle, so Spawn can switch the point on again.
        bike = {};
        return;
    }
}

} // namespace Vantor
