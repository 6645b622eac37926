#pragma once

#include "core/Core.h"
#include "platform/look/Camera.h"

#include <array>
#include <memory>
#include <optional>

namespace Vantor {

// Gives other classes access to the gameplay camera. The camera may draw into an image smaller than the screen, so screen positions are
// scaled before they are passed to it.
class GameplayCameraWrapper {
public:
    explicit GameplayCameraWrapper(Camera& camera) : _camera(camera) {}

    float RenderScale = 1; // the size of its image relative to the screen

    Object& CameraTransform() const { return _camera->GetObject(); }

    float FieldOfView() const { return _camera->FieldOfView; } // vertical, degrees

    void SetFieldOfView(float degrees) { _camera->FieldOfView = degrees; }

    float NearClipPlane() const { return _camera->NearPlane; }

    void SetNearClipPlane(float metres) { _camera->NearPlane = metres; } // not used in this city

    float FarClipPlane() const { return _camera->FarPlane; }

    void SetFarClipPlane(float metres) { _camera->FarPlane = metres; }

    const std::array<float, 32>& LayerCullDistances() const { return _camera->CullDistances; } // 0: the far plane; not used in this city

    void SetLayerCullDistances(const std::array<float, 32>& distances) { _camera->CullDistances = distances; }

    float Aspect() const { return _camera->Aspect(); }

    Matrix4 WorldToCameraMatrix() const { return _camera->WorldToCamera(); } // not used in this city

    Matrix4 CameraToWorldMatrix() const { return _camera->CameraToWorld(); }

    Matrix4 ProjectionMatrix() const { return _camera->Projection(); }

    void SetCullingMatrix(const Matrix4& matrix) { _camera->SetCullingMatrix(matrix); }

    void ResetCullingMatrix() { _camera->SetCullingMatrix(std::nullopt); }

    Vector3 WorldToViewportPoint(Vector3 worldPoint) const { return _camera->WorldToViewport(worldPoint); } // z: metres ahead

    Vector3 ViewportToWorldPoint(Vector3 viewportPoint) const { return _camera->ViewportToWorld(viewportPoint); } // not used in this city

    // Not used in this city.
    Ray ScreenPointToRay(Vector2 screenPoint) const { return _camera->PixelToRay(GetScaledScreenPosition(screenPoint)); }

    Vector2 ScreenToViewportPoint(Vector2 screenPoint) const { return _camera->PixelToViewport(GetScaledScreenPosition(screenPoint)); }

    // Not used in this city.
    Vector2 WorldToScreenPoint(Vector3 worldPoint) const { return _camera->WorldToPixel(worldPoint); } // in pixels of its image

    Vector2 GetScaledScreenPosition(Vector2 screenPoint) const { return screenPoint * RenderScale; }

    void SetBackgroundColor(Color color) { _camera->Background = color; }

    void SetTargetTexture(std::shared_ptr<RenderImage> image) { _camera->SetTarget(std::move(image)); }

    void ClearTargetTexture() { _camera->SetTarget(nullptr); }

private:
    Ref<Camera> _camera;
};

} // namespace Vantor
