/*
 * Hands out cars from a pool for each template and builds the components that run them.
 * PopTransport reuses a parked car or clones a new one, CreateContext then wires and starts its
 * components, and PushTransport stops them and parks the car again. Between pop and push a car is
 * listed as alive, together with the pool it must return to. The same list lets a player who is
 * created later get the collision exceptions for cars that were spawned before.
 */
#include "transport/service/TransportFactory.h"

#include "navigation/guidance/NavigationService.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportContext.h"
#include "units/character/Player.h"

namespace Vantor {

Car& TransportFactory::PopTransport(const Car& prefab, const Pose& pose, const std::shared_ptr<Material>& material) {
    ParkedCars& pool = _poolsByCarPrefab[prefab];
    bool isNew = pool.empty();
    Car& car = isNew ? Clone(prefab, pose) : *pool.back();
    if (isNew) {
        // Init runs only on a fresh clone; a reused car just gets back what PushTransport switched
        // off.
        car.Init();
    } else {
        pool.pop_back();
        Slots::NextTurn(car.Identity());
        car.GetObject().SetPose(pose);
        car.SetVisualActive(true);
        car.EnableBase();
        car.SetActive(true);
    }
    SetLipsIgnoredByPlayer(car, true);
    // The record points at the pool itself, so a pool must stay in place while one of its cars is
    // alive.
    _aliveCarPools.Add(car, &pool);
    if (CarColorChooser* chooser = car.TryGetColorChooser()) material ? chooser->ApplyMaterial(material) : chooser->ApplyRandomMaterial();
    return car;
}

std::unique_ptr<TransportContext> TransportFactory::CreateContext(
    Car& car, const CarConfig& config, BezierSpline* spline, bool isDelivery) {
    const CarMovementConfig& movement = *config.MovementConfig;
    const CarExplosionConfig& explosion = *config.ExplosionConfig;
    auto made = std::make_unique<TransportContext>(TransportContext{.Car = car, .Config = &config, .IsDelivery = isDelivery});
    TransportContext& context = *made;
    auto started = [](auto component) {
        component->Start();
        return component;
    };
    // Later components take references to earlier ones, so this order matters: CarMovement needs
    // the four made before it, and CarSound needs the movement, transmission, collisions, water
    // checker and wheel effects.
    context.Controller = Make<CarController>(car);
    context.WaterChecker = Make<CarWaterChecker>(car.BaseTransform());
    context.Transmission = Make<TransportTransmission>(movement.MaxSpeed, movement.MaxAcceleration, movement.Gears);
    context.WheelsController = Make<WheelsController>(car.Wheels(), *config.WheelsVisualiserConfig);
    context.Movement = started(
        Make<CarMovement>(car, movement, *context.Controller, *context.Transmission, *context.WaterChecker, *context.WheelsController));
    context.WheelsFxVisualiser =
        started(Make<WheelFxVisualiser>(car, *config.WheelsVisualiserConfig, *context.Movement, *context.Controller));
    context.Lights = started(Make<CarLights>(car, *context.Controller, *context.Movement, explosion));
    context.BreakablePartController = started(Make<BreakablePartController>(car));
    context.Damage = started(Make<CarDamage>(car, explosion, *context.BreakablePartController));
    context.Collisions = Make<CarCollisions>(car, *config.CollisionsConfig);
    context.Sound = started(Make<CarSound>(car, *context.Movement, *context.Transmission, explosion, *config.SoundConfig,
        *context.Collisions, *context.WaterChecker, *context.WheelsFxVisualiser));
    context.BreakablePartSelfCollisionDamage =
        started(Make<BreakablePartSelfCollisionDamage>(car, *context.BreakablePartController, explosion));
    context.ColorUpdater = Make<CarColorUpdater>(car);
    if (spline) context.SplineTracker = Make<CarSplineTracker>(*spline, car.BaseTransform());
    return made;
}

void TransportFactory::PushTransport(TransportContext& context) {
    Car& car = *context.Car;
    // Occupants leave first, while the car is still active and its components still run.
    Services::Get<CharacterTransportService>().Clear(car);
    Services::Get<NavigationService>().DisableOutline(car);
    SetLipsIgnoredByPlayer(car, false);

    // The seven components stopped here are the seven that CreateContext started; one that gains a
    // Start there needs its Stop here.
    context.BreakablePartSelfCollisionDamage->Stop();
    context.BreakablePartController->Stop();
    context.WheelsFxVisualiser->Stop();
    context.Movement->Stop();
    context.Lights->Stop();
    context.Damage->Stop();
    context.Sound->Stop();

    _aliveCarPools.Take(car)->push_back(car);
    Slots::NextTurn(car.Identity()); // ends all leases
    car.DisableBase(Car::DisableType::WithFullStop);
    car.SetActive(false);
    car.RestoreDefaultState();
}

void TransportFactory::OnPlayerCreated(Player& player) {
    _player = player;
    for (const auto& alive : _aliveCarPools) SetLipsIgnoredByPlayer(*alive.Key, true);
}

void TransportFactory::SetLipsIgnoredByPlayer(const Car& car, bool isIgnored) {
    // Nothing is lost without a player: OnPlayerCreated repeats this for each car alive by then.
    if (!_player) return;
    for (const Ref<Collider>& lip : car.LipColliders()) _player->SetCollisionsIgnored(*lip, isIgnored);
}

} // namespace Vantor
