#pragma once

#include "platform/scene/Object.h"
#include "platform/view/Material.h"
#include "platform/view/Mesh.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {

using MaterialList = std::vector<std::shared_ptr<Material>>; // gaps allowed

class Renderer : public Component {
public:
    const MaterialList& Materials() const;
    void SetMaterials(const MaterialList& materials);
    Material& OwnMaterial(int index = 0);
    PropertyValues& Overrides();
    virtual Box LocalBounds() const;
    Box WorldBounds() const;
    int Order = 0;
};

class MeshRenderer : public Renderer {
public:
    std::shared_ptr<Mesh> GetMesh() const;
    void SetMesh(std::shared_ptr<Mesh> mesh);
}; // skinned ones too

class SpriteRenderer : public Renderer {
public:
    std::shared_ptr<const Sprite> Shown;
    Color Tint{1, 1, 1, 1};
    Box LocalBounds() const override;
};

class WorldText : public Renderer {
public:
    std::string Text;
    Color Tint{1, 1, 1, 1};
    float Size = 1;
    Box LocalBounds() const override;
};

class LineRenderer : public Renderer {
public:
    std::vector<Vector3> Points;
    Color From, To;
    float Width = 0.1f;
};

class TrailRenderer : public Renderer {
public:
    bool Emits = true;
    float Time = 1, WidthFactor = 1;
    Gradient Colors;
};

class Light : public Component {
public:
    Color Tint{1, 1, 1, 1};
    float Intensity = 1, ShadowStrength = 1;
}; // the sun: shines along its object's forward axis

class LensFlare : public Component {
public:
    float Intensity = 1, Scale = 1;
};

} // namespace Vantor::Platform
