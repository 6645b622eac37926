/*
 * Holds two sets of global data with different lifetimes: the loaded content, which a reset
 * empties, and the registered object keys and resource loaders, which stay. Content is filed by
 * the number of its type and by name. The look-ups report nothing themselves; an unknown name
 * gives null, an empty list or a default, and the caller decides what that means.
 */
#include "platform/content/ContentStore.h"

#include "platform/base/Log.h"
#include "platform/base/Reset.h"
#include "platform/content/ObjectNodes.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <algorithm>

namespace Vantor::Platform {

namespace {

struct Brought {
    std::vector<ObjectKey> Keys;
    std::unordered_map<const Type*, std::shared_ptr<void> (*)(std::string_view)> Resources;
};

// Created on first use and never destroyed, so modules can register while the program's static
// objects are still being set up, in any order.
Brought& All() {
    static auto& brought = *new Brought;
    return brought;
}

} // namespace

ContentStore& ContentStore::Get() {
    static ContentStore& store = [] -> ContentStore& {
        static ContentStore made;
        OnReset([] {
            // The version must survive the reset and move on. If it restarted at 0, the next load
            // would make it 1 again, and a list cached at 1 would pass as current.
            int version = made.Version;
            made = {}; // the scenes' reset frees the templates
            made.Version = version + 1;
        });
        return made;
    }();
    return store;
}

ContentStore::Records& ContentStore::Of(const Type& type) {
    auto number = static_cast<size_t>(type.Number());
    // Grows with room to spare: number 20 resizes to 36. This may move the entries, so a returned
    // reference is good only until a call with a higher number.
    if (number >= OfType.size()) OfType.resize(number + 16);
    return OfType[number];
}

bool ContentStore::HasId(const Type& type, std::string_view id) {
    if (Of(type).ById.contains(id)) return true;
    auto placed = Placed.find(id);
    if (placed == Placed.end()) return false;
    // For a base class or an interface, any component with that id will do.
    return std::ranges::find(placed->second, &type) != placed->second.end() || FindComponentKind(type.KindName()) != &type;
}

static int CountObjects(const Object& top) {
    // Starts at 1 for the object itself; a top with two children, one of which has a child, gives
    // 4.
    int count = 1;
    for (const Object* child : top.Children()) count += CountObjects(*child);
    return count;
}

// The size is counted now, so the children must already be in place. An existing name keeps its
// first template.
void ContentStore::AddTemplate(std::string_view name, Object& top) { TemplateByName.emplace(name, std::pair(&top, CountObjects(top))); }

Object* ContentStore::FindTemplate(std::string_view name) const {
    auto found = TemplateByName.find(name);
    return found == TemplateByName.end() ? nullptr : found->second.first;
}

int ContentStore::SizeOf(std::string_view name) const {
    auto found = TemplateByName.find(name);
    return found == TemplateByName.end() ? 1 : found->second.second;
}

void AddObjectKey(ObjectKey key) { All().Keys.push_back(std::move(key)); }

// A later loader for the same kind replaces the earlier one.
void AddResource(const Type& kind, std::shared_ptr<void> (*find)(std::string_view name)) { All().Resources[&kind] = find; }

std::vector<const ObjectKey*> FindObjectKeys(std::string_view name, const Node& value) {
    std::vector<const ObjectKey*> found;
    for (const ObjectKey& key : All().Keys)
        if (key.Name == name && (!key.Takes || key.Takes(value))) found.push_back(&key);
    return found;
}

std::vector<std::string_view> ObjectKeyNames() {
    std::vector<std::string_view> names;
    for (const ObjectKey& key : All().Keys) names.push_back(key.Name);
    return names;
}

std::shared_ptr<void> LoadResource(const Type& kind, std::string_view name) {
    auto find = All().Resources.find(&kind);
    return find == All().Resources.end() ? nullptr : find->second(name);
}

} // namespace Vantor::Platform
