#pragma once

namespace Vantor {

// What a service may want to hear of its lifetime. It opts in by deriving from the interface.
struct IAwake {
    virtual ~IAwake() = default;
    virtual void OnAwake() = 0; // all are registered; others can be looked up
};

struct IStart {
    virtual ~IStart() = default;
    virtual void OnStart() = 0; // all are awake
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
    virtual void Destroy() = 0; // every service and every object of the level still stands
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
