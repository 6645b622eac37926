#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

class DayNightCycle;

// Shows one object by day and another by night.
class DayNightItem final : public Component {
public:
    void Init(DayNightCycle& cycle);
    void DisableNight(); // always show the day object from now on; not used in this city

    static void Describe(Describer<DayNightItem>& type) { type.Optional<&DayNightItem::_enableAtDay, &DayNightItem::_enableAtNight>(); }

private:
    void Show(bool isDay);

    Ref<Object> _enableAtDay, _enableAtNight;
    bool _hasNight = true;
};

} // namespace Vantor
