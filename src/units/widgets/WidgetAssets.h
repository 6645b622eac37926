#pragma once

#include "platform/base/Tables.h"
#include "units/widgets/CircleProgressBar.h"
#include "units/widgets/FloorWidgets.h"
#include "units/widgets/LockBuildingWidget.h"
#include "units/widgets/TimerWidget.h"

namespace Vantor {

enum class CircleProgressType { None, Default, Enemy, House };

// The templates of what hangs in the world to tell something.
struct WidgetAssets {
    OrderedMap<CircleProgressType, const CircleProgressBar*> CirclePrefabs;
    const Object* LockPrefab = nullptr;
    const TimerWidget* TimerPrefab = nullptr;
    const LockBuildingWidget* LockBuildingWidgetPrefab = nullptr;
    const SpriteRenderer* ModifierIconWidgetPrefab = nullptr; // a perk of an enemy
    const ArrowFloorWidget* ArrowFloorWidgetPrefab = nullptr;
    const CircleFloorWidget* CircleFloorWidget = nullptr;
    const TrailRenderer* TrailWidget = nullptr; // behind an enemy who storms
};

} // namespace Vantor
