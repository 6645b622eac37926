#pragma once

#include "platform/data/Form.h"

#include <climits>
#include <cstddef>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

// One described member: a field at an offset, or a getter and a setter.
struct TypeField {
    std::string_view Key;
    const Type* Of = nullptr;
    ptrdiff_t Offset = 0; // of the field; for a getter or setter, of the base class that declares it
    bool MayBeEmpty = false; // a reference
    Function<void(const void* thing, const SeeValue& see)> Look{};
    Function<void(void* thing, const UseValue& change)> Change{}; // the callback gets the current value
    void (*Copy)(void* to, const void* from, const Type::InCopy& inCopy) = nullptr; // from a getter to its setter

    bool IsMember() const { return !Look && !Change; }

    bool CanBeSeen() const { return Look || !Change; }

    bool CanBeChanged() const { return Change || !Look; }

    void See(const void* thing, const SeeValue& see) const;
    void Use(void* thing, const UseValue& use) const;
    std::string FindMissing(const void* thing) const; // as Form has it

    bool NamesThings() const; // whether it is a Ref<T> or a list of them; the calls below need that
    bool IsList() const;
    bool Fits(const Owner& thing) const; // whether it is a T
    std::vector<Owner*> Things(const void* component) const;
    void SetThings(void* component, std::span<Owner* const> things) const;
};

struct TypeMethod {
    std::string_view Name;
    size_t Arguments;
    ptrdiff_t Offset; // of the base class that declares it
    void (*Call)(void* thing, std::span<const std::string> with);
};

// Plain structs, and classes that describe themselves.
class RecordForm final : public Form {
public:
    void Read(void* value, const Node& node, Reading& reading) const override;
    void Write(const void* value, JsonText& text) const override;
    void Copy(void* to, const void* from, const Type::InCopy& inCopy) const override;
    void Enter(const void* value, std::string_view word, const Visit& visit) const override;
    std::string FindMissing(const void* value, std::string_view name) const override;

    const TypeField* Find(std::string_view key) const;
    const TypeMethod* FindMethod(std::string_view name) const;
    void Include(const RecordForm& base, ptrdiff_t offset);
    void AddFields(std::string_view names, const Type* const* types, std::span<const void* const> places, const void* example);

    const Type* Of = nullptr;
    std::vector<TypeField> Fields;
    std::vector<TypeMethod> Methods;
    int Rank = INT_MAX;
    void* (*New)() = nullptr;
    void (*Delete)(void* record) = nullptr;
    Component& (*AddTo)(Object& object) = nullptr;
    void (*Check)(const void* record, Problems& problems) = nullptr; // the Check function declared beside the type
    void (*ReadOwnWay)(void* value, const Node& node, Reading& reading) = nullptr;

private:
    void ReadField(void* value, const TypeField& field, const Node& node, Reading& reading) const;
    void ReportUnknown(const Node& item, Reading& reading) const;
    void ReportMissing(const void* value, const Node& node, Reading& reading) const;
};

// Parses a single value, such as a method's argument. Throws ArgumentError if it does not fit.
void ReadAlone(const Type& type, void* value, std::string_view text);

} // namespace Vantor::Platform
