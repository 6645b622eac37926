#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "world/streaming/SceneRootsProvider.h"

#include <string>

namespace Vantor {

// What quests switch by its id, whatever the streaming does around it.
class DisablerById : public Component {
public:
    const std::string& Id() const { return _id; }

    virtual void SetActive(bool isActive) = 0;

    static void Describe(Describer<DisablerById>& type) { type.Fields<&DisablerById::_id>(); }

private:
    std::string _id;
};

class SceneObjectById : public DisablerById, public ISceneRootHost {
public:
    void SetActive(bool isActive) override { Component::SetActive(isActive); }

    void AddSceneRoots(std::vector<Object*>&) override {} // neither it nor what is below comes and goes with its part

    static void Describe(Describer<SceneObjectById>& type) { type.Base<DisablerById>(); }
};

// The object stays, some of its components stop.
class ComponentDisablerById final : public SceneObjectById {
public:
    void SetActive(bool isActive) override {
        for (const Ref<Component>& component : _monos) component->SetEnabled(isActive);
    }

    static void Describe(Describer<ComponentDisablerById>& type) { type.Base<SceneObjectById>().Fields<&ComponentDisablerById::_monos>(); }

private:
    std::vector<Ref<Component>> _monos;
};

} // namespace Vantor
