#pragma once

#include "platform/data/Type.h"
#include "platform/look/Material.h"
#include "platform/scene/Listed.h"
#include "platform/scene/Object.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Cut.h"
#include "platform/view/Mesh.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {

using MaterialList = std::vector<std::shared_ptr<Material>>; // entries may be null
struct DrawnMesh;

// The base of everything that is drawn at its object's pose. Its materials are shared until OwnMaterial copies one.
class Renderer : public Visible {
public:
    const MaterialList& Materials() const { return _materials; }

    void SetMaterials(const MaterialList& materials);
    void SetMaterial(std::shared_ptr<Material> material); // the only one
    Material& OwnMaterial(int index = 0); // replaces the shared material with a copy on first use

    PropertyValues& Overrides() { return _overrides; } // override the materials' values for this renderer only

    const PropertyValues& Overrides() const { return _overrides; }

    virtual Box LocalBounds() const { return {}; }

    Box WorldBounds() const;

    int Order = 0; // for flat renderers: the higher is drawn later

    static void Describe(Describer<Renderer>& type) {
        type.Property<&Renderer::Materials, &Renderer::SetMaterials>();
        type.Fields<&Renderer::Order>();
    }

protected:
    virtual void OnLookChanged() {}

private:
    MaterialList _materials;
    std::vector<const Material*> _owned;
    PropertyValues _overrides;
};

// Draws a mesh, with one material for each part. Further materials draw the whole mesh again: outlines, silhouettes, tints.
class MeshRenderer : public Renderer {
public:
    MeshRenderer();
    ~MeshRenderer() override;

    std::shared_ptr<Mesh> GetMesh() const { return _mesh; }

    void SetMesh(std::shared_ptr<Mesh> mesh);

    Vector3 Size() const { return _size; } // scales the mesh; metres for the built-in shapes, which are 1 m large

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
    std::unique_ptr<DrawnMesh> _drawn; // while it is enabled
};

// The base of the flat, two-sided renderers. Their front faces -z.
class FlatRenderer : public Listed<FlatRenderer, Renderer> {
public:
    bool IsAlwaysSeen = false; // drawn over whatever stands before it

    static void Describe(Describer<FlatRenderer>& type) {
        type.Base<Renderer>();
        type.Fields<&FlatRenderer::IsAlwaysSeen>();
    }
};

// Draws a sprite in the world.
class SpriteRenderer : public FlatRenderer {
public:
    std::shared_ptr<const Sprite> Shown;
    Color Tint{1, 1, 1, 1};
    float Filled = 1; // the share that shows, 0 to 1: bars, rings
    FillFrom Direction = FillFrom::Left;
    bool IsPainted = false; // on a wall, so it cannot be seen from behind

    Box LocalBounds() const override;

    static void Describe(Describer<SpriteRenderer>& type) {
        type.Base<FlatRenderer>();
        type.Optional<&SpriteRenderer::Shown>();
        type.Fields<&SpriteRenderer::Tint, &SpriteRenderer::Filled, &SpriteRenderer::Direction, &SpriteRenderer::IsPainted>();
    }
};

// A text in the world, such as a sign, with a Label's tags. It shows from the front only. A material of the family Text outlines it.
class WorldText : public FlatRenderer {
public:
    std::string Text;
    Color Tint{1, 1, 1, 1};
    float Size = 1; // metres from line to line
    bool IsPainted = false; // on a wall, so it darkens at night; otherwise it shines

    Box LocalBounds() const override;

    static void Describe(Describer<WorldText>& type) {
        type.Base<FlatRenderer>();
        type.Fields<&WorldText::Text, &WorldText::Tint, &WorldText::Size, &WorldText::IsPainted>();
    }
};

// Draws a line through points in the world.
class LineRenderer : public FlatRenderer {
public:
    std::vector<Vector3> Points; // in the world
    Color From{1, 1, 1, 1}, To{1, 1, 1, 1};
    float Width = 0.1f;

    static void Describe(Describer<LineRenderer>& type) {
        type.Base<FlatRenderer>();
        type.Fields<&LineRenderer::Points, &LineRenderer::From, &LineRenderer::To, &LineRenderer::Width>();
    }
};

// Draws the path that its object took in the last seconds, such as tyre marks on the road.
class TrailRenderer : public FlatRenderer {
public:
    bool Emits = true;
    float Time = 1, WidthFactor = 1; // seconds; metres
    Gradient Colors; // from the newest to the oldest

    static void Describe(Describer<TrailRenderer>& type) {
        type.Base<FlatRenderer>();
        type.Fields<&TrailRenderer::Emits, &TrailRenderer::Time, &TrailRenderer::WidthFactor, &TrailRenderer::Colors>();
    }

    struct Step {
        Vector3 At, Side;
        double Passed = 0; // game time
    };

    std::vector<Step> Steps; // kept by the drawing
    void OnEnabled() override;
};

// A directional light along its object's forward axis. The first enabled one on layer 0 is the sun.
class Light : public Listed<Light> {
public:
    Color Tint{1, 1, 1, 1};
    float Intensity = 1, ShadowStrength = 1;

    static Light* Sun();

    static void Describe(Describer<Light>& type) { type.Fields<&Light::Tint, &Light::Intensity, &Light::ShadowStrength>(); }
};

// Adds a glare around the sun.
class LensFlare : public Listed<LensFlare> {
public:
    float Intensity = 1, Scale = 1;

    static void Describe(Describer<LensFlare>& type) { type.Fields<&LensFlare::Intensity, &LensFlare::Scale>(); }
};

// The light that a lamp throws on the ground at night, as told by the shader global "_Interior".
class GroundLight : public Listed<GroundLight> {
public:
    Color Tint{1, 0.75f, 0.35f, 1};
    float Radius = 5, Strength = 1; // metres

    static void Describe(Describer<GroundLight>& type) { type.Fields<&GroundLight::Tint, &GroundLight::Radius, &GroundLight::Strength>(); }
};

// A soft contact shadow under people, cars and trees, which would seem to float without it. Houses get theirs automatically.
class GroundShade : public Listed<GroundShade> {
public:
    Vector2 Size{0.5f, 0.4f}; // metres, x and z
    float Fade = 0.35f, Strength = 0.5f; // metres beyond the size

    static void Describe(Describer<GroundShade>& type) { type.Fields<&GroundShade::Size, &GroundShade::Fade, &GroundShade::Strength>(); }
};

} // namespace Vantor::Platform
