#pragma once

#include "platform/base/Ref.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string_view>
#include <utility>

namespace Vantor::Platform {

class Component;
class Object;

// What the platform knows of a class, struct or enum: its name, its fields, how to copy them. Loading, saving, cloning, comparing,
// the content checker and scripted runs all live on this one table.
class Type {
public:
    std::string_view Name() const; // without namespaces
    int Number() const; // dense: finds a maker in one table lookup
    void EachField(void* thing, const std::function<void(std::string_view key, const Type& type, void* value)>& visit) const;

    int Rank() const; // of a component's hooks; without one: the highest int
    // Copies what the type describes. References to a thing for which `inCopy` has another one are turned to that.
    void CopyFields(void* to, const void* from, const std::function<Owner*(Owner*)>& inCopy) const;
    Component& AddTo(Object& object) const; // a new component of this kind
    static const Type* FindComponent(std::string_view name); // among the kinds added for Component
};

template <class T> const Type& TypeOf();
template <class T> const Type& TypeOf(const T& thing); // what it really is

template <auto Member> consteval std::string_view KeyOf() { // "... [Member = &Vantor::Car::_base]": "base"
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.rfind(':') + 1);
    text.remove_suffix(1);
    return text.starts_with('_') ? text.substr(1) : text;
}

// Classes name their members once, in `static void Describe(Describer<T>& type)`, so private members are within reach.
template <class T> class Describer {
public:
    template <auto... Members> Describer& Fields() { return (Field(KeyOf<Members>(), Members), ..., *this); }

    template <auto... Members> Describer& Optional() {
        return (Field(KeyOf<Members>(), Members, true), ..., *this);
    } // references that may stay empty
    template <class V, class C> Describer& Field(std::string_view key, V C::* member, bool mayBeEmpty = false); // for odd keys

    // A value behind a getter and a setter, under the getter's name (or without its "Get", or under `key`): read, written and copied like a
    // field.
    template <auto Get, auto Set> Describer& Property(std::string_view key = {});
    // A key that content may write and nothing reads back: `set(T&, V)`. What it does must be copied by a field or property.
    template <class V> Describer& Setter(std::string_view key, void (*set)(T& thing, V value));

    template <class B> Describer& Base(); // its fields too
    template <auto... Members> Describer& Methods(); // that content may call by name
    Describer& Rank(int rank); // of its hooks: the lower is called first, then all without one
};

template <class T, class F> void ForEachField(T& record, F&& visit); // of a plain struct: visit(key, field), in declared order

template <class E> inline constexpr int EnumEnd = 256; // specialised for enums with higher numbers
template <class E> std::span<const std::pair<E, std::string_view>> MembersOf(); // by number
template <class E> std::string_view NameOf(E value);
template <class E> std::optional<E> ValueOf(std::string_view name);

// Owns a record of one of the kinds added for Base, and knows which.
template <class Base> class OneOf {
public:
    OneOf() = default;
    template <class T> explicit OneOf(T record);
    OneOf(OneOf&&) noexcept = default;
    OneOf& operator=(OneOf&&) noexcept = default;
    const Type& Kind() const;
    template <class T> const T* As() const; // none: another kind
    const Base* operator->() const;
    const Base& operator*() const; // where the kinds derive from Base
};

template <class Base, class... T> void AddKinds(); // one function a folder calls it; Base: Component, Content, or what OneOf names

} // namespace Vantor::Platform
