/*
 * Spreads its listed objects evenly along its own right axis, centered on itself.
 */
#include "units/widgets/TransformArranger.h"

namespace Vantor {

void TransformArranger::AddTransform(Object& newTransform) {
    newTransform.SetParent(&GetObject(), Keep::World);
    // Adding a listed object again only rearranges the row.
    if (!Contains(_transforms, Ref(newTransform))) _transforms.emplace_back(newTransform);
    Arrange();
}

void TransformArranger::RemoveTransform(Object& oldTransform) { std::erase(_transforms, Ref(oldTransform)); }

void TransformArranger::Arrange() {
    std::erase(_transforms, Ref<Object>()); // drops destroyed objects
    size_t count = _transforms.size();
    float width = _itemWidth * static_cast<float>(count);
    for (size_t i = 0; i < count; ++i) {
        // Three items of width 0.5 give a width of 1.5 and parts -0.5, 0 and 0.5, so they sit at
        // -0.75, 0 and 0.75. A single item is centered apart, as the division would be 0 by 0.
        float part = count == 1 ? 0 : static_cast<float>(i) / static_cast<float>(count - 1) - 0.5f;
        _transforms[i]->SetPosition(GetObject().Position() + GetObject().Right() * (width * part));
    }
}

} // namespace Vantor
