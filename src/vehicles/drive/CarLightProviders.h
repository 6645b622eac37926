#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

namespace Vantor {

// Marks a rear-light mesh, whose "_Lights" value makes it glow.
class CarLightRendererProvider final : public Component {
public:
    float Glow() const; // 0 to 1
    void SetGlow(float glow);

    static void Describe(Describer<CarLightRendererProvider>&) {}
};

// The glare of a pair of lights, which fades on and off. The `shine` object is inactive while the lights are off.
class CarLightEffectProvider final : public Component {
public:
    enum class Type { FrontLights, BrakeLights, ReverseLights };

    Type MyType = Type::FrontLights;

    bool IsShining() const { return _state != State::Off; }

    void TurnOn(); // only when it is fully off
    void TurnOff(); // only when it is held lit
    void Clear();

    static void Describe(Describer<CarLightEffectProvider>& type) {
        type.Fields<&CarLightEffectProvider::MyType, &CarLightEffectProvider::_shine>();
    }

private:
    enum class State { Off, ComingOn, Held, GoingOff };

    float Brightness() const;
    void SetBrightness(float brightness);

    Ref<MeshRenderer> _shine;
    State _state = State::Off;
};

} // namespace Vantor
