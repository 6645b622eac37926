#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "world/streaming/SceneRootsProvider.h"

#include <string>
#include <vector>

namespace Vantor {

// A component that quests switch on and off by its id, independently of streaming.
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

    void AddSceneRoots(std::vector<Object*>&) override {} // keeps streaming from switching this object and its children

    static void Describe(Describer<SceneObjectById>& type) { type.Base<DisablerById>(); }
};

// Switches some components instead of the whole object. Not used in this city.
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
