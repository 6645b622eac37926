/*
 * Builds the level's canvases and views from a pack, finds views by their class, and converts
 * between world, viewport and canvas positions. OnAwake must have run before a view or canvas is
 * fetched, and SetWorldView before a conversion that involves the world. Those conversions share
 * one camera and one bend: points are bent before they are projected, and unbent on the way back.
 */
#include "ui/root/UISystem.h"

#include "platform/base/Text.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Vantor {

void UISystem::OnAwake() {
    for (int i = 0; i < int(_pack->ElementPacks.size()); ++i) CreateCanvas(i);
    // Throws if the pack's index lies outside the canvases, so it must come after the loop that
    // makes them.
    _hudCanvas = _canvases.at(size_t(_pack->HudCanvasIndex));

    _characterCamera->SetActive(false);
    _portraitCharacterCamera->SetActive(false);
    _weaponCamera->SetActive(false);
}

void UISystem::CreateCanvas(int index) {
    auto& canvas = Clone(*_pack->CanvasPrefab, _canvasRoot.Get());
    canvas.GetObject().SetName(Format("Canvas_{0}", index));
    canvas.SetOrder(index);
    canvas.SetCamera(_uiCamera);
    // Every listed view is cloned, even a second one of the same class. That one is drawn but
    // can't be fetched by its class.
    for (const UIElement* element : _pack->ElementPacks[size_t(index)].Elements) RegisterElement(Clone(*element, &canvas.GetObject()));
    _canvases.push_back(canvas);
}

void UISystem::RegisterElement(UIElement& element) {
    const Type& type = TypeOf(element);
    if (!_elements.Contains(&type)) _elements.Add(&type, element);
}

UIElement& UISystem::FindElement(const Type& type) const {
    const Ref<UIElement>* found = _elements.Find(&type);
    if (!found) throw KeyNotFound(Format("No pack has a {0}", type.Name()));
    return **found;
}

Canvas& UISystem::GetCanvas(int index) {
    const auto& canvases = Instance()._canvases;
    // With three canvases, -1 gives the first and 7 the last. The inner max keeps the upper bound
    // from falling below 0 when there are none, and at() then throws.
    return *canvases.at(size_t(std::clamp(index, 0, std::max(0, int(canvases.size()) - 1))));
}

void UISystem::SetWorldView(const GameplayCameraWrapper& camera, float bendPower, float bendAmount) {
    _gameplayCamera = &camera;
    _bendPower = bendPower;
    _bendAmount = bendAmount;
}

Vector3 UISystem::WorldToViewportPoint(Vector3 worldPoint) {
    const UISystem& ui = Instance();
    Vector3 eye = ui._gameplayCamera->CameraTransform().Position();
    return ui._gameplayCamera->WorldToViewportPoint(ApplyWorldBend(worldPoint, ui._bendPower, ui._bendAmount, eye));
}

Vector2 UISystem::FromWorldToUI(Vector3 worldPosition) {
    Vector3 place = WorldToViewportPoint(worldPosition);
    return Vector2(place.x, place.y) * GetCanvas().Size();
}

Vector3 UISystem::UIToViewport(Vector2 uiPosition) {
    Vector2 size = GetCanvas().Size();
    return {uiPosition.x / size.x, uiPosition.y / size.y, 0};
}

Ray UISystem::ViewportPointToRay(Vector3 viewportPoint) {
    const UISystem& ui = Instance();
    const GameplayCameraWrapper& camera = *ui._gameplayCamera;
    Vector3 eye = camera.CameraTransform().Position();
    // Viewport 0 to 1 becomes -1 to 1, so the middle, 0.5, becomes 0. The depth of 1 picks a point
    // ahead of the eye, which is enough to fix the direction.
    Vector3 inCamera = camera.ProjectionMatrix().Inverse().Point({2 * viewportPoint.x - 1, 2 * viewportPoint.y - 1, 1});
    Vector3 seen = camera.CameraToWorldMatrix().Point(inCamera);
    // The point was seen in the bent world, so it is unbent before the direction is taken.
    return {eye, Normalize(RevertWorldBend(seen, ui._bendPower, ui._bendAmount, eye) - eye)};
}

Vector3 UISystem::FromUIToWorldByPlane(Vector2 uiPosition, float planeHeight) {
    Ray ray = ViewportPointToRay(UIToViewport(uiPosition));
    return ray.From + ray.Direction * CalculateDistanceToYPlane(ray, planeHeight);
}

float UISystem::CalculateDistanceToYPlane(const Ray& ray, float yPlane) {
    if (ray.Direction.y == 0) return std::numeric_limits<float>::quiet_NaN();
    // From a height of 10 with a direction y of -0.5, the plane at 0 is 20 away. A plane behind
    // the ray gives a negative distance.
    return (yPlane - ray.From.y) / ray.Direction.y;
}

Vector3 UISystem::ApplyWorldBend(Vector3 worldPoint, float bendPower, float bendAmount, Vector3 cameraPosition) {
    return worldPoint + WorldUp * CalculateWorldBendYShift(worldPoint, bendPower, bendAmount, cameraPosition);
}

// The shift depends only on x and z, which the bend does not change, so it can simply be subtracted.
Vector3 UISystem::RevertWorldBend(Vector3 bendWorldPoint, float bendPower, float bendAmount, Vector3 cameraPosition) {
    return bendWorldPoint - WorldUp * CalculateWorldBendYShift(bendWorldPoint, bendPower, bendAmount, cameraPosition);
}

float UISystem::CalculateWorldBendYShift(Vector3 worldPoint, float bendPower, float bendAmount, Vector3 cameraPosition) {
    Vector3 away = worldPoint - cameraPosition;
    // The absolute values keep pow from giving NaN for a negative offset and a fractional power.
    // With amount 0.01 and power 2, a point 10 along x and 20 along z sinks by 0.01 * (100 + 400)
    // = 5.
    return -bendAmount * (std::pow(std::abs(away.x), bendPower) + std::pow(std::abs(away.z), bendPower));
}

} // namespace Vantor
