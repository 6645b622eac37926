/*
 * Chooses a car's lights from its driver, controls and movement, and passes them to the light
 * components. One rear state sets both the glow of the rear meshes and the brake and reverse
 * glares, while the front lights need only a driver and darkness. The glares drop requests made
 * during a fade, so the state is sent repeatedly.
 */
#include "vehicles/drive/CarLights.h"

#include "core/utility/DeveloperSwitch.h"
#include "platform/tweens/Tween.h"
#include "vehicles/drive/CarController.h"
#include "vehicles/drive/CarDriver.h"
#include "vehicles/drive/CarMovement.h"
#include "world/day_night/DayNightCycleProvider.h"

#include <cmath>

namespace Vantor {

void CarLights::Start() {
    for (const auto& light : _car.LightRendererProviders()) light->SetGlow(0);
}

void CarLights::Stop() {
    for (const auto& light : _car.LightRendererProviders()) KillTweens(*light, {}, true);
    for (const auto& effect : _car.LightEffectProviders()) effect->Clear();
}

void CarLights::OnFixedUpdate() {
    Scope scope("CarLights.OnFixedUpdate");
    Character* driver = DriverOf(_car);
    bool isPlayer = IsPlayerCharacter(driver);
    // Other cars are still refreshed now and then, which darkens the rear lights of a car the
    // player has left.
    if (isPlayer || _frameSkipperBackLights.IncrementAndCheck(15)) SetBackLights(isPlayer ? PlayerBackLights() : BackLights::Dark);
    if (isPlayer || _frameSkipperFrontLights.IncrementAndCheck(15))
        SetEffect(CarLightEffectProvider::Type::FrontLights, driver && !Services::Get<IDayNightCycleProvider>().IsDaytimeNow());
    // The countdown starts at 5 when a collision ends, so the check runs on the fifth step after
    // it; another collision ending meanwhile starts the wait again.
    if (_updateLightsTicks > 0 && --_updateLightsTicks == 0) UpdateLightsDeformation();
}

CarLights::BackLights CarLights::PlayerBackLights() const {
    // Keys for testing. The first one in this list that is held overrides the pedals.
    using enum BackLights;
    for (auto [key, state] : {std::pair{Key::N, Reversed}, {Key::B, Brakes}, {Key::V, Dark}, {Key::C, Glowing}})
        if (DeveloperSwitch::IsKeyHeld(key)) return state;
    if (!_movement.OnGround()) return BackLights::Glowing;
    // A car that brakes at 0.5 m/s or less falls through to the last line. Its gas is 0 while
    // braking, so it glows without the brake glare.
    if (_carController.Brakes() && std::abs(_movement.ForwardSpeed()) > 0.5f) return BackLights::Brakes;
    if (_carController.Reversed() && _carController.Gas() < -0.01f) return BackLights::Reversed;
    return _carController.Gas() > 0 ? BackLights::Dark : BackLights::Glowing;
}

void CarLights::SetBackLights(BackLights state) {
    SetGlowing(state != BackLights::Dark);
    SetEffect(CarLightEffectProvider::Type::BrakeLights, state == BackLights::Brakes);
    SetEffect(CarLightEffectProvider::Type::ReverseLights, state == BackLights::Reversed);
}

void CarLights::SetGlowing(bool isGlowing) {
    // The state arrives on every step of the player's car; without this return the fade would
    // start afresh each time.
    if (std::exchange(_isGlowing, isGlowing) == isGlowing) return;
    for (const auto& light : _car.LightRendererProviders()) {
        KillTweens(*light); // a slow fade-out would outlast a quick fade-in
        To(*light, &CarLightRendererProvider::Glow, &CarLightRendererProvider::SetGlow, isGlowing ? 1 : 0, isGlowing ? 0.2f : 0.33f);
    }
}

void CarLights::SetEffect(CarLightEffectProvider::Type type, bool isOn) {
    for (const auto& effect : _car.LightEffectProviders()) {
        if (effect->MyType == type) isOn ? effect->TurnOn() : effect->TurnOff();
    }
}

void CarLights::UpdateLightsDeformation() {
    for (const auto& effect : _car.LightEffectProviders()) {
        if (_car.IsMeshDeformedNear(effect->GetObject().Position(), _config.LightsDeformationDistance, _config.LightsDeformationPower))
            effect->SetActive(false);
    }
}

} // namespace Vantor
