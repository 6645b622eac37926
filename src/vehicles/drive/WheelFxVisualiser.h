#pragma once

#include "core/services/FrameSkipper.h"
#include "platform/data/Enums.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarConfig.h"

#include <vector>

namespace Vantor {

class CarController;
class CarMovement;
struct TransportEnterEventArgs;
struct TransportExitEventArgs;

// The trail and dust that tyres leave on a surface. It is placed on a collider of the tag layer, just below the ground.
class CarWheelEffect final : public Component {
public:
    enum class EffectType { Sand = 10, Grass = 50, Asphalt = 100 }; // where surfaces overlap, the highest wins

    EffectType Priority = EffectType::Asphalt;
    const TrailRenderer* Trail = nullptr;
    const ParticleEffect* Effect = nullptr;
    bool AtDriftsAndStopsOnly = false;

    static void Describe(Describer<CarWheelEffect>& type) {
        type.Fields<&CarWheelEffect::Priority, &CarWheelEffect::AtDriftsAndStopsOnly>();
        type.Optional<&CarWheelEffect::Trail, &CarWheelEffect::Effect>();
    }
};

// Skid marks and dust under the player's car. Also switches the car's physics mode and weight as characters get in and out.
class WheelFxVisualiser final : public Owner {
public:
    WheelFxVisualiser(Car& car, const CarWheelsVisualiserConfig& config, const CarMovement& movement, const CarController& controller);

    void Start();
    void Stop();
    void OnLateUpdate();
    void SetEffectsEnabled(bool isEnabled);
    bool IsDrifting() const; // or braking

private:
    struct WheelFx {
        Vantor::Wheel& Wheel;
        Vector3 LocalPosition; // in the car's base
        Ref<CarWheelEffect> Surface;
        Ref<TrailRenderer> Trail;
        Ref<ParticleEffect> Effect;
        const ParticleEffect* EffectPrefab = nullptr;
    };

    void OnCarEntering(const TransportEnterEventArgs& args);
    void OnCarEntered(const TransportEnterEventArgs& args);
    void OnCarExited(const TransportExitEventArgs& args);
    CarWheelEffect* CalculateTargetWheelEffect(const WheelFx& fx) const;
    void UpdateEffect(WheelFx& fx);
    void BeginEffects(WheelFx& fx);
    void EndEffects(WheelFx& fx);

    Car& _car;
    const CarWheelsVisualiserConfig& _config;
    const CarMovement& _carMovement;
    const CarController& _carControls;
    std::vector<WheelFx> _wheels;
    FrameSkipper _raycastEffectSkipper;
    bool _effectsEnabled = false;
};

} // namespace Vantor

template <> inline constexpr std::array Vantor::Platform::EnumStarts<Vantor::CarWheelEffect::EffectType>{0, 64};
