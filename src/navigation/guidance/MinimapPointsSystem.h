#pragma once

#include "navigation/guidance/MinimapPointView.h"
#include "navigation/guidance/NavigationAssets.h"
#include "platform/base/Tables.h"
#include "platform/look/Camera.h"

#include <vector>

namespace Vantor {

// The minimap points of one guidance layer: keeps each at its target or at the map's rim, at a constant size.
class MinimapPointsSystem {
public:
    static inline bool MapMode = false; // while the world map is open

    explicit MinimapPointsSystem(Object& pointViewsParent);

    void Update();

    void AddPoint(Object& root, const NavigationVisualData& visualData, bool ignoreNavigation); // hidden until it is faded in
    void ClearPoint(const Ref<Object>& root);
    void ClearAll(float duration);
    void FadeOutAll(float duration);
    void SetPointVisibleAnimated(bool isVisible, const Ref<Object>& root, float duration);
    void SetFocused(bool isFocused);

    // These consider only the points that are not ignored.
    bool IsAnyNavigationPointActive() const;
    Vector3 CalculateActiveNavigationPointsAveragePosition() const;
    void GetNavigationTargetPoints(std::vector<Vector3>& buffer, const NavigationVisualData* only = nullptr) const;

private:
    struct PointContext {
        Ref<MinimapPointView> PointView;
        const NavigationVisualData* VisualData = nullptr;
        bool IgnoreNavigation = false;
    };

    MinimapPointView& PopPoint(const NavigationVisualData& visualData);
    void UpdatePoint(Vector3 position, const PointContext& context) const;

    OrderedMap<Ref<Object>, PointContext> _pointsByRoot;
    OrderedMap<const NavigationVisualData*, std::vector<Ref<MinimapPointView>>> _pointViewPools;
    Ref<Object> _pointViewsParent;
    Ref<Camera> _minimapCamera;
    bool _isFocused = false;
};

} // namespace Vantor
