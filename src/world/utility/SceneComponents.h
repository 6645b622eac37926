#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <vector>

// Small things that stand in scenes and are told what to do by the scene's own events.
namespace Vantor {

// What blocks the way shrinks away, one after the other.
class LockedZone final : public Component {
public:
    void Unlock();

    static void Describe(Describer<LockedZone>& type) {
        type.Fields<&LockedZone::_objectsToHide, &LockedZone::_objectsToActivate>().Methods<&LockedZone::Unlock>();
    }

private:
    std::vector<Ref<Object>> _objectsToHide, _objectsToActivate;
};

// Once somebody has switched it on.
class LookAtPlayerAlways final : public Component {
public:
    void OnCreated() override { SetEnabled(false); }

    void OnLateFrame() override;

    static void Describe(Describer<LookAtPlayerAlways>& type) { type.Methods<&LookAtPlayerAlways::SetEnabled>(); }
};

class ObjectActivator final : public Component {
public:
    void SetActiveObject(bool isActive) {
        for (const Ref<Object>& object : _gameObjects) object->SetActive(isActive);
    }

    static void Describe(Describer<ObjectActivator>& type) {
        type.Fields<&ObjectActivator::_gameObjects>().Methods<&ObjectActivator::SetActiveObject>();
    }

private:
    std::vector<Ref<Object>> _gameObjects;
};

} // namespace Vantor
