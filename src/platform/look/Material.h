#pragma once

#include "platform/look/MaterialConfig.h"
#include "platform/math/Math.h"

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

enum class PropertyId : uint32_t {};
PropertyId PropertyOf(std::string_view name); // interns the name

// Named numbers, colors and vectors; integers are stored as floats. An unset value reads as 0 or black.
class PropertyValues {
public:
    struct Value {
        PropertyId Id{};
        std::array<float, 4> Numbers{};
    };

    bool Has(PropertyId id) const;
    float Float(PropertyId id) const;
    Color GetColor(PropertyId id) const;
    Vector3 Vector(PropertyId id) const;
    void Set(PropertyId id, float value);
    void Set(PropertyId id, Color value);
    void Set(PropertyId id, Vector3 value);

    std::span<const Value> All() const { return _values; }

    uint32_t Version() const { return _version; } // changes with every write

private:
    const Value* Find(PropertyId id) const;
    void Write(PropertyId id, std::array<float, 4> numbers);

    std::vector<Value> _values; // a handful: searching it beats hashing
    uint32_t _version = 0;
};

// How a surface looks: one of the families of shaders, what content has written of it, and the values that change while the game runs.
class Material : public PropertyValues {
public:
    std::string Name, Family;
    MaterialConfig Written;
    Vector2 TextureScale{1}; // not used in this city: no surface shows a repeated picture

    std::shared_ptr<Material> Copy(std::string name = {}) const; // without a name it keeps this one's
};

// Values that all shaders see. They outlive levels.
struct ShaderGlobals {
    static PropertyValues& Values();
    static void SetArray(PropertyId id, std::span<const float> values);
    static void SetArray(PropertyId id, std::span<const Color> values);
    static void SetKeyword(std::string_view name, bool on);
    static bool HasKeyword(std::string_view name);
    static std::span<const float> Array(PropertyId id); // colors: four numbers each
};

// A picture for images and icons: a region of the shared atlas (ui/Sheet.h).
struct Sprite {
    std::string Name;
    Vector2 PixelSize; // its native size: one pixel is one canvas unit
    float PixelsPerUnit = 100; // in the world
    Rect InSheet; // from 0 to 1, its margin included
    float Margin = 0; // extra pixels on each side, for a soft shadow
    std::array<float, 4> Border{}; // left, right, bottom, top: pixels that keep their size while the rest is stretched
    float Corner = 0; // pixels: how round its corners are, for masks
};

} // namespace Vantor::Platform
