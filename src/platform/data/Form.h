#pragma once

#include "platform/data/Facts.h"
#include "platform/data/Node.h"
#include "platform/data/Reading.h"
#include "platform/data/Type.h"

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Vantor::Platform {

class JsonText;
struct Curve;
struct Color;
struct Gradient;
struct Quaternion;
struct Vector2;
struct Vector3;
class SavedText;

using UseValue = Function<void(void* value)>;
using TryValue = Function<bool(void* value)>;
using SeeValue = Function<void(const void* value)>;

// How the values of a type are read, written and copied. There is one for each family of types: numbers, lists, records ...
class Form {
public:
    virtual ~Form() = default;

    virtual void Read(void* value, const Node& node, Reading& reading) const = 0;
    virtual void Write(const void* value, JsonText& text) const; // throws InvalidOperation if the type cannot be saved
    virtual void Copy(void* to, const void* from, const Type::InCopy& inCopy) const = 0;

    // The path to a reference that must not be empty but is: the name itself, or below it if this is a record. Empty if there is none.
    virtual std::string FindMissing(const void*, std::string_view /*name*/) const { return {}; }

    virtual bool IsText() const { return false; }

    virtual bool NamesKind() const { return false; } // whether a value is written with its kind in front

    virtual std::string ToKey(const void* value) const; // the value as a map's key

    // Visits the field, map entry or list item that a word names.
    using Visit = Function<void(const Type& type, const void* value)>;

    virtual void Enter(const void*, std::string_view, const Visit&) const {}

    virtual std::optional<Fact> ToFact(const void*) const { return std::nullopt; }
};

// "FontSize wants a number, not big"
void ReportWrong(const Node& node, std::string_view wanted, Reading& reading);
void ReportTwice(const Node& record, const Node& item, Reading& reading); // reports an item whose key occurs earlier

// The common value types, whose forms are registered at start-up.
template <class T, class... Some>
concept OneAmong = (std::same_as<T, Some> || ...);
template <class T>
concept CommonValue = std::is_arithmetic_v<T> || OneAmong<T, std::string, SavedText, Vector2, Vector3, Quaternion, Color, Curve, Gradient>;
void DescribeCommonTypes();

class EnumForm final : public Form {
public:
    EnumForm(size_t size, bool isSigned, const std::vector<Enums::Member>& members) : _size(size), _isSigned(isSigned), _members(members) {}

    void Read(void* value, const Node& node, Reading& reading) const override;
    void Write(const void* value, JsonText& text) const override;
    void Copy(void* to, const void* from, const Type::InCopy& inCopy) const override;
    std::string ToKey(const void* value) const override;
    std::optional<Fact> ToFact(const void* value) const override;

private:
    bool ReadOne(int64_t& number, const Node& node, Reading& reading) const;
    int64_t Get(const void* value) const;
    bool Set(void* value, int64_t number) const; // false if the number does not fit

    size_t _size;
    bool _isSigned;
    const std::vector<Enums::Member>& _members;
};

// Lists, arrays and sets.
class ListForm : public Form {
public:
    explicit ListForm(const Type& item) : _item(item) {}

    void Read(void* value, const Node& node, Reading& reading) const final;
    void Write(const void* value, JsonText& text) const final;
    void Enter(const void* value, std::string_view word, const Visit& visit) const final;
    std::optional<Fact> ToFact(const void* value) const final; // the length

    const Type& Item() const { return _item; }

    // Replaces the items with `count` new ones, and fills each at its final address.
    virtual void Fill(void* list, size_t count, const Function<void(size_t index, void* item)>& fill) const = 0;
    virtual void Each(const void* list, const SeeValue& see) const = 0;

protected:
    virtual size_t Most() const { return SIZE_MAX; }

    virtual bool KeepsPositions() const = 0; // a null in a save becomes an empty record instead of being dropped

    virtual bool IsAbsent(const void*) const { return false; }

    virtual void SetAbsent(void* list) const { Fill(list, 0, {}); }

private:
    const Type& _item;
};

class MapForm : public Form {
public:
    MapForm(const Type& key, const Type& item) : _key(key), _item(item) {}

    void Read(void* value, const Node& node, Reading& reading) const final;
    void Write(const void* value, JsonText& text) const final;
    void Enter(const void* value, std::string_view word, const Visit& visit) const final;
    std::optional<Fact> ToFact(const void* value) const final; // the length

protected:
    virtual void Clear(void* map) const = 0;
    virtual void Add(void* map, const TryValue& fillKey, const UseValue& fillItem) const = 0; // only with a key; resets an existing entry
    virtual void Each(const void* map, const Function<void(const void* key, const void* item)>& see) const = 0;
    virtual bool IsAbsent(const void* map) const = 0;
    virtual void SetAbsent(void* map) const = 0;

    const Type& _key;
    const Type& _item;
};

class OptionalForm : public Form {
public:
    explicit OptionalForm(const Type& inner) : _inner(inner) {}

    void Read(void* value, const Node& node, Reading& reading) const final;
    void Write(const void* value, JsonText& text) const final;
    void Copy(void* to, const void* from, const Type::InCopy& inCopy) const final;
    void Enter(const void* value, std::string_view word, const Visit& visit) const final;
    std::optional<Fact> ToFact(const void* value) const final;

protected:
    virtual void* Make(void* optional) const = 0; // keeps an existing value
    virtual void Reset(void* optional) const = 0;
    virtual const void* Get(const void* optional) const = 0;

    const Type& _inner;
};

// The form of Ref<T>: a reference to an object or component in the same tree.
class ThingForm : public Form {
public:
    using FitsCall = bool (*)(const Owner& thing);

    ThingForm(const Type& thing, FitsCall fits) : Thing(thing), Fits(fits) {}

    void Read(void* value, const Node& node, Reading& reading) const final;
    void Copy(void* to, const void* from, const Type::InCopy& inCopy) const final;

    std::string FindMissing(const void* reference, std::string_view name) const final {
        return Get(reference) ? std::string() : std::string(name);
    }

    virtual Owner* Get(const void* reference) const = 0;
    virtual void Set(void* reference, Owner* thing) const = 0;

    const Type& Thing;
    const FitsCall Fits;
};

class EventForm : public Form {
public:
    void Copy(void*, const void*, const Type::InCopy&) const final {} // listeners are not copied

    virtual void Listen(void* event, Owner& owner, Function<void()> handler) const = 0;
};

class OneOfForm : public Form {
public:
    explicit OneOfForm(const std::vector<const Type*>& kinds) : _kinds(kinds) {}

    bool NamesKind() const override { return true; }

    void Read(void* value, const Node& node, Reading& reading) const override;
    void Copy(void* to, const void* from, const Type::InCopy& inCopy) const override;
    void Enter(const void* value, std::string_view word, const Visit& visit) const override;
    std::optional<Fact> ToFact(const void* value) const override; // the name of its kind

private:
    const std::vector<const Type*>& _kinds;
};

} // namespace Vantor::Platform
