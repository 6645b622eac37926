#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

class DayNightCycle;

// Fades the city's windows and lamps in at nightfall and out at dawn. Every city has one.
class DayAndNightBuildings final : public Component {
public:
    void Init(DayNightCycle& cycle);
    void OnDestroyed() override;

    static void Describe(Describer<DayAndNightBuildings>& type) {
        type.Fields<&DayAndNightBuildings::_dayValue, &DayAndNightBuildings::_nightValue, &DayAndNightBuildings::_changeTime>();
    }

private:
    float _dayValue = 0, _nightValue = 1;
    float _changeTime = 5; // seconds
};

} // namespace Vantor
