#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <string>

namespace Vantor {

// How an hour of the day looks.
struct LightLook {
    std::string Id;
    Color Sun;
    float Intensity = 1;
    Vector3 Turn; // of the sun, degrees
    Color Sky, Equator, Ground; // ambient light
    Color Horizon, Top; // of the sky; the fog is the horizon
    float Lamps = 0; // how many are on, 0 to 1
    bool HasStars = false;
};

// The light and the bent world of show scenes, in which no clock runs.
class ShowLight final : public Component {
public:
    void Change(std::string look); // to the LightLook of that name

    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

    static void Describe(Describer<ShowLight>& type) { type.Fields<&ShowLight::_look>().Methods<&ShowLight::Change>(); }

private:
    std::string _look = "day";
};

} // namespace Vantor
