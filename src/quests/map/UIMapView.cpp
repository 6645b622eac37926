/*
 * Shows the world map's icons and route lines from pools kept for each prefab, and keeps zoom and
 * scroll position within the picture. OnPrepared has to run before any icon is set, because it
 * creates the storages that the icon methods look up. Icons and lines that are no longer needed
 * are deactivated and put back in the pool of their own prefab. Places come in as map points, are
 * clamped to 0..1 and are then turned into picture or scroll coordinates.
 */
#include "quests/map/UIMapView.h"

#include "core/pools/PopOrClone.h"
#include "hud/tutorials/TapTutorial.h"

#include <algorithm>

namespace Vantor {

static Vector2 ClampToMap(Vector2 point) { return {Clamp01(point.x), Clamp01(point.y)}; }

void UIMapView::OnPrepared() {
    // The slider reports raw values, which SetScale takes; SetScale writes them back silently, so
    // the two don't call each other forever.
    _scaleSlider->Changed.Subscribe(*this, &UIMapView::SetScale);
    _closeButton->Clicked.Subscribe(*this, [this] { CloseButtonClick.Raise(); });
    for (auto* prefab : {_playerIconPrefab, _lockedBusinessIconPrefab, _loopedBusinessIconPrefab, _questLineNavigationTargetIconPrefab})
        _iconStoragesByPrefab.Add(prefab);
    _mapImage->OwnMaterial().Set(PropertyOf("_DistrictCountLimit"), float(MapMask::DistrictCountLimit));
    _mapImage->OwnMaterial().Set(PropertyOf("_ObjectKindCountLimit"), float(MapMask::ObjectKindCountLimit));
    // OnLateFrame starts from this position in every frame, so it has to be read before the icon
    // is first pushed aside.
    for (GangDistrictBinding& binding : _gangDistrictBindings)
        if (binding.BossIcon) binding.InitialAnchorPosition = binding.BossIcon->BaseRectTransform().AnchoredPosition();
}

void UIMapView::OnCreated() { SetActive(false); }

void UIMapView::Show(const MapIconSpecification& playerIconSpecification, Vector2 startMapCameraViewportPoint, float normalizedScale) {
    SetActive(true);
    SetIcons({&playerIconSpecification, 1}, *_playerIconPrefab);
    // The scale comes before the scroll, since Scroll reads the content's current scale to find
    // its range.
    SetScale(NormalizedToRawScale(normalizedScale));
    Scroll(startMapCameraViewportPoint);
}

void UIMapView::Hide() {
    SetActive(false);
    // This also forgets the businesses of the icons, so all icons must be set again after the next
    // Show. Route lines stay until DestroyRoadRenderer.
    for (auto& [prefab, storage] : _iconStoragesByPrefab) ClearActiveIcons(storage);
}

// Icons

void UIMapView::SetIcons(Icons specifications, const UIMapIcon& iconPrefab) {
    ClearActiveIcons(_iconStoragesByPrefab.Get(&iconPrefab));
    for (const MapIconSpecification& specification : specifications) PopMapIcon(iconPrefab, specification);
}

UIMapIcon& UIMapView::PopMapIcon(const UIMapIcon& iconPrefab, const MapIconSpecification& specification) {
    IconStorage& storage = _iconStoragesByPrefab.Get(&iconPrefab);
    UIMapIcon& icon = PopOrClone(storage.Pool, iconPrefab, *_iconsParent);
    storage.Active.push_back(icon);
    if (&iconPrefab != _playerIconPrefab) icon.GetObject().SetSiblingIndex(0); // the player's icon stays in sight above them
    if (!icon.Click.HasListeners()) { // an icon never changes its kind, so it is subscribed once
        if (&iconPrefab == _loopedBusinessIconPrefab) icon.Click.Subscribe(*this, &UIMapView::OnLoopedBusinessIconClick);
        if (&iconPrefab == _questLineNavigationTargetIconPrefab)
            icon.Click.Subscribe(*this, [this] { QuestLineNavigationTargetClick.Raise(); });
    }
    icon.Setup(specification);
    // SetScale only updates icons that are active when it runs, so an icon added later has to
    // catch up with the current zoom here.
    icon.UpdateDistanceLayers(RawToNormalizedScale(_scaleSlider->Value()));
    return icon;
}

// Takes the icon out of Active and out of the business lookup before pooling it, so a pooled icon
// is neither found by its former business nor updated on zoom.
void UIMapView::PushMapIcon(UIMapIcon& icon, IconStorage& storage) {
    std::erase(storage.Active, Ref(icon));
    _loopedBusinessIdsByIcon.Remove(icon);
    icon.StopBounce();
    icon.SetActive(false);
    storage.Pool.push_back(icon);
}

// PushMapIcon erases from the same vector, so this takes the last icon until none is left instead
// of iterating.
void UIMapView::ClearActiveIcons(IconStorage& storage) {
    while (!storage.Active.empty()) PushMapIcon(*storage.Active.back(), storage);
}

// A business may have several icons: two specifications give two entries with the same id.
void UIMapView::SetLoopedBusinessIcons(const BusinessId& businessId, Icons specifications) {
    ClearLoopedBusinessIcons(businessId);
    for (const MapIconSpecification& specification : specifications)
        _loopedBusinessIdsByIcon.Add(PopMapIcon(*_loopedBusinessIconPrefab, specification), businessId);
}

// Each push removes the found entry, so the search starts again until it finds none. The id must
// not refer into the lookup itself, as its entry is removed on the way.
void UIMapView::ClearLoopedBusinessIcons(const BusinessId& businessId) {
    while (UIMapIcon* icon = FindLoopedBusinessIcon(businessId)) PushMapIcon(*icon, _iconStoragesByPrefab.Get(_loopedBusinessIconPrefab));
}

UIMapIcon* UIMapView::FindLoopedBusinessIcon(const BusinessId& businessId) const {
    for (const auto& [icon, id] : _loopedBusinessIdsByIcon)
        if (id == businessId) return icon.Get();
    return nullptr;
}

void UIMapView::OnLoopedBusinessIconClick(UIMapIcon& icon) {
    BusinessId businessId = _loopedBusinessIdsByIcon.Get(icon); // a copy: a handler may remove the icon
    // Selecting before the event lets a selection made by a handler stand.
    SelectLoopedBusinessIcons(businessId);
    LoopedBusinessIconClick.Raise(businessId);
}

void UIMapView::SelectLoopedBusinessIcons(const BusinessId& businessId) {
    for (const auto& [icon, id] : _loopedBusinessIdsByIcon) icon->SetSelected(id == businessId);
}

void UIMapView::UnselectLoopedBusinessIcons() {
    for (const auto& [icon, id] : _loopedBusinessIdsByIcon) icon->SetSelected(false);
}

void UIMapView::PointAt(const UIMapIcon* icon) {
    _tapTutorial->SetActive(icon != nullptr);
    if (icon) _tapTutorial->GetObject().SetPosition(icon->TapArea().Position());
}

// Only the first icon found bounces, even if the business has several; without icons nothing
// happens.
void UIMapView::StartIconBounce(const BusinessId& businessId) {
    if (UIMapIcon* icon = FindLoopedBusinessIcon(businessId)) icon->StartBounce();
}

void UIMapView::StopIconBounce(const BusinessId& businessId) {
    if (UIMapIcon* icon = FindLoopedBusinessIcon(businessId)) icon->StopBounce();
}

// Routes

UIMapViewRoadRendererHandle UIMapView::PopRoadRenderer(const Polyline& prefab) {
    // Handles count up from 1, so 0 names no line and an old handle can't reach a line that was
    // taken from the pool again.
    auto handle = UIMapViewRoadRendererHandle(++_lastRoadRendererHandle);
    _roadRendererContexts[handle] = {&prefab, PopOrClone(_roadRendererPools[&prefab], prefab, *_roadRenderersParent)};
    return handle;
}

void UIMapView::DestroyRoadRenderer(UIMapViewRoadRendererHandle rendererHandle) {
    auto [prefab, line] = _roadRendererContexts.Take(rendererHandle);
    // An unknown handle yields an empty context, whose line is null.
    if (!line) return;
    line->SetActive(false);
    _roadRendererPools[prefab].push_back(line);
}

void UIMapView::SetRoadPoints(UIMapViewRoadRendererHandle rendererHandle, Color roadColor, std::span<const Vector2> points) {
    Polyline& line = *_roadRendererContexts.Get(rendererHandle).Instance;
    line.SetColor(roadColor);
    // Compared before the resize, which would make the sizes equal.
    bool hasChanged = line.Points.size() != points.size();
    line.Points.resize(points.size());
    for (size_t i = 0; i < points.size(); ++i) {
        // The exchange stores the new point and returns the old one. The threshold is a squared
        // length, so 1e-10 means a step of 0.00001 units; smaller steps alone don't mark the line
        // as changed.
        Vector2 point = ViewportToMapImageLocalPoint(points[i]), step = point - std::exchange(line.Points[i], point);
        hasChanged |= Dot(step, step) >= 1e-10f;
    }
    if (hasChanged) line.MarkChanged();
}

// With a picture from (-500, -300) of size (1000, 600), the map point (0.75, 0.5) becomes (250,
// 0).
Vector2 UIMapView::ViewportToMapImageLocalPoint(Vector2 mapCameraViewportPoint) const {
    Rect image = Rectangle::Of(*_mapImage).Local();
    return image.Min + ClampToMap(mapCameraViewportPoint) * image.Size;
}

// Zoom and scrolling. The content's anchor and pivot lie in the middle of the viewport.

float UIMapView::NormalizedToRawScale(float normalizedScale) const {
    return Lerp(_scaleSlider->Min, _scaleSlider->Max, Clamp01(normalizedScale));
}

float UIMapView::RawToNormalizedScale(float scale) const { return ShareBetween(_scaleSlider->Min, _scaleSlider->Max, scale); }

void UIMapView::SetScale(float scale) {
    _scaleSlider->SetValueSilently(scale);
    _scrollRect->StopMovement();
    Rectangle& content = *_scrollRect->Content;
    // Scaling the offset too keeps the same map point in the middle of the viewport: an offset of
    // 100 at scale 1 becomes 200 at scale 2. The old scale is read here, before it is replaced,
    // and must not be zero.
    Vector2 position = content.AnchoredPosition() * (scale / content.GetObject().LocalScale().x);
    content.GetObject().SetLocalScale(Vector3(scale));
    PlaceContent(position);
    for (const auto& [prefab, storage] : _iconStoragesByPrefab)
        for (const Ref<UIMapIcon>& icon : storage.Active) icon->UpdateDistanceLayers(RawToNormalizedScale(scale));
}

// Keeps the picture's edges out of the viewport. Along an axis where the picture is the smaller one, it is centered.
void UIMapView::PlaceContent(Vector2 position) {
    Rectangle& content = *_scrollRect->Content;
    // Half of what the picture exceeds the viewport by. A width of 2000 at scale 1.5 in a viewport
    // of 1000 leaves 1000 to either side; at scale 0.4 it is -100, so the picture is centered.
    Vector2 room = (content.Size() * content.GetObject().LocalScale().x - _scrollRect->Viewport->Size()) / 2;
    auto limit = [](float value, float most) { return most > 0 ? std::clamp(value, -most, most) : 0; };
    content.SetAnchoredPosition({limit(position.x, room.x), limit(position.y, room.y)});
}

void UIMapView::Scroll(Vector2 mapCameraViewportPoint) {
    _scrollRect->StopMovement();
    float scale = _scrollRect->Content->GetObject().LocalScale().x;
    _scrollRect->SetNormalized(MapCameraViewportPointToScrollNormalizedPosition(mapCameraViewportPoint, scale));
}

Vector2 UIMapView::MapCameraViewportPointToScrollNormalizedPosition(Vector2 mapCameraViewportPoint, float scale) const {
    // Low and high are the places on the scaled picture that lie in the middle at both ends of the
    // scroll range. For a size of 3000 and a viewport of 1000 they are 500 and 2500, so a point at
    // 0.75 (2250) gives 0.875. Places outside them can't reach the middle.
    Vector2 size = _scrollRect->Content->Size() * scale, low = _scrollRect->Viewport->Size() / 2, high = size - low;
    Vector2 target = ClampToMap(mapCameraViewportPoint) * size;
    return {ShareBetween(low.x, high.x, target.x), ShareBetween(low.y, high.y, target.y)};
}

} // namespace Vantor
