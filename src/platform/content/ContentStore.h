#pragma once

#include "platform/content/ObjectKeys.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

namespace Vantor::Platform {

struct NameHash {
    using is_transparent = void;

    size_t operator()(std::string_view name) const { return std::hash<std::string_view>()(name); }
};

template <class T> using ByName = std::unordered_map<std::string, T, NameHash, std::equal_to<>>;

// The storage behind Content: all records and templates loaded so far.
struct ContentStore {
    struct Records {
        std::vector<const void*> All;
        ByName<const void*> ById;
    };

    std::vector<Records> OfType; // by the type's number
    std::vector<std::shared_ptr<void>> Kept; // owns the records
    std::vector<const Object*> Templates;
    ByName<std::pair<Object*, int>> TemplateByName; // with its number of objects
    ByName<std::vector<const Type*>> Placed; // components in scenes and templates, by the id that they were given
    int Version = 0;

    static ContentStore& Get();

    Records& Of(const Type& type);
    void AddTemplate(std::string_view name, Object& top);
    Object* FindTemplate(std::string_view name) const;
    int SizeOf(std::string_view name) const; // of a template, in objects

    bool HasId(const Type& type, std::string_view id);
};

// Look-ups of the object keys and resource loaders that other platform modules have registered. These outlive the content.
std::vector<const ObjectKey*> FindObjectKeys(std::string_view name, const Node& value);
std::vector<std::string_view> ObjectKeyNames();
std::shared_ptr<void> LoadResource(const Type& kind, std::string_view name);

} // namespace Vantor::Platform
