#pragma once

#include "core/services/Services.h"
#include "platform/scene/Object.h"

namespace Vantor {

// A service that needs references into its scene, and so lives there. The level's initter finds and registers it.
class SceneComponentService : public Component, public IService {
public:
    virtual void Register(const ServiceLifetime& lifetime) = 0; // under its own class

    virtual bool IsMadeInDungeons() const { return true; } // from the level's pack
};

// What the services of that kind derive from: class PoolSystem : public SceneServiceOf<PoolSystem>.
template <class T> class SceneServiceOf : public SceneComponentService {
public:
    void Register(const ServiceLifetime& lifetime) final { Services::Register<T>(static_cast<T&>(*this), lifetime); }
};

// Composes one lifetime, passes the frame on to its services and ends them when it is destroyed itself.
class ServicesInitter : public Component {
public:
    void Run();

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

    virtual void PrepareDestroy() {}

private:
    bool _isRunning = false;
};

// The templates of scene components that every level gets one of.
struct ServicesPack {
    std::string Id;
    std::vector<const SceneComponentService*> SceneComponentServices;
};

} // namespace Vantor
