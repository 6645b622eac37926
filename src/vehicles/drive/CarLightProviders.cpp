/*
 * Passes light values through to the renderers' overrides and runs the glare's fades. A glare goes
 * from off through a half-second fade-in to held, and back through a shorter fade-out that ends in
 * Clear.
 */
#include "vehicles/drive/CarLightProviders.h"

#include "platform/tweens/Tween.h"
#include "world/rendering/ShaderProperties.h"

namespace Vantor {

static const PropertyId ShineAppearId = PropertyOf("_Appear");

float CarLightRendererProvider::Glow() const { return GetObject().Get<Renderer>().Overrides().Float(ShaderProperties::LightsId); }

void CarLightRendererProvider::SetGlow(float glow) { GetObject().Get<Renderer>().Overrides().Set(ShaderProperties::LightsId, glow); }

float CarLightEffectProvider::Brightness() const { return _shine->Overrides().Float(ShineAppearId); }

void CarLightEffectProvider::SetBrightness(float brightness) { _shine->Overrides().Set(ShineAppearId, brightness); }

void CarLightEffectProvider::TurnOn() {
    constexpr float comingOnTime = 0.5f;
    // A request made during a fade is dropped, not queued, so the caller has to repeat it, as
    // CarLights does.
    if (_state != State::Off) return;
    _state = State::ComingOn;
    // Set before the object is shown, or it could appear at an old brightness.
    SetBrightness(0);
    _shine->SetActive(true);
    To(*this, &CarLightEffectProvider::Brightness, &CarLightEffectProvider::SetBrightness, 1, comingOnTime)
        .With(Ease::OutExpo)
        .OnComplete(*this, [this] { _state = State::Held; });
}

void CarLightEffectProvider::TurnOff() {
    constexpr float goingOffTime = 0.15f;
    if (_state != State::Held) return;
    _state = State::GoingOff;
    To(*this, &CarLightEffectProvider::Brightness, &CarLightEffectProvider::SetBrightness, 0, goingOffTime).OnComplete(*this, [this] {
        Clear();
    });
}

void CarLightEffectProvider::Clear() {
    // Clear can also cut a fade short. A fade-in left running would end by marking an inactive
    // glare as held.
    KillTweens(*this);
    _state = State::Off;
    _shine->SetActive(false);
}

} // namespace Vantor
