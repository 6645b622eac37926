#include "core/services/ServicesInitter.h"

#include "platform/base/Log.h"

namespace Vantor {

void ServicesInitter::Run() {
    _isRunning = true; // set first, so that the services are ticked even if one fails to wake
    OnAwake();
    Services::Start(GetServiceLifetime());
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
