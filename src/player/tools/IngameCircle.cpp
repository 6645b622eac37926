#include "player/tools/IngameCircle.h"

#include "core/geometry/MeshUtility.h"
#include "platform/time/Clock.h"

namespace Vantor {

void IngameCircle::Init(float distance, bool isFlowSurface) {
    _distance = distance;
    _isUpdated = isFlowSurface;
    MeshUtility::FillSimpleRingMesh(InnerRadius(), _distance, _sides, *_mesh);
    _meshRenderer->SetMesh(_mesh);
    RefreshDistance();
}

void IngameCircle::Show(const std::shared_ptr<Material>& material) {
    _meshRenderer->SetEnabled(true);
    _meshRenderer->SetMaterial(material);
    RefreshDistance();
}

void IngameCircle::ShowEnabled() { Show(_defaultMaterial); }

void IngameCircle::ShowDisabled() { Show(_disabledMaterial); }

// Keeps the pattern the same size at any radius.
void IngameCircle::RefreshDistance() {
    constexpr float repeatsPerMetre = 40 / 5.0f;
    _meshRenderer->OwnMaterial().TextureScale = {_distance * repeatsPerMetre, 1};
}

// It does not turn with its owner.
void IngameCircle::OnLateFrame() {
    constexpr int framesBetweenLooks = 4; // at the ground, by a ray for each side
    GetObject().SetRotation({});
    if (!_isUpdated || !_meshRenderer->IsEnabled() || Clock::Frame() % framesBetweenLooks != 0) return;
    Vector3 place = GetObject().Position();
    MeshUtility::FillProjectedMeshRing(InnerRadius(), _distance, _sides, _rayCastDistance, _yOffset, LayerMasks::Ground, place, *_mesh);
}

} // namespace Vantor
