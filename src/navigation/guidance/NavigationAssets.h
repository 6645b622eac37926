#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/look/Material.h"
#include "units/feedback/NavigationType.h"

#include <memory>
#include <vector>

namespace Vantor {

class MinimapPathView;
class MinimapPointView;
class NavigationArrow;
class NavigationCircle;
class NavigationPointerView;
class SpritePathView;

// The look of one type of guidance.
struct NavigationVisualData {
    NavigationType Type = NavigationType::QuestLine;
    bool MinimapPointsAlwaysConstrained = false; // stays inside the minimap's frame even when its layer is not focused
    float MinimapPointSize = 0; // the point's radius as a share of the minimap's height
    Platform::Color Color, RoadColor;
    const MinimapPointView* MinimapPointViewPrefab = nullptr;
    const NavigationArrow* ArrowPrefab = nullptr;
    const NavigationPointerView* WalkAreaPointerViewPrefab = nullptr;
    const NavigationPointerView* TransportAreaPointerViewPrefab = nullptr;
    const NavigationPointerView* TransportRacePointerViewPrefab = nullptr;
    const NavigationPointerView* BigAreaPointerViewPrefab = nullptr;
    const NavigationPointerView* ObjectPointerViewPrefab = nullptr;
    const NavigationPointerView* CargoAreaPointerViewPrefab = nullptr;
};

struct NavigationAssets {
    const NavigationCircle* NavigationCircleZonePrefab = nullptr;
    const SpritePathView* RoadPathView = nullptr;
    const Vantor::MinimapPathView* MinimapPathView = nullptr;
    std::shared_ptr<const Sprite> BanditKillIcon, FarmSpecificQuestIcon;
    std::vector<NavigationVisualData> VisualData;

    const NavigationVisualData& GetVisualData(NavigationType type) const;
};

void Check(const NavigationAssets& assets, Problems& problems);

} // namespace Vantor
