#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"
#include "platform/tweens/Tween.h"

#include <cstdint>
#include <ranges>
#include <string>
#include <vector>

namespace Vantor {

// The tree of objects

std::string GetPath(const Object& current); // "/Street/Lamp"
std::vector<Object*> TraverseBottomUp(Object& object); // the object, its parent, and so on up to the root; not used in this city

template <class F> void DoForAllChildren(const Object& parent, F function) { // all descendants, parents first; not used in this city
    for (Object* child : parent.Children()) {
        function(*child);
        DoForAllChildren(*child, function);
    }
}

template <class T> std::vector<T*> AllBelow(const Component& top) { // on its object and descendants, also inactive
    std::vector<T*> found;
    top.GetObject().FindAllDown(found, Inactive::Include);
    return found;
}

template <class F> void DoForAllParents(Object& object, F function) { // starts with the object itself
    for (Object* next = &object; next; next = next->Parent()) function(*next);
}

// Not used in this city.
template <std::ranges::input_range List> std::vector<Ref<Object>> AsSceneObjects(const List& components) { // nulls stay null
    std::vector<Ref<Object>> objects;
    for (const auto& component : components) objects.push_back(component ? Ref<Object>(component->GetObject()) : Ref<Object>());
    return objects;
}

// Positions

float GetDistance(const Object& me, Vector3 position); // not used in this city
Object* FindNearest(const Object& me, std::span<Object* const> them); // the first wins a tie; null for an empty list; not used in this city
Ray InverseTransformRay(const Object& object, Ray worldRay); // to local space; the direction is normalized, or zero

void TurnTowardsDirection(Object& object, Vector3 direction, float mostDegrees); // about the vertical axis

// These reset the local pose.
Object& ResetAll(Object& object); // not used in this city
Object& ResetPosition(Object& object, int axes = AllAxes);
Object& ResetRotation(Object& object);
Object& ResetScale(Object& object);

} // namespace Vantor
