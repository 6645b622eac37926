#pragma once

#include "platform/base/Tables.h"
#include "units/widgets/CircleProgressBar.h"
#include "units/widgets/FloorWidgets.h"
#include "units/widgets/LockBuildingWidget.h"
#include "units/widgets/TimerWidget.h"

namespace Vantor {

enum class CircleProgressType { None, Default, Enemy, House };

// The templates of widgets that are shown in the world.
struct WidgetAssets {
    const SpriteRenderer* ModifierIconWidgetPrefab = nullptr; // the icon of an enemy's perk
    const ArrowFloorWidget* ArrowFloorWidgetPrefab = nullptr;
    const CircleFloorWidget* CircleFloorWidget = nullptr;
    const TrailRenderer* TrailWidget = nullptr; // behind a dashing enemy

    // Not used in this city.
    OrderedMap<CircleProgressType, const CircleProgressBar*> CirclePrefabs;
    const Object* LockPrefab = nullptr;
    const TimerWidget* TimerPrefab = nullptr;
    const LockBuildingWidget* LockBuildingWidgetPrefab = nullptr;
};

} // namespace Vantor
