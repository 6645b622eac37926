/*
 * Stores shader values by interned id, for single materials and for the globals that all shaders
 * share. Names become ids through PropertyOf, and every Set overload ends in Write, which alone
 * changes the list and its version. Readers go through Find and fall back to a default when the id
 * is absent. The globals sit in one function-local object holding values, float arrays and
 * keywords.
 */
#include "platform/look/Material.h"

#include "platform/base/Reset.h"
#include "platform/base/Tables.h"

#include <algorithm>
#include <map>
#include <set>

namespace Vantor::Platform {

namespace {

struct Globals {
    PropertyValues Values;
    OrderedMap<PropertyId, std::vector<float>> Arrays;
    std::set<std::string, std::less<>> Keywords;
};

Globals& TheGlobals() {
    static Renewed<Globals> globals;
    return globals;
}

} // namespace

// Ids count up from 1 in the order names are first asked for, so 0 stays the default of an empty
// Value. They depend on call order: keep names, not ids, in anything saved.
PropertyId PropertyOf(std::string_view name) {
    static std::map<std::string, PropertyId, std::less<>> ids;
    if (auto found = ids.find(name); found != ids.end()) return found->second;
    return ids.emplace(name, PropertyId(ids.size() + 1)).first->second;
}

bool PropertyValues::Has(PropertyId id) const { return Find(id); }

float PropertyValues::Float(PropertyId id) const {
    const Value* found = Find(id);
    return found ? found->Numbers[0] : 0;
}

// An absent id gives opaque black, but one set as a float reads as that red with alpha 0, because
// Set pads with zeros.
Color PropertyValues::GetColor(PropertyId id) const {
    const Value* found = Find(id);
    if (!found) return {};
    auto [r, g, b, a] = found->Numbers;
    return {r, g, b, a};
}

Vector3 PropertyValues::Vector(PropertyId id) const {
    const Value* found = Find(id);
    return found ? Vector3(found->Numbers[0], found->Numbers[1], found->Numbers[2]) : Vector3();
}

void PropertyValues::Set(PropertyId id, float value) { Write(id, {value, 0, 0, 0}); }

void PropertyValues::Set(PropertyId id, Color value) { Write(id, {value.r, value.g, value.b, value.a}); }

void PropertyValues::Set(PropertyId id, Vector3 value) { Write(id, {value.x, value.y, value.z, 0}); }

// The pointer leads into the vector, so it holds only until the next value is added.
const PropertyValues::Value* PropertyValues::Find(PropertyId id) const {
    auto found = std::ranges::find(_values, id, &Value::Id);
    return found == _values.end() ? nullptr : &*found;
}

void PropertyValues::Write(PropertyId id, std::array<float, 4> numbers) {
    auto* found = const_cast<Value*>(Find(id));
    // Equal numbers leave the version alone. A first write of 0 still counts, since nothing was
    // found, and makes Has true.
    if (found && found->Numbers == numbers) return;
    if (found)
        found->Numbers = numbers;
    else
        _values.push_back({id, numbers});
    ++_version;
}

// The copy takes over values and version, then changes independently.
std::shared_ptr<Material> Material::Copy(std::string name) const {
    auto copy = std::make_shared<Material>(*this);
    if (!name.empty()) copy->Name = std::move(name);
    return copy;
}

PropertyValues& ShaderGlobals::Values() { return TheGlobals().Values; }

void ShaderGlobals::SetArray(PropertyId id, std::span<const float> values) { TheGlobals().Arrays[id].assign(values.begin(), values.end()); }

void ShaderGlobals::SetArray(PropertyId id, std::span<const Color> values) {
    std::vector<float>& numbers = TheGlobals().Arrays[id];
    numbers.clear();
    // Flattened to r, g, b, a: two colors become eight floats.
    for (Color color : values) numbers.insert(numbers.end(), {color.r, color.g, color.b, color.a});
}

void ShaderGlobals::SetKeyword(std::string_view name, bool on) {
    if (on)
        TheGlobals().Keywords.emplace(name);
    else if (auto found = TheGlobals().Keywords.find(name); found != TheGlobals().Keywords.end())
        TheGlobals().Keywords.erase(found);
}

bool ShaderGlobals::HasKeyword(std::string_view name) { return TheGlobals().Keywords.contains(name); }

// The span views the stored vector, so fetch it again after a SetArray for the same id.
std::span<const float> ShaderGlobals::Array(PropertyId id) { return TheGlobals().Arrays[id]; }

} // namespace Vantor::Platform
