#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Windows and lamps of the whole city light up in the evening. One stands in every city.
class DayAndNightBuildings final : public Component {
public:
    void OnStarted() override;
    void OnDestroyed() override;

    static void Describe(Describer<DayAndNightBuildings>& type) {
        type.Fields<&DayAndNightBuildings::_dayValue, &DayAndNightBuildings::_nightValue, &DayAndNightBuildings::_changeTime>();
    }

private:
    void AnimateBuildingMaterial();

    float _dayValue = 0, _nightValue = 1;
    float _changeTime = 5; // seconds
};

} // namespace Vantor
