/*
 * Tells component keys from other keys by their first letter, and finds the kind and the records
 * that such a key stands for.
 */
#include "platform/content/ObjectNodes.h"

#include "platform/data/Type.h"

#include <algorithm>
#include <unordered_map>

namespace Vantor::Platform {

bool IsComponentKey(const Node& key) { return !key.Key.empty() && key.Key.front() >= 'A' && key.Key.front() <= 'Z'; }

const Type* FindComponentKind(std::string_view key) {
    // Catches up with kinds added since the last call. The map's size is the index of the next
    // one, so kind names must differ.
    static std::unordered_map<std::string_view, const Type*> kinds;
    const std::vector<const Type*>& all = KindsOf<Component>;
    while (kinds.size() < all.size()) kinds.emplace(all[kinds.size()]->KindName(), all[kinds.size()]);
    auto found = kinds.find(key);
    return found == kinds.end() ? nullptr : found->second;
}

std::span<const Node> PartsIn(const Node& key) {
    // An empty or mixed list counts as a single part: the key itself.
    bool isList = key.Is == Node::Form::List && key.Kind.empty() && !key.Items.empty() &&
                  std::ranges::all_of(key.Items, [](const Node& item) { return item.Is == Node::Form::Record && item.Kind.empty(); });
    return isList ? key.Items : std::span(&key, 1);
}

} // namespace Vantor::Platform
