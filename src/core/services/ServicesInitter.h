#pragma once

#include "core/services/Services.h"
#include "platform/scene/Object.h"

namespace Vantor {

// A service that is a component, because it needs references into its scene. The level's initter finds and registers it.
class SceneComponentService : public Component, public IService {
public:
    virtual void Register(const ServiceLifetime& lifetime) = 0; // under its own class

    virtual bool IsMadeInDungeons() const { return true; } // applies to services from the level's pack
};

// The base that such services derive from: class PoolSystem : public SceneServiceOf<PoolSystem>.
template <class T> class SceneServiceOf : public SceneComponentService {
public:
    void Register(const ServiceLifetime& lifetime) final { Services::Register<T>(static_cast<T&>(*this), lifetime); }
};

// Registers the services of one lifetime, forwards the frame's hooks to them, and destroys them when it is destroyed.
class ServicesInitter : public Component {
public:
    void Run(); // if a service fails to awake or start, all are removed without another hook, and the error is thrown

    bool IsRunning() const { return _isRunning; }

    virtual const ServiceLifetime& GetServiceLifetime() const = 0;

    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnLateFrame() override;
    void OnPause(bool isPaused) override;
    void OnQuit() override;
    void OnDestroyed() override;

protected:
    virtual void OnAwake() = 0; // registers the lifetime's services, then wakes them

    virtual void PrepareDestroy() {} // before the services are destroyed; not used in this city

private:
    bool _isRunning = false;
};

// The templates of the component services that every level gets.
struct ServicesPack {
    std::string Id;
    std::vector<const SceneComponentService*> SceneComponentServices;
};

} // namespace Vantor
