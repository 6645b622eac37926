/*
 * Resolves a track's path and name to one number, or to all axes of a value, and writes to it
 * later. The constructor does the whole search and throws if nothing matches, so Write only has to
 * check that the target still exists. _own decides between the object's own transform or active
 * state and a component's field, which is reached through _part and _field. _axis says which
 * floats change, and Read fetches the starting value once, at the end of construction.
 */
#include "platform/animation/Property.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/data/Describe.h"
#include "platform/scene/Object.h"

namespace Vantor::Platform {

namespace {

// Walks the path step by step: "../Arm" goes to the parent and then to its child Arm. An empty
// path or "." stays at the start.
Object& Follow(Object& from, std::string_view path) {
    Object* at = &from;
    while (!path.empty()) {
        size_t end = std::min(path.find('/'), path.size());
        std::string_view step = path.substr(0, end);
        path.remove_prefix(std::min(end + 1, path.size()));
        if (step != ".") at = step == ".." ? at->Parent() : at->FindChild(step);
        if (!at) throw KeyNotFound(Format("{0} has no {1} to be moved", from.Name(), step));
    }
    return *at;
}

// Cuts a trailing axis off the name: "Size.x" becomes "Size" and gives 0, while "Color.b" gives 2.
// Other names stay whole and give -1.
int TakeAxis(std::string_view& name) {
    constexpr std::string_view Places = "xyz", Colors = "rgba";
    if (name.size() < 2 || name[name.size() - 2] != '.') return -1;
    size_t axis = std::min(Places.find(name.back()), Colors.find(name.back()));
    if (axis == std::string_view::npos) return -1;
    name.remove_suffix(2);
    return int(axis);
}

// The floats that a value of that type consists of; empty if the type cannot be animated.
std::span<float> NumbersOf(const Type& type, void* value) {
    auto* numbers = static_cast<float*>(value);
    if (&type == &TypeOf<float>()) return {numbers, 1};
    if (&type == &TypeOf<Vector2>()) return {numbers, 2};
    if (&type == &TypeOf<Vector3>()) return {numbers, 3};
    if (&type == &TypeOf<Color>()) return {numbers, 4};
    return {};
}

void Write(std::span<float> numbers, int axis, float value) {
    for (size_t i = 0; i < numbers.size(); ++i)
        if (axis < 0 || size_t(axis) == i) numbers[i] = value;
}

} // namespace

Property::Property(Object& from, std::string_view path, std::string_view name) : _object(Follow(from, path)) {
    std::string_view whole = name;
    _axis = TakeAxis(name);
    constexpr std::pair<std::string_view, Own> Names[] = {
        {"at", Own::At}, {"turn", Own::Turn}, {"scale", Own::Scale}, {"active", Own::Active}};
    for (const auto& [known, own] : Names)
        if (known == name) _own = own;
    if (_own == Own::Not) {
        // The first dot parts the component's kind from its field: "MeshRenderer.Size" looks up
        // Size in a MeshRenderer. If the object has several components of that kind, the last one
        // is taken.
        size_t point = std::min(name.find('.'), name.size());
        for (Component* part : _object->Components())
            if (TypeOf(*part).KindName() == name.substr(0, point)) _part = part;
        auto* form = _part ? dynamic_cast<const RecordForm*>(TypeOf(*_part).FindForm()) : nullptr;
        if (form && point < name.size()) _field = form->Find(name.substr(point + 1));
        if (!_field || !_field->CanBeChanged()) throw KeyNotFound(Format("{0} has no {1} to be moved", _object->Name(), whole));
    }
    _default = Read();
}

float Property::Read() const {
    Object& object = *_object;
    // When all axes are animated, x stands for the whole value.
    auto pick = [&](Vector3 value) { return (&value.x)[std::max(_axis, 0)]; };
    switch (_own) {
    case Own::At: return pick(object.LocalPosition());
    case Own::Turn: return pick(ToEuler(object.LocalRotation()));
    case Own::Scale: return pick(object.LocalScale());
    case Own::Active: return object.IsActiveSelf() ? 1 : 0;
    case Own::Not: break;
    }
    float found = 0;
    _field->See(dynamic_cast<void*>(_part.Get()), [&](const void* value) {
        std::span<float> numbers = NumbersOf(*_field->Of, const_cast<void*>(value));
        if (_field->Of == &TypeOf<bool>())
            found = *static_cast<const bool*>(value) ? 1 : 0;
        else if (!numbers.empty())
            found = numbers[size_t(std::max(_axis, 0)) % numbers.size()];
        else
            throw InvalidOperation(Format("{0}.{1} is no number", _object->Name(), _field->Key));
    });
    return found;
}

void Property::Write(float value) {
    Object* object = _object.Get();
    if (!object) return;
    // Starts from the current value, so the other axes keep theirs: 2 written to at.y turns (1, 5,
    // 3) into (1, 2, 3).
    auto change = [&](Vector3 old) {
        Platform::Write({&old.x, 3}, _axis, value);
        return old;
    };
    switch (_own) {
    case Own::At: return object->SetLocalPosition(change(object->LocalPosition()));
    case Own::Turn: return object->SetLocalRotation(FromEuler(change(ToEuler(object->LocalRotation()))));
    case Own::Scale: return object->SetLocalScale(change(object->LocalScale()));
    // A curve that rises from 0 to 1 switches the object on once it is above 0.5; exactly 0.5 is
    // still off.
    case Own::Active: return object->SetActive(value > 0.5f);
    case Own::Not: break;
    }
    // The component can be gone while its object lives on.
    if (!_part) return;
    _field->Use(dynamic_cast<void*>(_part.Get()), [&](void* number) {
        if (_field->Of == &TypeOf<bool>())
            *static_cast<bool*>(number) = value > 0.5f;
        else
            Platform::Write(NumbersOf(*_field->Of, number), _axis, value);
    });
}

} // namespace Vantor::Platform
