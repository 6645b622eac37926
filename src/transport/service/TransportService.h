#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "transport/service/TransportMovingBlocker.h"
#include "vehicles/body/Car.h"

#include <functional>
#include <memory>
#include <vector>

namespace Vantor::Platform {
class Material;
}

namespace Vantor {

class BezierSpline;
class CarSplineTracker;
class TransportFactory;
struct CarExplosionConfig;
struct ICarPhysicalController;
struct TransportContext;

struct TransportInstantiateRequest {
    const Car* Prefab = nullptr;
    Vector3 Position;
    Quaternion Rotation;
    bool IsDelivery = false; // it must be broken into before it can be entered
    Ref<BezierSpline> Spline; // its lane, if it is traffic
    std::shared_ptr<Platform::Material> Material; // null: a random paint
};

// The registry of live cars. It runs their components in a fixed order, and is the game's way to drive, stop and query a car.
// Operations on a car that is not live throw KeyNotFound, except IsValid, DestroyCar and SetCarAvailableToSeat.
class TransportService final : public Owner, public IService, public IFixedUpdate, public IUpdate, public ILateUpdate {
public:
    TransportService();
    ~TransportService() override;

    Car& InstantiateTransport(const TransportInstantiateRequest& request);

    void DestroyCar(Car& car) { _carToDestroy.Add(car); } // it stays live until the late frame

    bool IsBeingDestroyed(const Car& car) const { return _carToDestroy.Contains(car); }

    bool IsValid(const Car* car) const { return car && _contexts.Contains(*car); }

    bool IsValid(const Car& car) const { return IsValid(&car); }

    void GetAll(std::vector<Car*>& cars) const; // both clear the list first
    void GetCarsInRadius(Vector3 position, float radius, std::vector<Car*>& foundCars) const;

    // Control
    void SetControls(Car& car, ICarPhysicalController& controller, bool isSmoothMovement);
    void RemoveControls(Car& car);
    void SetControlsReleased(Car& car, bool isReleased);
    void ForceStop(Car& car, Function<void()> onStop = {}, Function<void()> onFail = {}); // fails after a second
    RoutineOf<bool> ForceStopRoutine(Ref<Car> car); // the same, to be awaited: false if it failed or the car was removed
    void ForceStopWihReleaseControls(Car& car, Function<void()> onStop = {}); // the car keeps braking afterwards
    Routine ForceStopDistance(Ref<Car> car, float maxDistance);

    void BlockCar(Car& car) { _transportMovingBlocker.BlockCar(car); }

    void UnblockCar(Car& car) { _transportMovingBlocker.UnblockCar(car); }

    void SetWheelFxEnabled(Car& car, bool isEnabled);
    void Honk(Car& car);
    void StartEngine(Car& car);
    void SetMaxReferenceSpeed(Car& car, float speed); // not used in this city

    // Seating and flags
    bool IsAvailableToSeat(const Car& car) const;
    void SetCarAvailableToSeat(const Car& car, bool isAvailable);
    bool IsTransportAtBadRotation(const Car& car) const; // at rest on its side or roof
    bool IsProhibited(const Car& car) const;
    void SetProhibited(const Car& car, bool isProhibited);
    bool IsSoftStop(const Car& car) const;
    void SetSoftStop(const Car& car, bool isSoftStop);
    bool IsDelivery(const Car& car) const;
    bool IsTheftCompleted(const Car& car) const;
    void MarkTheftCompleted(const Car& car);

    // Queries
    float GetForwardSpeed(const Car& car) const; // m/s, negative backwards
    float CalcBreakLength(const Car& car) const;
    float GetTurningSpeed(const Car& car) const; // degrees/s
    bool HasDrowned(const Car& car) const;
    bool IsOnGround(const Car& car) const;
    CarSplineTracker* TryGetSplineTracker(const Car& car) const;
    CarSplineTracker& GetSplineTracker(const Car& car) const; // throws InvalidOperation if it has none; not used in this city
    const CarExplosionConfig& GetExplosionConfig(const Car& car) const;

    TransportContext& GetContext(const Car& car) const { return *_contexts.Get(car); }

    void OnFixedUpdate() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    void ReturnCar(Car& car);
    void OnCollisionEnter(Car& car, const Contact& collision);
    Routine BrakeRoutine(Ref<Car> car, bool givesControlsBack, Function<void()> onStop, Function<void()> onFail);

    Uses<TransportFactory> _transportFactory;
    OrderedMap<Ref<Car>, std::unique_ptr<TransportContext>> _contexts;
    OrderedSet<Ref<Car>> _carToDestroy;
    TransportMovingBlocker _transportMovingBlocker;
};

} // namespace Vantor
