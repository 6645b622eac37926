#pragma once

#include "platform/data/Type.h"
#include "ui/developer/VisualElement.h"

namespace Vantor {

// Shows the fields of described records as fold-outs with live labels. A record must outlive the tree, and its lists must stay in place.
class InspectObject {
public:
    std::shared_ptr<Group> CreateVisualTree() const { return _group; }

    template <class T> void SetInspect(T& target) { CreateHierarchy(*_group, TypeOf<T>(), &target); } // each call adds a tree

private:
    static void CreateHierarchy(VisualElement& root, const Type& type, void* record);

    std::shared_ptr<Group> _group = std::make_shared<Group>("Inspector");
};

} // namespace Vantor
