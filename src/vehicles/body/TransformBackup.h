#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

// An object's parent and local pose, kept to put the object back later.
struct TransformBackup {
    Ref<Object> Parent;
    Vector3 LocalPosition;
    Quaternion LocalRotation;

    static TransformBackup Create(const Object& object) { return {object.Parent(), object.LocalPosition(), object.LocalRotation()}; }

    void RestoreTo(Object& object) const {
        if (object.Parent() != Parent.Get()) object.SetParent(Parent.Get(), Keep::Local);
        object.SetLocalPosition(LocalPosition);
        object.SetLocalRotation(LocalRotation);
    }
};

} // namespace Vantor
