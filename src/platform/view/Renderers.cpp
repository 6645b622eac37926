/*
 * Keeps what the renderers show and tells the Stage when a mesh renderer must be drawn anew. The
 * setters ignore equal values and otherwise call OnLookChanged, which marks the entry that the
 * Stage gave out in OnEnabled; while disabled there is none, and changes are just stored. The rest
 * works out bounds, local ones from the content and world ones around them.
 */
#include "platform/view/Renderers.h"

#include "platform/ui/TextShape.h"
#include "platform/view/drawing/Stage.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Platform {

void Renderer::SetMaterial(std::shared_ptr<Material> material) { SetMaterials({std::move(material)}); }

void Renderer::SetMaterials(const MaterialList& materials) {
    if (materials == _materials) return;
    _materials = materials;
    // A copy that left the list may be freed and its address used again, so a stale pointer could
    // pass a shared material off as an own one.
    std::erase_if(_owned,
        [&](const Material* own) { return std::ranges::find(_materials, own, &std::shared_ptr<Material>::get) == _materials.end(); });
    OnLookChanged();
}

Material& Renderer::OwnMaterial(int index) {
    if (size_t(index) >= _materials.size()) _materials.resize(index + 1);
    std::shared_ptr<Material>& material = _materials[index];
    if (!material || std::ranges::find(_owned, material.get()) == _owned.end()) {
        material = material ? material->Copy() : std::make_shared<Material>();
        _owned.push_back(material.get());
        OnLookChanged();
    }
    return *material;
}

Box Renderer::WorldBounds() const {
    Box local = LocalBounds();
    const auto& m = GetObject().LocalToWorld().Columns;
    Vector3 half = local.HalfSize;
    // Absolute values make the box cover the turned one: a half size of 0.5 turned 45 degrees
    // about y reaches 0.354 + 0.354, about 0.71.
    auto reach = [&](int row) { return std::abs(m[row]) * half.x + std::abs(m[4 + row]) * half.y + std::abs(m[8 + row]) * half.z; };
    return {GetObject().PointToWorld(local.Center), {reach(0), reach(1), reach(2)}};
}

// Defined here because the unique_ptr needs the whole DrawnMesh, which the header only declares.
MeshRenderer::MeshRenderer() = default;

MeshRenderer::~MeshRenderer() { MeshRenderer::OnDisabled(); }

void MeshRenderer::SetMesh(std::shared_ptr<Mesh> mesh) {
    if (mesh == _mesh) return;
    _mesh = std::move(mesh);
    OnLookChanged();
}

void MeshRenderer::SetSize(Vector3 size) {
    if (size == _size) return;
    _size = size;
    OnLookChanged();
}

void MeshRenderer::SetCenter(Vector3 center) {
    if (center == _center) return;
    _center = center;
    OnLookChanged();
}

Box MeshRenderer::LocalBounds() const {
    if (!_mesh) return {_center, {}};
    return {_center + _mesh->Bounds.Center * _size, _mesh->Bounds.HalfSize * _size};
}

void MeshRenderer::OnEnabled() { _drawn = Stage::Enter(*this); }

void MeshRenderer::OnDisabled() {
    if (_drawn) Stage::Leave(std::move(_drawn));
}

void MeshRenderer::OnStale() {
    if (_drawn) Stage::Touch(*_drawn);
}

void MeshRenderer::OnRegrouped() {
    Renderer::OnRegrouped();
    if (_drawn) Stage::Touch(*_drawn);
}

void MeshRenderer::OnLookChanged() {
    if (!_drawn) return;
    _drawn->HasNewLook = true;
    Stage::Touch(*_drawn);
}

Box SpriteRenderer::LocalBounds() const {
    if (!Shown) return {};
    Vector2 half = Shown->PixelSize / (2 * Shown->PixelsPerUnit);
    return {{}, {half.x, half.y, 0}};
}

Box WorldText::LocalBounds() const {
    Vector2 half = MeasureText(Text, Size) * 0.5f;
    return {{}, {half.x, half.y, 0}};
}

void TrailRenderer::OnEnabled() {
    // Steps from before it was switched off must not count as part of the new trail.
    Steps.clear();
    FlatRenderer::OnEnabled();
}

Light* Light::Sun() {
    for (Light* light : Active())
        if (light->GetObject().Layer() == 0) return light;
    // Callers must allow for a scene without a sun.
    return nullptr;
}

} // namespace Vantor::Platform
