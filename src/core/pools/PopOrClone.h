#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// Takes the last item out of a list of inactive spares and activates it. If the list is empty, clones the prefab under `parent`.
template <class T, class List> T& PopOrClone(List& spares, const T& prefab, Object& parent) {
    if (spares.empty()) return Clone(prefab, &parent);
    T& item = *spares.back();
    spares.pop_back();
    item.SetActive(true);
    return item;
}

} // namespace Vantor
