#pragma once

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

// What the platform knows of a class, struct or enum: its name, its fields, how to copy them. Loading, saving, cloning, comparing,
// the content checker and scripted runs all live on this one table. Only the main thread comes here.
class Type {
public:
    std::string_view Name() const { return _name; } // without namespaces

    std::string_view KindName() const; // as texts call it: without `Config`

    int Number() const { return _number; } // dense: finds a maker in one table lookup

    void EachField(void* thing, const std::function<void(std::string_view key, const Type& type, void* value)>& visit) const;

    // For components:
    int Rank() const; // of its hooks; without one: the highest int
    Component& AddTo(Object& object) const; // a new component of this kind

    // Copies what the type describes. References to a thing for which `inCopy` has another one are turned to that.
    using InCopy = std::function<Owner*(Owner*)>;
    void CopyFields(void* to, const void* from, const InCopy& inCopy) const;

    // Content, all errors in one run; see Reading. A component's keys are read over what is there already.
    void Read(void* value, const Node& node, Reading& reading) const;
    void Check(const void* record, Problems& problems) const; // the rules beside the type
    std::shared_ptr<void> Make() const; // a new record with its default values

    // Members that point at other things of their tree: `Ref<T>`, and lists of them.
    std::vector<const TypeField*> ThingFields() const;

    bool HasMethod(std::string_view name, size_t arguments) const;
    void CallMethod(void* thing, std::string_view name, std::span<const std::string> with) const; // KeyNotFound: no such method
    void Listen(void* event, Owner& owner, std::function<void()> handler) const; // for an Event, whatever it tells

    // The inside, for this folder.
    static Type& Of(const std::type_info& info, bool describesItself = false); // found or made

    const Form* FindForm() const { return _form.get(); }

    const Form& GetForm() const; // InvalidOperation: nobody has described it
    void SetForm(std::unique_ptr<Form> form) const;
    Type(std::string name, int number);
    ~Type();

private:
    const RecordForm* FindRecord() const;
    const RecordForm& GetRecord() const;

    std::string _name;
    int _number;
    bool _describesItself = false;
    mutable std::unique_ptr<Form> _form; // known from the moment on when somebody describes the type
};

template <class T> const Type& TypeOf() {
    static const Type& type = Type::Of(typeid(T), requires { &T::Describe; });
    return type;
}

template <class T> const Type& TypeOf(const T& thing) { return Type::Of(typeid(thing)); } // what it really is

// TypeOf<T>, and all there is to know of its values. Not known to the linker? Then no source that includes data/Describe.h asks for it:
// let one say `template const Type& Described<GameState>();`.
template <class T> const Type& Described();

template <auto Member> consteval std::string_view KeyOf() { // "... [Member = &Vantor::Car::_base]": "base"
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.rfind(':') + 1);
    text.remove_suffix(1);
    return text.starts_with('_') ? text.substr(1) : text;
}

// Classes name their members once, in `static void Describe(Describer<T>& type)`, so private members are within reach. It may stand in the
// header: what a member's type needs is compiled only where kinds are named (data/Describe.h).
template <class T> class Describer {
public:
    template <auto... Members> Describer& Fields();
    template <auto... Members> Describer& Optional(); // references that may stay empty
    template <class V, class C> Describer& Field(std::string_view key, V C::* member, bool mayBeEmpty = false); // for odd keys

    // A value behind a getter and a setter, under the setter's name without its "Set": read, written and copied like a field.
    template <auto Get, auto Set> Describer& Property(std::string_view key = {});
    // A key that content may write and nothing reads back: `set(T&, V)`. What it does must be copied by a field or property.
    template <class V> Describer& Setter(std::string_view key, void (*set)(T& thing, V value));
    // What a getter shows to panels and scripted runs; texts and copies pass it over. Without a key: the getter's name without "Get".
    template <auto Get> Describer& View(std::string_view key = {});

    template <class B> Describer& Base(); // its fields too
    template <auto... Members> Describer& Methods(); // that content may call by name
    Describer& Rank(int rank); // of its hooks: the lower is called first, then all without one

    explicit Describer(RecordForm& form) : _form(form) {}

private:
    RecordForm& _form;
};

// The kinds added for Base, in that order. Base may be any name, also of something that is never defined.
template <class Base> inline std::vector<const Type*> KindsOf;
const Type* FindKind(std::span<const Type* const> kinds, std::string_view name); // by the name that texts use

// What a OneOf holds, whatever its Base.
class AnyRecord {
public:
    explicit operator bool() const { return _kind != nullptr; }

    const Type& Kind() const { return *_kind; }

    template <class T> const T* As() const { // none: another kind
        return _kind == &TypeOf<T>() ? static_cast<const T*>(_record.get()) : nullptr;
    }

protected:
    AnyRecord() = default;

    AnyRecord(const Type& kind, std::shared_ptr<void> record) : _kind(&kind), _record(std::move(record)) {}

    AnyRecord(AnyRecord&&) noexcept = default;
    AnyRecord& operator=(AnyRecord&&) noexcept = default;

    friend class OneOfForm;
    const Type* _kind = nullptr;
    std::shared_ptr<void> _record; // never changes: the copies of a template share it
};

// Owns a record of one of the kinds added for Base, and knows which.
template <class Base> class OneOf : public AnyRecord {
public:
    OneOf() = default;

    template <class T> explicit OneOf(T record) : AnyRecord(TypeOf<T>(), std::make_shared<T>(std::move(record))) {}

    const Base* operator->() const { return static_cast<const Base*>(_record.get()); } // where the kinds derive from Base

    const Base& operator*() const { return *operator->(); }
};

// One function a folder calls it, in a source that includes data/Describe.h. Base: Component, Content, or what OneOf names.
template <class Base, class... T> void AddKinds();

} // namespace Vantor::Platform
