#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"
#include "platform/time/Tween.h"

#include <cstdint>
#include <ranges>
#include <string>
#include <vector>

namespace Vantor {

// The tree of objects

std::string GetPath(const Object& current); // "/Street/Lamp"
std::vector<Object*> TraverseBottomUp(Object& object); // it, its parent, up to the root

template <class F> void DoForAllChildren(const Object& parent, F function) { // all below it, each before what hangs on it
    for (Object* child : parent.Children()) {
        function(*child);
        DoForAllChildren(*child, function);
    }
}

template <class T> std::vector<T*> AllBelow(const Component& top) { // on its object and below, switched off or not
    std::vector<T*> found;
    top.GetObject().FindAllDown(found, Inactive::Include);
    return found;
}

template <class F> void DoForAllParents(Object& object, F function) { // beginning with itself
    for (Object* next = &object; next; next = next->Parent()) function(*next);
}

template <std::ranges::input_range List> std::vector<Ref<Object>> AsSceneObjects(const List& components) { // none stays none
    std::vector<Ref<Object>> objects;
    for (const auto& component : components) objects.push_back(component ? Ref<Object>(component->GetObject()) : Ref<Object>());
    return objects;
}

// Places

float GetDistance(const Object& me, Vector3 position);
Object* FindNearest(const Object& me, std::span<Object* const> them); // the first of equals; none of none
Ray InverseTransformRay(const Object& object, Ray worldRay); // as the object sees it; its direction is 1 long, or zero

// Within its parent
Object& ResetAll(Object& object);
Object& ResetPosition(Object& object, int axes = AllAxes);
Object& ResetRotation(Object& object);
Object& ResetScale(Object& object);

} // namespace Vantor
