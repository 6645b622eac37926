/*
 * Keeps a view for each guidance target and places it anew in Update. Views are pooled by visual
 * data, as each kind has its own prefab: AddPoint takes one from the pool, ClearPoint and ClearAll
 * give it back. A new point stays hidden until SetPointVisibleAnimated fades it in. The focus is
 * kept here as well, so that points added later start with the right effect state.
 */
#include "navigation/guidance/MinimapPointsSystem.h"

#include "world/rendering/CameraSceneSetup.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

MinimapPointsSystem::MinimapPointsSystem(Object& pointViewsParent)
    : _pointViewsParent(pointViewsParent), _minimapCamera(Services::Get<CameraSceneSetup>().MinimapCamera()) {}

MinimapPointView& MinimapPointsSystem::PopPoint(const NavigationVisualData& visualData) {
    std::vector<Ref<MinimapPointView>>& pool = _pointViewPools[&visualData];
    if (pool.empty()) {
        pool.emplace_back(Clone(*visualData.MinimapPointViewPrefab, _pointViewsParent.Get()));
        pool.back()->Init();
    }
    MinimapPointView& view = *pool.back();
    pool.pop_back();
    // ClearAll pools views that may still be fading, so this ends the fade and hides the view
    // before its next use.
    view.FadeOut(0);
    return view;
}

void MinimapPointsSystem::AddPoint(Object& root, const NavigationVisualData& visualData, bool ignoreNavigation) {
    PointContext& context = _pointsByRoot.Add(root, PointContext{nullptr, &visualData, ignoreNavigation});
    context.PointView = PopPoint(visualData);
    context.PointView->SetColor(visualData.Color);
    context.PointView->SetEffectPlaying(_isFocused);
}

void MinimapPointsSystem::ClearPoint(const Ref<Object>& root) {
    PointContext context = _pointsByRoot.Take(root);
    // A root without a point yields an empty context, and there is nothing to give back.
    if (!context.PointView) return;
    context.PointView->FadeOut(0);
    _pointViewPools[context.VisualData].push_back(context.PointView);
}

void MinimapPointsSystem::FadeOutAll(float duration) {
    for (const auto& [root, context] : _pointsByRoot) context.PointView->FadeOut(duration);
}

void MinimapPointsSystem::ClearAll(float duration) {
    FadeOutAll(duration);
    for (const auto& [root, context] : _pointsByRoot) _pointViewPools[context.VisualData].push_back(context.PointView);
    _pointsByRoot.clear();
}

void MinimapPointsSystem::SetPointVisibleAnimated(bool isVisible, const Ref<Object>& root, float duration) {
    if (const PointContext* context = _pointsByRoot.Find(root))
        isVisible ? context->PointView->FadeIn(duration) : context->PointView->FadeOut(duration);
}

void MinimapPointsSystem::SetFocused(bool isFocused) {
    _isFocused = isFocused;
    for (const auto& [root, context] : _pointsByRoot) context.PointView->SetEffectPlaying(isFocused);
}

void MinimapPointsSystem::Update() {
    for (const auto& [root, context] : _pointsByRoot) {
        // Points whose target is gone are cleared even while the parent is switched off; the
        // others are moved only while it is on.
        if (!root)
            ClearPoint(Ref<Object>(root));
        else if (_pointViewsParent->IsActiveSelf())
            UpdatePoint(root->Position(), context);
    }
}

void MinimapPointsSystem::UpdatePoint(Vector3 position, const PointContext& context) const {
    constexpr float rim = 0.05f, rimDepth = 100, mapScale = 120, focusedSizeMultiplier = 1.5f;
    const Camera& camera = *_minimapCamera;
    if (_isFocused || context.VisualData->MinimapPointsAlwaysConstrained) {
        Vector3 place = camera.WorldToViewport(position);
        // The rim is 5% of the view on each side: a target at (1.4, 0.5) is drawn at (0.95, 0.5).
        // One inside the rim keeps its true position.
        if (std::min(place.x, place.y) < rim || std::max(place.x, place.y) > 1 - rim) {
            if (place.z < 0) place = -place;
            position = camera.ViewportToWorld({std::clamp(place.x, rim, 1 - rim), std::clamp(place.y, rim, 1 - rim), rimDepth});
        }
    }
    // The height that the camera sees at the point's distance: at 100 units and a 60 degree field
    // of view, about 115.5. Scaling by it keeps the size on the map the same at any distance, here
    // about 231, or 346 when focused. The world map uses a fixed scale of 120 instead.
    float viewHeight = 2 * Distance(camera.GetObject().Position(), position) * std::tan(camera.FieldOfView / 2 * ToRadians);
    float scale = MapMode ? mapScale : 2 * viewHeight * (_isFocused ? focusedSizeMultiplier : 1);
    Object& view = context.PointView->GetObject();
    // Taking the camera's rotation keeps the flat sprites facing it.
    view.SetPose({position, camera.GetObject().Rotation()});
    view.SetLocalScale(Vector3(scale * context.VisualData->MinimapPointSize));
}

bool MinimapPointsSystem::IsAnyNavigationPointActive() const {
    return std::ranges::any_of(_pointsByRoot, [](const auto& entry) { return !entry.Value.IgnoreNavigation; });
}

Vector3 MinimapPointsSystem::CalculateActiveNavigationPointsAveragePosition() const {
    std::vector<Vector3> positions;
    GetNavigationTargetPoints(positions);
    Vector3 average;
    // Each position adds its share, so x values of 10 and 30 give 5 + 15 = 20. Without points the
    // loop doesn't run, and nothing is divided by 0.
    for (Vector3 position : positions) average += position / static_cast<float>(positions.size());
    return average;
}

void MinimapPointsSystem::GetNavigationTargetPoints(std::vector<Vector3>& buffer, const NavigationVisualData* only) const {
    // The buffer is emptied first, so callers can reuse one. The filter compares addresses, so it
    // must be the very object that was given to AddPoint.
    buffer.clear();
    for (const auto& [root, context] : _pointsByRoot)
        if (root && !context.IgnoreNavigation && (!only || context.VisualData == only)) buffer.push_back(root->Position());
}

} // namespace Vantor
