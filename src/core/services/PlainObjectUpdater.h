#pragma once

#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"

#include <vector>

namespace Vantor {

struct IUpdateListener {
    virtual ~IUpdateListener() = default;
    virtual void Update(float seconds) = 0;
};

struct IFixedUpdateListener {
    virtual ~IFixedUpdateListener() = default;
    virtual void FixedUpdate(float seconds) = 0;
};

struct ILateUpdateListener {
    virtual ~ILateUpdateListener() = default;
    virtual void LateUpdate(float seconds) = 0;
};

// Ticks plain objects that are not services. Do not add or remove one during its own pass.
class PlainObjectUpdater final : public SceneServiceOf<PlainObjectUpdater>, public IFixedUpdate, public IUpdate, public ILateUpdate {
public:
    void AddFixedUpdateListener(IFixedUpdateListener* listener) { _fixedUpdateListeners.Add(listener); } // not used in this city

    void RemoveFixedUpdateListener(IFixedUpdateListener* listener) { _fixedUpdateListeners.Remove(listener); } // not used in this city

    void AddLateUpdateListener(ILateUpdateListener* listener) { _lateUpdateListeners.Add(listener); } // not used in this city

    void RemoveLateUpdateListener(ILateUpdateListener* listener) { _lateUpdateListeners.Remove(listener); } // not used in this city

    // Not used in this city.
    void AddLateUpdateListener(IUpdateListener* listener) { _updateListeners.Add(listener); } // ticked in Update, despite the name

    void RemoveLateUpdateListener(IUpdateListener* listener) { _updateListeners.Remove(listener); } // not used in this city

    void OnFixedUpdate() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

    static void Describe(Describer<PlainObjectUpdater>&) {}

private:
    template <class T> class Listeners {
    public:
        void Add(T* listener);
        void Remove(T* listener);
        template <class F> void Call(F call);

    private:
        std::vector<T*> _entries;
        bool _isCalling = false;
    };

    Listeners<IUpdateListener> _updateListeners;
    Listeners<IFixedUpdateListener> _fixedUpdateListeners;
    Listeners<ILateUpdateListener> _lateUpdateListeners;
};

} // namespace Vantor
