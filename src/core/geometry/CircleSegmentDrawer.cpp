/*
 * Builds a flat sector mesh once and shows its size through the object's scale, so growing it
 * costs no new geometry. OnCreated makes the mesh and hides the renderer, and LerpToRadius
 * restarts the clock that OnFrame advances.
 */
#include "core/geometry/CircleSegmentDrawer.h"

#include "platform/time/Clock.h"

#include <cmath>

namespace Vantor {

void CircleSegmentDrawer::OnCreated() {
    _mesh = std::make_shared<Mesh>();
    _renderer = GetObject().Get<MeshRenderer>();
    _renderer->SetMesh(_mesh);
    // This uses the renderer, so it must follow the lookup above.
    Disable();
}

void CircleSegmentDrawer::CreateCircleSegment(float radius, float angle, int segmentCount) {
    _mesh->Vertices = {{}};
    _mesh->Parts = {{}};
    for (int i = 0; i < segmentCount; ++i) {
        // An angle of 90 with 3 segments gives rays at -45, 0 and 45 degrees.
        float turn = (-angle / 2 + angle * float(i) / float(segmentCount - 1)) * ToRadians;
        _mesh->Vertices.emplace_back(radius * std::sin(turn), 0.0f, radius * std::cos(turn));
        // Vertex 0 is the tip, so ray i is vertex i + 1, and each triangle joins the previous ray
        // to this one.
        if (i > 0) _mesh->Parts[0].insert(_mesh->Parts[0].end(), {0, i, i + 1});
    }
    _mesh->RecalculateBounds();
    _mesh->RecalculateNormals();
    _mesh->MarkChanged();
}

void CircleSegmentDrawer::LerpToRadius(float radius, float time) {
    _finalRadius = radius;
    _lerpTime = time;
    _elapsedTime = 0;
    SetEnabled(true);
    _renderer->SetEnabled(true);
}

void CircleSegmentDrawer::OnFrame() {
    if (_elapsedTime > _lerpTime) return;
    _elapsedTime += Clock::Delta();
    // The clamp makes the frame that passes the end land exactly on the final radius.
    float radius = _finalRadius * Clamp01(_elapsedTime / _lerpTime);
    GetObject().SetLocalScale({radius, 1, radius});
}

void CircleSegmentDrawer::SetRadius(float radius) {
    GetObject().SetLocalScale(Vector3(radius));
    _renderer->SetEnabled(true);
}

void CircleSegmentDrawer::Disable() {
    SetEnabled(false);
    _renderer->SetEnabled(false);
}

void CircleSegmentDrawer::DisableMaterial() {
    // Without this check a second call would overwrite the saved materials with an empty list.
    if (_renderer->Materials().empty()) return;
    _defaultMaterials = _renderer->Materials();
    _renderer->SetMaterials({});
}

void CircleSegmentDrawer::EnableMaterial() {
    if (!_defaultMaterials.empty()) _renderer->SetMaterials(_defaultMaterials);
}

} // namespace Vantor
