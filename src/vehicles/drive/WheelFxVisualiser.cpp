/*
 * Reacts to characters getting in and out of the car, and draws trails and dust under the wheels
 * while the player drives. The seat events set the physics mode, the mass and _effectsEnabled.
 * While that flag is set, OnLateUpdate stores the surface found under each wheel in its WheelFx,
 * then begins or ends the effects to match. Start must run before any of these events can arrive,
 * and Stop undoes its subscriptions.
 */
#include "vehicles/drive/WheelFxVisualiser.h"

#include "core/utility/LayerMasks.h"
#include "platform/content/Content.h"
#include "transport/seats/CharacterTransportService.h"
#include "vehicles/drive/CarController.h"
#include "vehicles/drive/CarDriver.h"
#include "vehicles/drive/CarMovement.h"
#include "vehicles/drive/Wheel.h"

#include <array>
#include <cmath>

namespace Vantor {

WheelFxVisualiser::WheelFxVisualiser(
    Car& car, const CarWheelsVisualiserConfig& config, const CarMovement& movement, const CarController& controller)
    : _car(car), _config(config), _carMovement(movement), _carControls(controller) {
    constexpr float trailErrorY = 0.7f; // of the radius: trails lie a little above the road
    for (const Ref<Wheel>& wheel : car.Wheels()) {
        // With a radius of 0.4 the trail lies 0.28 below the wheel's centre, so 0.12 above the
        // bottom of the tyre.
        car.SetWheelTrailParentWorldOffset(*wheel, WorldUp * (-trailErrorY * config.WheelRadius));
        // Taken once, so later rays start from this place in the car whatever the suspension does.
        _wheels.push_back({*wheel, car.BaseTransform().PointToLocal(wheel->GetCenterPosition())});
    }
}

void WheelFxVisualiser::Start() {
    // Full physics waits until the player starts to get in.
    _car.SetSimplifiedPhysics(true);
    auto& seats = Services::Get<CharacterTransportService>();
    seats.CarEntering.Subscribe(*this, &WheelFxVisualiser::OnCarEntering);
    seats.CarEntered.Subscribe(*this, &WheelFxVisualiser::OnCarEntered);
    seats.CarExited.Subscribe(*this, &WheelFxVisualiser::OnCarExited);
}

void WheelFxVisualiser::Stop() {
    auto& seats = Services::Get<CharacterTransportService>();
    seats.CarEntering.Unsubscribe(*this);
    seats.CarEntered.Unsubscribe(*this);
    seats.CarExited.Unsubscribe(*this);
    SetEffectsEnabled(false);
}

void WheelFxVisualiser::OnCarEntering(const TransportEnterEventArgs& args) {
    // Happens at the start of entering, while the effects wait for CarEntered.
    if (&args.Car == &_car && IsPlayerCharacter(&args.Character)) _car.SetSimplifiedPhysics(false);
}

// Other drivers make the car lighter and bouncier, so that ramming them pays.
void WheelFxVisualiser::OnCarEntered(const TransportEnterEventArgs& args) {
    constexpr float botWeightChange = 1.5f;
    if (&args.Car != &_car) return;
    if (IsPlayerCharacter(&args.Character)) return SetEffectsEnabled(true);
    // Leaves about 0.67 of the mass until OnCarExited sets it back to 1.
    _car.SetMassScale(1 / botWeightChange);
    _car.SetPhysicMaterial(&Content::Get<PhysicsMaterial>("car_bouncy"));
}

void WheelFxVisualiser::OnCarExited(const TransportExitEventArgs& args) {
    if (&args.Car != &_car) return;
    if (IsPlayerCharacter(&args.Character)) {
        SetEffectsEnabled(false);
        _car.SetSimplifiedPhysics(true);
    } else {
        _car.SetMassScale(1);
        _car.RestorePhysicMaterial();
    }
}

void WheelFxVisualiser::SetEffectsEnabled(bool isEnabled) {
    // A repeated call must not cut off trails that are being drawn.
    if (isEnabled == _effectsEnabled) return;
    _effectsEnabled = isEnabled;
    for (WheelFx& fx : _wheels) {
        EndEffects(fx);
        // Forgets the old surface, so after switching on again nothing begins until a new cast has
        // found one.
        fx.Surface = nullptr;
    }
}

void WheelFxVisualiser::OnLateUpdate() {
    if (!_effectsEnabled) return;
    // The skipper decides which frames cast rays, but drifting is read in every frame, so skid
    // marks start and stop without waiting for a cast.
    bool shouldCast = _raycastEffectSkipper.IncrementAndCheck(4), isDrifting = IsDrifting();
    for (WheelFx& fx : _wheels) {
        if (shouldCast) UpdateEffect(fx);
        // Runs in each frame, which works because BeginEffects only adds what is absent and
        // EndEffects does nothing the second time.
        if (fx.Surface) isDrifting || !fx.Surface->AtDriftsAndStopsOnly ? BeginEffects(fx) : EndEffects(fx);
    }
}

bool WheelFxVisualiser::IsDrifting() const {
    float speed = _carMovement.ForwardSpeed();
    // Keeps the division below away from zero. Brakes do not count at such speeds either.
    if (std::abs(speed) < 1) return false;
    // Compares sideways with forward speed: 4 against 10 gives 0.4, which is a drift if
    // DriftCoefficient is 0.3. With the effects off only the brakes count.
    return (_effectsEnabled && std::abs(_carMovement.RightVelocity() / speed) > _config.DriftCoefficient) || _carControls.Brakes();
}

CarWheelEffect* WheelFxVisualiser::CalculateTargetWheelEffect(const WheelFx& fx) const {
    if (!_carMovement.OnGround()) return nullptr;
    Vector3 start = _car.BaseTransform().PointToWorld(fx.LocalPosition) + WorldUp * _config.WheelMaxInsideDistance;
    float length = (_config.WheelMaxOutsideDistance + _config.WheelMaxInsideDistance + _config.WheelRadius) * 2;
    std::array<Hit, 8> hits;
    CarWheelEffect* best = nullptr;
    // Looks at no more than the eight hits that the buffer holds. Asphalt at 100 beats sand at 10,
    // and on a tie the earlier hit stays.
    for (const Hit& hit : Physics::CastRayAll({start, -WorldUp}, length, LayerMasks::TagLayer, hits)) {
        auto* surface = hit.What->GetObject().Find<CarWheelEffect>();
        if (surface && (!best || surface->Priority > best->Priority)) best = surface;
    }
    return best;
}

void WheelFxVisualiser::UpdateEffect(WheelFx& fx) {
    CarWheelEffect* target = CalculateTargetWheelEffect(fx);
    // Surface also stays as it was when another surface has the same dust, so the trail runs on as
    // well.
    if (fx.Effect && (!target || target->Effect == fx.EffectPrefab)) return; // a wheel in the air keeps its dust
    if (target == fx.Surface.Get()) return; // front wheels have no dust to compare: their trail goes on unbroken
    // Ends the old effects before the surface changes; OnLateUpdate then begins the new ones in
    // the same frame.
    EndEffects(fx);
    fx.Surface = target;
}

void WheelFxVisualiser::BeginEffects(WheelFx& fx) {
    Object& parent = _car.GetWheelTrailParent(fx.Wheel); // unlike the wheel, it does not spin
    if (!fx.Trail && fx.Surface->Trail) fx.Trail = Clone(*fx.Surface->Trail, &parent);
    if (fx.Effect || !fx.Surface->Effect || fx.Wheel.GetPositionType() != Wheel::PositionType::Back) return;
    // Remembered because UpdateEffect compares prefabs, and the clone is a different object.
    fx.EffectPrefab = fx.Surface->Effect;
    fx.Effect = Clone(*fx.EffectPrefab, &parent);
    fx.Effect->GetObject().SetPosition(fx.Wheel.GetCenterPosition() - WorldUp * _config.WheelRadius);
    fx.Effect->Play();
}

// Both stay behind in the world and fade there.
void WheelFxVisualiser::EndEffects(WheelFx& fx) {
    auto leaveBehind = [](Component& effect, float seconds) {
        effect.GetObject().SetParent(nullptr, Keep::World);
        effect.GetObject().Destroy(seconds);
    };
    // The exchange empties the reference first, so a later BeginEffects makes a new clone while
    // this one fades.
    if (ParticleEffect* effect = std::exchange(fx.Effect, nullptr).Get()) {
        effect->Stop();
        leaveBehind(*effect, 2);
    }
    if (TrailRenderer* trail = std::exchange(fx.Trail, nullptr).Get()) {
        // A Time of 9 becomes 3, which ends before the object is destroyed after 5 seconds.
        trail->Time /= 3;
        leaveBehind(*trail, 5);
    }
}

} // namespace Vantor
