#pragma once

#include "units/character/CharacterAnimator.h"

#include <functional>

namespace Vantor {

class Car;
struct CarDoor;
class Motorbike;

Car* FindCarAround(Vector3 feet); // the one that a character would stand inside, if any

// The character's side of using a vehicle: it moves, animates and times the character and the door. `CharacterTransportService` drives it.
// It stands on the character's root. The clips play in place and this part carries the root between the door's two points, so one set of
// clips fits every car.
class CharacterInTransport final : public CharacterPart {
public:
    void TeleportTo(const Pose& pose);
    static Quaternion GetRotationByYAxis(const Object& pivot);

    // Instant changes
    void InitEnter(Car& car, const CarDoor& door, CarEnterType enterType);
    void InstantCarEnter(Car& car, const CarDoor& door, CarEnterType enterType);
    void InstantMotorbikeEnter(Motorbike& motorbike);
    void InstantCarExit(const CarDoor& door);
    void CancelEnter(const CarDoor& door);
    void CompleteCarExit(const CarDoor& door); // cuts an animated exit short
    void FreeCharacter();
    void StepClearOf(const Car& car); // for a character inside its hull, in a wall, under the ground or without a way out

    // Animated. The door belongs to a pooled car, which outlives these routines.
    Routine AnimateCarOpenDoorOnEnter(const CarDoor* door, bool withThrow);
    Routine AnimateCarThrow(const CarDoor* door);
    Routine AnimateCarBeingThrown(const CarDoor* door);
    Routine AnimateCarEnterWithDoorClose(const CarDoor* door, bool withThrow, Function<void()> onStartEngine);
    Routine AnimateResit(Ref<Object> endPoint);
    Routine AnimateCarExit(const CarDoor* door);
    RoutineOf<bool> CarTheft(Ref<Object> targetPos, float theftTime); // false: abandoned

    void OnDisabled() override;

    static void Describe(Describer<CharacterInTransport>& type) {
        using T = CharacterInTransport;
        type.Fields<&T::_enterAllInOneTime, &T::_enterOpenDoorTime, &T::_enterAllInOneDoorOpenTime, &T::_enterAllInOneDoorCloseTime,
            &T::_enterCarWithDoorTime, &T::_enterCarWithoutDoorTime, &T::_exitCarTime, &T::_throwTime, &T::_beingThrownTime,
            &T::_beforeEngineStart, &T::_exitCloseDoorTime, &T::_closeDoorExitDelay, &T::_exitOpenDoorTime, &T::_thrownIndependTime,
            &T::_carTheftForwardOffset, &T::_openDoorCurveEnter, &T::_closeDoorCurveEnter, &T::_exitOpenDoorCurve, &T::_exitCloseDoorCurve,
            &T::_enterAllInOneDoorOpenCurve, &T::_enterAllInOneDoorCloseCurve>();
    }

private:
    void DependOn(Object& target);
    void SlideTo(const Pose& pose, float seconds);
    void Carry(Object& from, Object& to, float delay, float seconds, Vector3 beyond = {});
    bool HasWayOut(Vector3 feet) const;
    void StopMoving();
    void StandUpright(Quaternion rotation, float height);
    void CloseDoorAfterExit(const CarDoor& door);
    bool IsRagdoll() const;
    bool IsDead() const;

    // Seconds
    float _enterAllInOneTime = 0; // opening the door and getting in, without a throw-out
    float _enterOpenDoorTime = 0; // opening the door before a throw-out
    float _enterAllInOneDoorOpenTime = 0, _enterAllInOneDoorCloseTime = 0;
    float _enterCarWithDoorTime = 0; // getting in and closing the door after a throw-out
    float _enterCarWithoutDoorTime = 0;
    float _exitCarTime = 0;
    float _throwTime = 0, _beingThrownTime = 0;
    float _beforeEngineStart = 0;
    float _exitCloseDoorTime = 0, _closeDoorExitDelay = 0, _exitOpenDoorTime = 0;
    float _thrownIndependTime = 0; // until a thrown-out character no longer rides with the car
    float _carTheftForwardOffset = 0.2f; // m
    Curve _openDoorCurveEnter, _closeDoorCurveEnter, _exitOpenDoorCurve, _exitCloseDoorCurve, _enterAllInOneDoorOpenCurve,
        _enterAllInOneDoorCloseCurve;

    RoutineHandle _carrying, _sliding, _scheduled, _closingDoor;
    Ref<Object> _slidingSkin;
    bool _isFreeingDue = false;
};

} // namespace Vantor
