/*
 * Keeps one captive from spawning to removal, driven from outside by the step that owns it.
 * SpawnRoutine creates the passenger, SetFree turns the captive into a follower, and the car
 * methods get them in and out. Callers learn of progress by polling HasNpc and Passenger.
 */
#include "quest_steps/rescues/RescueMemberCore.h"

#include "quests/world/QuestNpcService.h"
#include "units/character/CharacterAnimator.h"
#include "vehicles/body/Car.h"

namespace Vantor {

RescueMemberCore::RescueMemberCore(std::string npcSpawnPointId, const RescueMemberConfig& rescueMemberConfig, float loadDistance,
    float minCarSpeed, float unloadPassengerDelay, float removePassengerDelayOnPoint)
    : _npcSpawnPointId(std::move(npcSpawnPointId)), _rescueMemberConfig(rescueMemberConfig) {
    constexpr float endlessHealth = 2147483648.f;
    _passengerConfig.Health = endlessHealth;
    _passengerConfig.LoadDistance = loadDistance;
    _passengerConfig.MinCarSpeed = minCarSpeed;
    _passengerConfig.UnloadPassengerDelay = unloadPassengerDelay;
    _passengerConfig.RemovePassengerDelayOnPoint = removePassengerDelayOnPoint;
}

Vector3 RescueMemberCore::NpcPosition() const { return Services::Get<QuestNpcService>().GetPosition(_npcSpawnPointId); }

// Waits until the spawn point exists, since the passenger's prefab and pose are taken from it.
Routine RescueMemberCore::SpawnRoutine() {
    const auto& npcs = Services::Get<QuestNpcService>();
    while (!npcs.TryGeTransform(_npcSpawnPointId)) co_await NextFrame();
    const Object& point = *npcs.TryGeTransform(_npcSpawnPointId);
    _passengerConfig.PassengerPrefab = npcs.TryGetPrefab(_npcSpawnPointId);
    _passengerConfig.PassengerSpawnPoint = point.Position();
    _passengerConfig.PassengerSpawnRotation = ToEuler(point.Rotation());
    // No frame passes between this and the creation of _member, so a caller that polls HasNpc
    // finds Passenger() set.
    _hasNpc = true;
    _member = std::make_shared<QuestPassenger>(_passengerConfig, &_rescueMemberConfig);
    _member->SetCaptive(true);
    Passenger()->Animator().Scared(true);
}

// Takes back both captive settings from SpawnRoutine before the following starts.
void RescueMemberCore::SetFree() {
    Passenger()->Animator().Scared(false);
    _member->SetCaptive(false);
    _member->Behaviour().RunFollow();
}

// Also ends when the member is removed, or the wait would have no end.
Routine RescueMemberCore::RunToCar(Ref<Car> car) {
    ResultStatus = QuestStatus::Running;
    while (_member && !_member->SitsIn(car.Get())) co_await NextFrame();
}

void RescueMemberCore::RunOutCar(Car* car) { StartRoutine(LeaveCarRoutine(car)); }

// _member is cleared only after the unloading, which is the signal that the step waits for.
Routine RescueMemberCore::LeaveCarRoutine(Ref<Car> car) {
    co_await QuestPassenger::UnloadRoutine(_member, car, _passengerConfig);
    _member = nullptr;
}

// Routines stop first, so that a pending spawn cannot create a member after the removal.
void RescueMemberCore::Stop() {
    StopRoutines();
    NpcDestroy();
}

} // namespace Vantor
