/*
 * Runs the live cars: it spawns and returns them, passes frame updates and collisions to their
 * components, and answers questions about them. Most of this goes through the context that
 * InstantiateTransport files under the car and ReturnCar removes, so a car must be spawned here
 * before its context is asked for. Forced stops are routines that release the controls first and,
 * unless told otherwise, give them back after the stop. Cars queued in _carToDestroy are returned
 * in OnLateUpdate.
 */
#include "transport/service/TransportService.h"

#include "core/geometry/BezierSpline.h"
#include "core/utility/NumberExt.h"
#include "platform/content/Content.h"
#include "transport/service/TransportConfig.h"
#include "transport/service/TransportContext.h"
#include "transport/service/TransportFactory.h"

#include <cmath>

namespace Vantor {

TransportService::TransportService() = default;

// Defined here because destroying the contexts needs the complete TransportContext type, which
// this file includes.
TransportService::~TransportService() = default;

Car& TransportService::InstantiateTransport(const TransportInstantiateRequest& request) {
    Scope scope("TransportService.InstantiateTransport");
    // This lookup throws for an unlisted template, so it comes before a car leaves the pool.
    const CarConfig& config = Content::Only<TransportConfig>().GetPrefabCarConfig(*request.Prefab);
    Car& car = _transportFactory->PopTransport(*request.Prefab, {request.Position, request.Rotation}, request.Material);
    car.SetCenterOfMassShift(config.MovementConfig->CenterOfMassShift);
    _contexts.Add(car, _transportFactory->CreateContext(car, config, request.Spline.Get(), request.IsDelivery));
    car.CollisionEnter.Subscribe(*this, &TransportService::OnCollisionEnter);
    car.CollisionStay.Subscribe(
        *this, [this](Car& sender, const Contact& collision) { GetContext(sender).Damage->OnCollisionStay(collision); });
    car.CollisionExit.Subscribe(*this, [this](Car& sender, const Contact&) { GetContext(sender).Lights->OnCollisionExit(); });
    return car;
}

void TransportService::ReturnCar(Car& car) {
    if (!IsValid(car)) return;
    // The events go first, so that no collision reaches a component after PushTransport has
    // stopped it.
    car.CollisionEnter.Unsubscribe(*this);
    car.CollisionStay.Unsubscribe(*this);
    car.CollisionExit.Unsubscribe(*this);
    UnblockCar(car);
    _transportFactory->PushTransport(GetContext(car)); // it ends pending exits, whose listeners still ask about the car
    _contexts.Remove(car);
}

void TransportService::OnCollisionEnter(Car& car, const Contact& collision) {
    TransportContext& context = GetContext(car);
    context.Movement->OnCollisionEnter(collision);
    context.Collisions->OnCollisionEnter(collision);
    context.Damage->OnCollisionEnter(collision);
}

void TransportService::OnFixedUpdate() {
    float deltaTime = Clock::FixedStep();
    for (auto& [car, context] : _contexts) {
        if (context->SplineTracker) context->SplineTracker->OnFixedUpdate();
        context->Controller->OnFixedUpdate(deltaTime);
        context->Movement->OnFixedUpdate(deltaTime);
        context->Collisions->OnFixedUpdate(deltaTime);
        context->Damage->OnFixedUpdate();
        context->Lights->OnFixedUpdate();
        context->WaterChecker->OnFixedUpdate();
    }
}

void TransportService::OnUpdate() {
    float deltaTime = Clock::Delta();
    for (auto& [car, context] : _contexts) {
        context->Damage->OnUpdate(deltaTime);
        context->Sound->OnUpdate(deltaTime);
        context->ColorUpdater->OnUpdate(context->Movement->ForwardSpeed(), deltaTime);
    }
}

void TransportService::OnLateUpdate() {
    // Cars are returned before the loop below, since a return removes an entry from _contexts and
    // would change the map under it. Taking the first entry until none is left also handles cars
    // that are queued during a return. The reference is tested because the car may be gone since
    // it was queued.
    while (!_carToDestroy.empty()) {
        Ref<Car> car = *_carToDestroy.begin();
        _carToDestroy.Remove(car);
        if (car) ReturnCar(*car);
    }
    float deltaTime = Clock::Delta();
    for (auto& [car, context] : _contexts) {
        context->Movement->OnLateUpdate(deltaTime);
        context->WheelsFxVisualiser->OnLateUpdate();
    }
}

void TransportService::GetAll(std::vector<Car*>& cars) const {
    cars.clear();
    for (const auto& entry : _contexts) cars.push_back(&*entry.Key);
}

void TransportService::GetCarsInRadius(Vector3 position, float radius, std::vector<Car*>& foundCars) const {
    foundCars.clear();
    for (const auto& entry : _contexts) {
        // A car exactly at the radius is left out.
        if (Distance(entry.Key->GetPosition(), position) < radius) foundCars.push_back(&*entry.Key);
    }
}

// Control

void TransportService::SetControls(Car& car, ICarPhysicalController& controller, bool isSmoothMovement) {
    TransportContext& context = GetContext(car);
    context.Controller->SetControls(&controller);
    context.WheelsController->SetSmoothing(isSmoothMovement);
}

void TransportService::RemoveControls(Car& car) { GetContext(car).Controller->RemoveControls(); }

void TransportService::SetControlsReleased(Car& car, bool isReleased) { GetContext(car).Controller->SetReleased(isReleased); }

void TransportService::ForceStop(Car& car, Function<void()> onStop, Function<void()> onFail) {
    StartRoutine(BrakeRoutine(car, true, std::move(onStop), std::move(onFail)).On(car));
}

// The braking runs on its own, so that the controls are given back even if the caller is stopped.
RoutineOf<bool> TransportService::ForceStopRoutine(Ref<Car> car) {
    // The flag is shared because the braking routine can outlive this one and still write to it. A
    // timeout has no callback here, so the flag stays false and the caller gets false.
    auto hasStopped = std::make_shared<bool>(false);
    co_await StartRoutine(BrakeRoutine(car, true, [hasStopped] { *hasStopped = true; }, {}).On(*car));
    co_return *hasStopped;
}

void TransportService::ForceStopWihReleaseControls(Car& car, Function<void()> onStop) {
    StartRoutine(BrakeRoutine(car, false, std::move(onStop), {}).On(car));
}

// Releases the controls, waits until the car is almost still or about 1 s of level time has
// passed, and then reports once. Brakes counts the stops of a car that overlap.
Routine TransportService::BrakeRoutine(Ref<Car> car, bool givesControlsBack, Function<void()> onStop, Function<void()> onFail) {
    constexpr float waitTime = 1, stoppedSpeed = 0.1f;
    SetControlsReleased(*car, true);
    ++GetContext(*car).Brakes;
    double deadline = Clock::LevelTime() + waitTime;
    co_await Until([&] { return GetForwardSpeed(*car) <= stoppedSpeed || Clock::LevelTime() > deadline; });
    // If stop A starts at 0 s and stop B at 0.5 s and both time out, A's end lowers the count from
    // 2 to 1 and leaves the controls released. B's end reaches 0 and may give them back.
    if (--GetContext(*car).Brakes == 0 && givesControlsBack) SetControlsReleased(*car, false); // or an earlier stop would end a later one
    // The clock decides, not the speed: a stop begun at 10 s that ends at 10.4 s calls onStop, and
    // one that ends past 11 s calls onFail. An empty callback is skipped. The report comes last,
    // so that the callback runs after the count and the controls are settled.
    if (const auto& report = Clock::LevelTime() > deadline ? onFail : onStop) report();
}

Routine TransportService::ForceStopDistance(Ref<Car> car, float maxDistance) {
    SetControlsReleased(*car, true);
    // A fast car can be beyond a short distance by the first test, and would never come back: the wait is always one frame.
    if (maxDistance > 0) co_await NextFrame();
    car->StopRigidBody();
    // The controls stay released for one more frame after the stop.
    co_await NextFrame();
    // The car may have been returned during that frame, and its context would be gone with it.
    if (IsValid(car.Get())) SetControlsReleased(*car, false);
}

void TransportService::SetWheelFxEnabled(Car& car, bool isEnabled) { GetContext(car).WheelsFxVisualiser->SetEffectsEnabled(isEnabled); }

void TransportService::Honk(Car& car) { GetContext(car).Sound->Honk(); }

void TransportService::StartEngine(Car& car) { GetContext(car).Sound->StartEngine(); }

void TransportService::SetMaxReferenceSpeed(Car& car, float speed) { GetContext(car).Sound->SetMaxReferenceSpeed(speed); }

// Seating and flags

bool TransportService::IsAvailableToSeat(const Car& car) const {
    return GetContext(car).IsAvailableToSeat && !IsTransportAtBadRotation(car) && !HasDrowned(car);
}

void TransportService::SetCarAvailableToSeat(const Car& car, bool isAvailable) {
    // Unlike the other flag setters, this one accepts a car that is no longer valid and does
    // nothing.
    if (IsValid(car)) GetContext(car).IsAvailableToSeat = isAvailable;
}

bool TransportService::IsTransportAtBadRotation(const Car& car) const {
    constexpr float maxVerticalSpeed = 0.7f, maxTilt = 55;
    const CarMovement& movement = *GetContext(car).Movement;
    // A car in the air, or one still rising or falling faster than 0.7, is not judged yet, since a
    // jump can tilt it for a moment. A car that lies upside down is judged even without ground
    // contact.
    if ((!movement.OnGround() && !movement.UpsideDown()) || std::abs(car.Velocity().y) > maxVerticalSpeed) return false;
    Vector3 angles = car.GetEulerAngles();
    // Tilts about the two axes add up: 30 and 30 give 60 and count as bad, though either alone
    // would not. The absolute values treat leaning to both sides alike.
    return std::abs(To180(angles.x)) + std::abs(To180(angles.z)) > maxTilt;
}

bool TransportService::IsProhibited(const Car& car) const { return GetContext(car).IsProhibited; }

void TransportService::SetProhibited(const Car& car, bool isProhibited) { GetContext(car).IsProhibited = isProhibited; }

bool TransportService::IsSoftStop(const Car& car) const { return GetContext(car).IsSoftStop; }

void TransportService::SetSoftStop(const Car& car, bool isSoftStop) { GetContext(car).IsSoftStop = isSoftStop; }

bool TransportService::IsDelivery(const Car& car) const { return GetContext(car).IsDelivery; }

bool TransportService::IsTheftCompleted(const Car& car) const { return GetContext(car).IsTheftCompleted; }

void TransportService::MarkTheftCompleted(const Car& car) { GetContext(car).IsTheftCompleted = true; }

// Queries

float TransportService::GetForwardSpeed(const Car& car) const { return GetContext(car).Movement->ForwardSpeed(); }

float TransportService::CalcBreakLength(const Car& car) const { return GetContext(car).Movement->CalcBreakLength(); }

float TransportService::GetTurningSpeed(const Car& car) const { return GetContext(car).Config->MovementConfig->TurningSpeed; }

bool TransportService::HasDrowned(const Car& car) const { return GetContext(car).WaterChecker->HasDrowned; }

bool TransportService::IsOnGround(const Car& car) const { return GetContext(car).Movement->OnGround(); }

CarSplineTracker* TransportService::TryGetSplineTracker(const Car& car) const { return GetContext(car).SplineTracker.get(); }

CarSplineTracker& TransportService::GetSplineTracker(const Car& car) const {
    CarSplineTracker* tracker = TryGetSplineTracker(car);
    if (!tracker) throw InvalidOperation("The car was spawned without a lane");
    return *tracker;
}

const CarExplosionConfig& TransportService::GetExplosionConfig(const Car& car) const { return *GetContext(car).Config->ExplosionConfig; }

} // namespace Vantor
