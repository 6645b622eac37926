/*
 * Runs a sign-in in a fixed order: the backend is initialized, one authentication object signs in,
 * and the outcome is logged. The platform and anonymous entries differ only in the object and log
 * name that they pass on. The settings path goes on to the cloud save once the sign-in has
 * succeeded.
 */
#include "online/auth/AuthenticationService.h"

#include "core/logging/Logger.h"
#include "online/cloud/CloudService.h"

namespace Vantor {

Task<> AuthenticationService::InitAsync(CancellationToken token) {
    if (!_isInitialized) co_await _backend->Initialize(std::string(Environment));
    // Set after the await, so an Initialize that throws leaves the flag false and the next sign-in
    // tries again. A cancellation is checked last and keeps the finished initialization.
    _isInitialized = true;
    token.ThrowIfCancelled();
}

Task<TaskResult> AuthenticationService::PlatformSignInAsync(CancellationToken token) {
    return SignInAsync(CreatePlatformAuthentication(), "PlatformSignInAsync", std::move(token));
}

Task<TaskResult> AuthenticationService::AnonymousSignInAsync(CancellationToken token) {
    return SignInAsync(Make<AnonymousAuthentication>(Accounts()), "AnonymousSignInAsync", std::move(token));
}

Task<TaskResult> AuthenticationService::SignInAsync(Own<IAuthentication> authentication, std::string name, CancellationToken token) {
    TaskResult result = co_await RunRequest([this, token] { return InitAsync(token); }, BackendSignInError, token);
    if (result == TaskResult::Success) result = co_await authentication->SignInAsync(token);
    Logger<AuthenticationService> logger;
    if (result == TaskResult::Success)
        logger.Log("{0} finish with result = {1}, playerId = {2}", name, result, GetPlayerId());
    else
        logger.Log("{0} finish with result = {1}", name, result);
    co_return result;
}

Task<TaskResult> AuthenticationService::SettingsSignIn(Ref<UICloudResolveView> view, CancellationToken token) {
    try {
        TaskResult result = co_await PlatformSignInAsync(token);
        if (result != TaskResult::Success) co_return result;
        co_return co_await Services::Get<CloudService>().LoadSaveAndResolve(view, false, token);
    } catch (const Cancelled&) {
        // Caught before the general handler, which would turn a cancellation into the code
        // Exception.
        throw;
    } catch (...) {
        co_return TaskResult::Exception;
    }
}

} // namespace Vantor
