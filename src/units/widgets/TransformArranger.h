#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// Arranges objects in a centered row, such as the icons above a character's head.
class TransformArranger final : public Component {
public:
    void AddTransform(Object& newTransform);
    void RemoveTransform(Object& oldTransform); // the others stay where they are
    void Arrange();

    static void Describe(Describer<TransformArranger>& type) { type.Fields<&TransformArranger::_itemWidth>(); }

private:
    float _itemWidth = 0.5f; // m
    std::vector<Ref<Object>> _transforms;
};

} // namespace Vantor
