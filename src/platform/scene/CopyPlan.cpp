/*
 * Clones object trees in two stages. The first walks the original into flat lists of objects and
 * components, creates a copy of each in that order, and copies the fields once all of them exist,
 * so that references inside the tree lead to the copies. The second, Place, joins the finished
 * copy to a parent or scene and starts its lifecycle. Objects in no scene serve as templates and
 * keep their plan.
 */
#include "platform/scene/CopyPlan.h"

#include "platform/base/Log.h"
#include "platform/scene/Lifecycle.h"
#include "platform/scene/SceneState.h"

#include <algorithm>

namespace Vantor::Platform {

Object& CloneOutside(const Object& original) { return CopyPlan::Place(CopyPlan::CopyOf(original), nullptr, nullptr, nullptr); }

Object& CloneObject(const Object& original, const Pose* pose, Object* parent) {
    return CopyPlan::Place(CopyPlan::CopyOf(original), pose, parent, &SceneState::Active());
}

Component& CloneComponent(const Component& original, const Pose* pose, Object* parent) {
    std::span parts = original.GetObject().Components();
    auto place = std::ranges::find(parts, &original);
    if (place == parts.end()) throw InvalidOperation("A component that is gone cannot be copied");
    Object& copy = CopyPlan::CopyOf(original.GetObject());
    // Picked before Place, whose hooks may change the list of components. The copy has its
    // components in the original's order, so the same index fits.
    Component& part = *copy.Components()[place - parts.begin()];
    CopyPlan::Place(copy, pose, parent, &SceneState::Active());
    return part;
}

CopyPlan::CopyPlan(const Object& original) {
    Add(original, -1);
    int number = 0;
    // These numbers match the order in which Copy fills its list: with two objects and three
    // components, the components get 2 to 4.
    for (const Node& node : _nodes) _places.emplace_back(node.Original, number++);
    for (const Part& part : _parts) _places.emplace_back(part.Original, number++);
    std::ranges::sort(_places);
}

void CopyPlan::Add(const Object& object, int parent) {
    int node = static_cast<int>(_nodes.size());
    _nodes.push_back({&object, parent});
    for (const Component* part : object._components.Items()) _parts.push_back({part, node});
    for (const Object* child : object._children.Items()) Add(*child, node);
}

Object& CopyPlan::CopyOf(const Object& original) {
    if (original.IsGone()) throw InvalidOperation("\"" + original.Name() + "\" is gone and cannot be copied");
    if (original._scene) return CopyPlan(original).Copy(); // objects in a scene change too often to cache a plan
    auto& plan = const_cast<Object&>(original)._plan;
    // The plan points into the template, so it holds only while that tree keeps its objects and
    // components.
    if (!plan) plan = std::make_unique<CopyPlan>(original);
    return plan->Copy();
}

Object& CopyPlan::Copy() const {
    static std::vector<Owner*> copies; // by the numbers of _places
    copies.clear();
    for (auto [original, parent] : _nodes) {
        auto& copy = *new Object(original->_name);
        copies.push_back(&copy);
        copy._layer = original->_layer;
        copy._isActive = copy._isActiveInTree = original->_isActive;
        copy._localPosition = original->_localPosition;
        copy._localRotation = original->_localRotation;
        copy._localScale = original->_localScale;
        copy._followers = original->_followers;
        copy._hooks = original->_hooks;
        copy._children.Reserve(original->_children.Size());
        copy._components.Reserve(original->_components.Size());
        if (parent < 0) continue;
        copy._parent = static_cast<Object*>(copies[parent]);
        copy._isActiveInTree &= copy._parent->_isActiveInTree;
        copy._parent->_children.Add(&copy);
    }
    for (auto [original, node] : _parts) {
        Component& copy = *original->_kind->Make();
        copies.push_back(&copy);
        copy._kind = original->_kind;
        copy._isEnabled = original->_isEnabled;
        copy._object = static_cast<Object*>(copies[node]);
        copy._object->_components.Add(&copy);
    }
    Function<Owner*(Owner*)> inCopy = [this](Owner* thing) -> Owner* {
        auto place = std::ranges::lower_bound(_places, thing, {}, &std::pair<const Owner*, int>::first);
        // lower_bound gives the first address not below the one sought, hence the second check.
        // Null means that the thing lies outside the copied tree.
        return place != _places.end() && place->first == thing ? copies[place->second] : nullptr;
    };
    auto& top = static_cast<Object&>(*copies.front());
    try {
        for (size_t i = 0; i < _parts.size(); ++i) {
            const Component& original = *_parts[i].Original;
            if (!original._kind->HasFields) continue;
            auto& copy = static_cast<Component&>(*copies[_nodes.size() + i]);
            // The cast to void yields the start of the whole component, which may differ from the
            // address of its Component part.
            original._kind->Described.CopyFields(dynamic_cast<void*>(&copy), dynamic_cast<const void*>(&original), inCopy);
        }
    } catch (...) {
        Lifecycle::Free(top);
        throw;
    }
    return top;
}

Object& CopyPlan::Place(Object& copy, const Pose* pose, Object* parent, SceneState* scene) {
    if (parent && parent->IsGone()) {
        // Nothing else owns the unplaced copy, so it must be freed before the throw.
        Lifecycle::Free(copy);
        ThrowGone(*parent);
    }
    // A parent's scene wins over the given one. The pose is set after joining, when the parent is
    // known.
    copy.Join(parent, parent ? parent->_scene : scene);
    if (pose) copy.SetPose(*pose);
    if (Object::Joined && parent) Object::Joined(copy);
    if (copy._scene)
        Lifecycle::Begin(copy);
    else
        Lifecycle::Switch(copy);
    return copy;
}

} // namespace Vantor::Platform
