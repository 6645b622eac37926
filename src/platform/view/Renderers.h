#pragma once

#include "platform/data/Type.h"
#include "platform/scene/Object.h"
#include "platform/ui/Cut.h"
#include "platform/view/Listed.h"
#include "platform/view/Material.h"
#include "platform/view/Mesh.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {

using MaterialList = std::vector<std::shared_ptr<Material>>; // gaps allowed
struct DrawnMesh;

// Whatever shows something at its object's place. Its materials are shared until it asks for one of its own.
class Renderer : public Component {
public:
    const MaterialList& Materials() const { return _materials; }

    void SetMaterials(const MaterialList& materials);
    Material& OwnMaterial(int index = 0); // a copy on first use, in the shared one's place

    PropertyValues& Overrides() { return _overrides; } // lie over the materials, for this renderer alone

    const PropertyValues& Overrides() const { return _overrides; }

    virtual Box LocalBounds() const { return {}; }

    Box WorldBounds() const;

    bool IsOnCanvas() const { return _isOnCanvas; } // drawn between its images, and by no other camera

    int Order = 0; // of flat things: the higher is drawn later

    static void Describe(Describer<Renderer>& type) {
        type.Property<&Renderer::Materials, &Renderer::SetMaterials>();
        type.Fields<&Renderer::Order>();
    }

    void OnRegrouped() override;

protected:
    virtual void OnLookChanged() {}

private:
    bool _isOnCanvas = false;
    MaterialList _materials;
    std::vector<const Material*> _owned;
    PropertyValues _overrides;
};

// Draws a mesh, also one that moves with bones. The first material is for its first part; those beyond its parts draw all of it once more:
// outlines, silhouettes, tints.
class MeshRenderer : public Renderer {
public:
    MeshRenderer();
    ~MeshRenderer() override;

    std::shared_ptr<Mesh> GetMesh() const { return _mesh; }

    void SetMesh(std::shared_ptr<Mesh> mesh);

    Vector3 Size() const { return _size; } // metres for the shapes that have a formula, since those are one metre large

    void SetSize(Vector3 size);

    Vector3 Center() const { return _center; }

    void SetCenter(Vector3 center);

    Box LocalBounds() const override;

    static void Describe(Describer<MeshRenderer>& type) {
        type.Base<Renderer>();
        type.Property<&MeshRenderer::GetMesh, &MeshRenderer::SetMesh>();
        type.Property<&MeshRenderer::Size, &MeshRenderer::SetSize>();
        type.Property<&MeshRenderer::Center, &MeshRenderer::SetCenter>();
    }

    DrawnMesh* Drawn() const { return _drawn.get(); } // for drawing

    void OnEnabled() override;
    void OnDisabled() override;
    void OnStale() override;
    void OnRegrouped() override;

protected:
    void OnLookChanged() override;

private:
    std::shared_ptr<Mesh> _mesh;
    Vector3 _size{1}, _center;
    std::unique_ptr<DrawnMesh> _drawn; // while it is on
};

// What the flat ones share: they are seen from both sides, their front by who looks along +z.
class FlatRenderer : public Listed<FlatRenderer, Renderer> {};

class SpriteRenderer : public FlatRenderer {
public:
    std::shared_ptr<const Sprite> Shown;
    Color Tint{1, 1, 1, 1};
    float Filled = 1; // the share that shows, 0 to 1: bars, rings
    FillFrom Direction = FillFrom::Left;

    Box LocalBounds() const override;

    static void Describe(Describer<SpriteRenderer>& type) {
        type.Base<Renderer>();
        type.Fields<&SpriteRenderer::Shown, &SpriteRenderer::Tint, &SpriteRenderer::Filled, &SpriteRenderer::Direction>();
    }
};

// Words on signs and above things; knows the tags of labels. A material of the family Text gives them an outline.
class WorldText : public FlatRenderer {
public:
    std::string Text;
    Color Tint{1, 1, 1, 1};
    float Size = 1; // metres from line to line
    bool IsPainted = false; // on a wall: it grows dark with it; else it shines

    Box LocalBounds() const override;

    static void Describe(Describer<WorldText>& type) {
        type.Base<Renderer>();
        type.Fields<&WorldText::Text, &WorldText::Tint, &WorldText::Size, &WorldText::IsPainted>();
    }
};

class LineRenderer : public FlatRenderer {
public:
    std::vector<Vector3> Points; // in the world
    Color From{1, 1, 1, 1}, To{1, 1, 1, 1};
    float Width = 0.1f;

    static void Describe(Describer<LineRenderer>& type) {
        type.Base<Renderer>();
        type.Fields<&LineRenderer::Points, &LineRenderer::From, &LineRenderer::To, &LineRenderer::Width>();
    }
};

// The way its object has come in the last seconds. It stays in the world: tires leave it on the road.
class TrailRenderer : public FlatRenderer {
public:
    bool Emits = true;
    float Time = 1, WidthFactor = 1; // seconds; metres
    Gradient Colors; // from the newest to the oldest

    static void Describe(Describer<TrailRenderer>& type) {
        type.Base<Renderer>();
        type.Fields<&TrailRenderer::Emits, &TrailRenderer::Time, &TrailRenderer::WidthFactor, &TrailRenderer::Colors>();
    }

    struct Step {
        Vector3 At, Side;
        double Passed = 0; // game time
    };

    std::vector<Step> Steps; // kept by the drawing
    void OnEnabled() override;
};

// The sun: the first one on layer 0 that is on. It shines along its object's forward axis.
class Light : public Listed<Light> {
public:
    Color Tint{1, 1, 1, 1};
    float Intensity = 1, ShadowStrength = 1;

    static Light* Sun();

    static void Describe(Describer<Light>& type) { type.Fields<&Light::Tint, &Light::Intensity, &Light::ShadowStrength>(); }
};

class LensFlare : public Listed<LensFlare> {
public:
    float Intensity = 1, Scale = 1;

    static void Describe(Describer<LensFlare>& type) { type.Fields<&LensFlare::Intensity, &LensFlare::Scale>(); }
};

// The light that a lamp throws on the ground, as long as "_Interior" of the shaders' globals says that it is night.
class GroundLight : public Listed<GroundLight> {
public:
    Color Tint{1, 0.75f, 0.35f, 1};
    float Radius = 5, Strength = 1; // metres

    static void Describe(Describer<GroundLight>& type) { type.Fields<&GroundLight::Tint, &GroundLight::Radius, &GroundLight::Strength>(); }
};

// The soft dark on the ground under people, cars and trees, without which they float. Houses have it by themselves.
class GroundShade : public Listed<GroundShade> {
public:
    Vector2 Size{0.5f, 0.4f}; // metres, x and z
    float Fade = 0.35f, Strength = 0.5f; // metres beyond the size

    static void Describe(Describer<GroundShade>& type) { type.Fields<&GroundShade::Size, &GroundShade::Fade, &GroundShade::Strength>(); }
};

} // namespace Vantor::Platform
