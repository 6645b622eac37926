#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// Takes the last item out of a list of inactive spares and activates it. Null if the list is empty.
template <class T> T* PopSpare(std::vector<Ref<T>>& spares) {
    if (spares.empty()) return nullptr;
    T* item = spares.back().Get();
    spares.pop_back();
    item->SetActive(true);
    return item;
}

// The same, but an empty list clones the prefab under `parent`.
template <class T> T& PopOrClone(std::vector<Ref<T>>& spares, const T& prefab, Object& parent) {
    T* spare = PopSpare(spares);
    return spare ? *spare : Clone(prefab, &parent);
}

} // namespace Vantor
