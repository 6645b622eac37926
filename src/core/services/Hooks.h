#pragma once

namespace Vantor {

// The lifecycle hooks of a service. A service receives a hook by deriving from its interface.
struct IAwake {
    virtual ~IAwake() = default;
    virtual void OnAwake() = 0; // every service is registered and can be looked up
};

struct IStart {
    virtual ~IStart() = default;
    virtual void OnStart() = 0; // every service has had OnAwake
};

struct IUpdate {
    virtual ~IUpdate() = default;
    virtual void OnUpdate() = 0;
};

struct IFixedUpdate {
    virtual ~IFixedUpdate() = default;
    virtual void OnFixedUpdate() = 0;
};

struct ILateUpdate {
    virtual ~ILateUpdate() = default;
    virtual void OnLateUpdate() = 0;
};

struct IDestroy {
    virtual ~IDestroy() = default;
    virtual void Destroy() = 0; // all services and objects of the level still exist
};

struct IApplicationPause {
    virtual ~IApplicationPause() = default;
    virtual void OnApplicationPause(bool isPaused) = 0;
};

struct IApplicationQuit {
    virtual ~IApplicationQuit() = default;
    virtual void OnApplicationQuit() = 0;
};

} // namespace Vantor
