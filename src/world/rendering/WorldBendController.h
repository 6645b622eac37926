#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Bends the world down with the distance from the camera, as on a small planet. Every level has one.
class WorldBendController final : public Component {
public:
    float BendAmount() const { return _bendAmount; }

    float BendPower() const { return _bendPower; }

    void OnStarted() override;

    static void Describe(Describer<WorldBendController>& type) {
        type.Fields<&WorldBendController::_bendAmount, &WorldBendController::_bendPower>();
    }

private:
    float _bendAmount = 0.003f, _bendPower = 1.85f;
};

} // namespace Vantor
