/*
 * Declares named values for shaders, kept by id, and the materials and global settings that hold
 * them. A name becomes an id through PropertyOf, and the id then reads or writes a value. A
 * material is itself such a set of values.
 */
#pragma once

#include "platform/math/Math.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

namespace Vantor::Platform {

// Has no named members: it is a number with a type of its own, so a plain integer is not accepted
// as an id by mistake.
enum class PropertyId : uint32_t {};
PropertyId PropertyOf(std::string_view name); // once a name

class PropertyValues {
public:
    bool Has(PropertyId id) const;
    float Float(PropertyId id) const;
    Color GetColor(PropertyId id) const;
    Vector3 Vector(PropertyId id) const;
    void Set(PropertyId id, float value);
    void Set(PropertyId id, Color value);
    void Set(PropertyId id, Vector3 value);
}; // whole numbers as float

class Material : public PropertyValues {
public:
    std::string Name, Family;
    Vector2 TextureScale{1};
    std::shared_ptr<Material> Copy(std::string name = {}) const;
};

struct ShaderGlobals {
    // Returns a reference, so setting a value through it changes the globals themselves.
    static PropertyValues& Values();
    static void SetArray(PropertyId id, std::span<const float> values);
    static void SetArray(PropertyId id, std::span<const Color> values);
    static void SetKeyword(std::string_view name, bool on);
    static bool HasKeyword(std::string_view name);
};

struct Sprite {
    std::string Name;
    Vector2 PixelSize;
    float PixelsPerUnit = 100;
};

} // namespace Vantor::Platform
