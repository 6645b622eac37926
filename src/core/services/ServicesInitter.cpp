#include "core/services/ServicesInitter.h"

#include "platform/base/Log.h"
#include "platform/time/TimeWork.h"

namespace Vantor {

void ServicesInitter::Run() {
    _isRunning = true;
    try {
        OnAwake();
        Services::Start(GetServiceLifetime());
    } catch (...) {
        TimeWork::SetUnloading(true); // a service that has not started has nothing to undo
        Services::Clear(GetServiceLifetime());
        TimeWork::SetUnloading(false);
        throw;
    }
}

void ServicesInitter::OnFrame() {
    if (_isRunning) Services::Update(GetServiceLifetime());
}

void ServicesInitter::OnPhysicsStep() {
    if (_isRunning) Services::FixedUpdate(GetServiceLifetime());
}

void ServicesInitter::OnLateFrame() {
    if (_isRunning) Services::LateUpdate(GetServiceLifetime());
}

void ServicesInitter::OnPause(bool isPaused) {
    if (_isRunning) Services::ApplicationPause(GetServiceLifetime(), isPaused);
}

void ServicesInitter::OnQuit() {
    if (_isRunning) Services::ApplicationQuit(GetServiceLifetime());
}

// The lifetime is cleared even if a service throws, because its keys must be free for the next level.
void ServicesInitter::OnDestroyed() {
    if (!_isRunning) return;
    Guarded("Preparing the end of the services", [&] { PrepareDestroy(); });
    Guarded("Ending the services", [&] { Services::Destroy(GetServiceLifetime()); });
    Services::Clear(GetServiceLifetime());
}

} // namespace Vantor
