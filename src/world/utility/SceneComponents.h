#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <vector>

// Small components whose methods are called by a scene's events.
namespace Vantor {

// A barrier whose objects shrink away one after another when it is unlocked.
class LockedZone final : public Component {
public:
    void Unlock();

    static void Describe(Describer<LockedZone>& type) {
        type.Fields<&LockedZone::_objectsToHide, &LockedZone::_objectsToActivate>().Methods<&LockedZone::Unlock>();
    }

private:
    std::vector<Ref<Object>> _objectsToHide, _objectsToActivate;
};

// Turns its object towards the player. It starts disabled. Not used in this city.
class LookAtPlayerAlways final : public Component {
public:
    void OnCreated() override { SetEnabled(false); }

    void OnLateFrame() override;

    static void Describe(Describer<LookAtPlayerAlways>& type) { type.Methods<&LookAtPlayerAlways::SetEnabled>(); }
};

class ObjectActivator final : public Component { // not used in this city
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
