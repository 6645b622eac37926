#pragma once

#include "platform/base/Function.h"
#include "platform/base/Ref.h"
#include "platform/data/Enums.h"
#include "platform/data/Fields.h"

#include <concepts>
#include <cstddef>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

namespace Vantor::Platform {

class Component;
class Form;
class Object;
class Problems;
class Reading;
class RecordForm;
struct Node;
struct TypeField;

template <class T> Component& AddComponent(Object& object); // in scene/Object.h

// Run-time information on a class, struct or enum: its name, its fields and how to copy them. Loading, saving, cloning, the content checker
// and scripted runs all use it. Main thread only.
class Type {
public:
    std::string_view Name() const { return _name; } // without namespaces

    std::string_view KindName() const; // its name in content files: without `Config`

    int Number() const { return _number; } // counts from 0 without gaps, for table lookups

    void EachField(void* thing, const Function<void(std::string_view key, const Type& type, void* value)>& visit) const;

    // For components:
    int Rank() const; // the order of its hooks; INT_MAX if unranked
    Component& AddTo(Object& object) const; // a new component of this kind

    // Copies the described fields. `inCopy` maps each reference to its counterpart in the copy, if there is one.
    using InCopy = Function<Owner*(Owner*)>;
    void CopyFields(void* to, const void* from, const InCopy& inCopy) const;

    // Reads a value from content; see Reading. Keys that are not written keep their current values.
    void Read(void* value, const Node& node, Reading& reading) const;
    void Check(const void* record, Problems& problems) const; // runs the Check function declared beside the type
    std::shared_ptr<void> Make() const; // a new record with its default values

    // The members that refer to other objects of their tree: `Ref<T>`, and lists of them.
    std::vector<const TypeField*> ThingFields() const;

    bool HasMethod(std::string_view name, size_t arguments) const;
    void CallMethod(void* thing, std::string_view name, std::span<const std::string> with) const; // throws KeyNotFound if missing
    void Listen(void* event, Owner& owner, Function<void()> handler) const; // subscribes to an Event of any signature

    // Internal to this folder:
    static Type& Of(const std::type_info& info, bool describesItself = false); // creates it on first use

    const Form* FindForm() const { return _form.get(); }

    const Form& GetForm() const; // throws InvalidOperation if the type is not described
    void SetForm(std::unique_ptr<Form> form) const;
    Type(std::string name, int number);
    ~Type();

private:
    const RecordForm* FindRecord() const;
    const RecordForm& GetRecord() const;

    std::string _name;
    int _number;
    bool _describesItself = false;
    mutable std::unique_ptr<Form> _form; // null until the type is described
};

template <class T> const Type& TypeOf() {
    static const Type& type = Type::Of(typeid(T), requires { &T::Describe; });
    return type;
}

template <class T> const Type& TypeOf(const T& thing) { return Type::Of(typeid(thing)); } // the dynamic type

// TypeOf<T> with its Form. If the linker misses it, instantiate it in a source that includes data/Describe.h:
// `template const Type& Described<GameState>();`
template <class T> const Type& Described();

template <auto Member> consteval std::string_view KeyOf() { // "... [Member = &Vantor::Car::_base]": "base"
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.rfind(':') + 1);
    text.remove_suffix(1);
    return text.starts_with('_') ? text.substr(1) : text;
}

// A class lists its members in `static void Describe(Describer<T>& type)`, which can reach private ones. Describe may be defined in the
// header: it is instantiated only where kinds are registered (data/Describe.h).
template <class T> class Describer {
public:
    template <auto... Members> Describer& Fields();
    template <auto... Members> Describer& Optional(); // references that may stay empty
    // Under a key other than its name.
    template <class V, class C> Describer& Field(std::string_view key, V C::* member, bool mayBeEmpty = false);

    // A value behind a getter and a setter, under the setter's name without its "Set": read, written and copied like a field.
    template <auto Get, auto Set> Describer& Property(std::string_view key = {});
    // A write-only key for content: `set(T&, V)`. Its effect is cloned only if a field or property holds it.
    template <class V> Describer& Setter(std::string_view key, void (*set)(T& thing, V value));
    // A read-only value for panels and scripted runs; it is not loaded, saved or cloned. The default key is the getter's name without
    // "Get".
    template <auto Get> Describer& View(std::string_view key = {});

    template <class B> Describer& Base(); // includes the base's members
    template <auto... Members> Describer& Methods(); // that content may call by name
    Describer& Rank(int rank); // the order of its hooks: lower ranks first, unranked classes last

    explicit Describer(RecordForm& form) : _form(form) {}

private:
    RecordForm& _form;
};

// The kinds registered for Base, in order. Base is only a tag, and may be an incomplete type.
template <class Base> inline std::vector<const Type*> KindsOf;
const Type* FindKind(std::span<const Type* const> kinds, std::string_view name); // by its name in content files

// The part of OneOf that does not depend on Base.
class AnyRecord {
public:
    explicit operator bool() const { return _kind != nullptr; }

    const Type& Kind() const { return *_kind; }

    template <class T> const T* As() const { // null if it is another kind
        return _kind == &TypeOf<T>() ? static_cast<const T*>(_record.get()) : nullptr;
    }

protected:
    AnyRecord() = default;

    AnyRecord(const Type& kind, std::shared_ptr<void> record) : _kind(&kind), _record(std::move(record)) {}

    AnyRecord(AnyRecord&&) noexcept = default;
    AnyRecord& operator=(AnyRecord&&) noexcept = default;

    friend class OneOfForm;
    const Type* _kind = nullptr;
    std::shared_ptr<void> _record; // immutable, so the copies of a template share it
};

// Owns a record of one of the kinds added for Base, and knows which.
template <class Base> class OneOf : public AnyRecord {
public:
    OneOf() = default;

    template <class T> explicit OneOf(T record) : AnyRecord(TypeOf<T>(), std::make_shared<T>(std::move(record))) {}

    const Base* operator->() const { return static_cast<const Base*>(_record.get()); } // only if the kinds derive from Base

    const Base& operator*() const { return *operator->(); }
};

// Registers kinds for Base: Component, Content, or the Base of a OneOf. Each folder calls it in one source that includes data/Describe.h.
template <class Base, class... T> void AddKinds();

} // namespace Vantor::Platform
