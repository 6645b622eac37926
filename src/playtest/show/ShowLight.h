#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <string>

namespace Vantor {

// The light and the bent world of show scenes, in which no clock runs.
class ShowLight final : public Component {
public:
    void Change(std::string look); // to that SkyCombination

    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

    static void Describe(Describer<ShowLight>& type) { type.Fields<&ShowLight::_look>(); }

private:
    std::string _look = "day";
};

} // namespace Vantor
