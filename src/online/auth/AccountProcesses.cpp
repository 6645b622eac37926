/*
 * Holds the single steps of signing in and of linking accounts. The games platform and the account
 * service each have a step that obtains an access token, which the caller then passes to the
 * matching sign-in or link step. Callbacks are turned into awaitable results through a
 * CompletionSource, and backend requests go through RunRequest with the error converter for their
 * kind.
 */
#include "online/auth/AccountProcesses.h"

namespace Vantor {

Task<TaskResult> GamesPlatformAuthenticationProcess(AccountServices services, CancellationToken token) {
    CompletionSource<SignInStatus> answer;
    // The lambda holds its own copy of the source, and completing that copy is what ends the wait
    // below.
    services.GamesPlatform->SignIn([answer](SignInStatus status) mutable { answer.TrySetResult(status); });
    switch (co_await answer.Result(token)) {
    case SignInStatus::Success: co_return TaskResult::Success;
    case SignInStatus::InternalError: co_return TaskResult::GamesPlatformInternalError;
    case SignInStatus::Cancelled: co_return TaskResult::GamesPlatformCanceled;
    }
    // Each named case returns, so this is reached only by a status outside them.
    throw OutOfRange("status");
}

Task<std::string> GamesPlatformAccessTokenProcess(AccountServices services, CancellationToken token) {
    CompletionSource<std::string> answer;
    services.GamesPlatform->RequestServerCode(true, [answer](std::string code) mutable { answer.TrySetResult(std::move(code)); });
    co_return co_await answer.Result(token);
}

// Returns the current token at once if the player is logged in. Otherwise it starts a login and
// waits for SignedIn. A failure during that login, cancellation included, gives an empty string
// instead of an exception, so the caller must check for it.
Task<std::string> AccountServiceAccessTokenProcess(AccountServices services, CancellationToken token) {
    Ref<IBackendAccount> backend = services.Backend;
    if (backend->IsLoggedIn()) co_return backend->AccessToken();
    Owner subscription;
    CompletionSource<std::string> answer;
    // Subscribing comes before BeginLogin, since SignedIn may fire while the login is still being
    // awaited; the source keeps the token until it is read.
    backend->SignedIn.Subscribe(subscription, [answer, backend]() mutable { answer.TrySetResult(backend->AccessToken()); });
    try {
        co_await backend->BeginLogin();
        token.ThrowIfCancelled();
        co_return co_await answer.Result(token);
    } catch (...) {
        co_return std::string();
    }
}

Task<TaskResult> AnonymousSignInProcess(AccountServices services, CancellationToken token) {
    // The lambda captures by value because this function is no coroutine: its parameters are gone
    // once it has returned the task.
    return RunRequest([=] { return services.Backend->SignInAnonymously(); }, BackendSignInError, token);
}

Task<TaskResult> GamesPlatformSignInProcess(AccountServices services, std::string accessToken, CancellationToken token) {
    return RunRequest([=] { return services.Backend->SignInWithCode(accessToken); }, BackendSignInError, token);
}

Task<TaskResult> AccountServiceSignInProcess(AccountServices services, std::string accessToken, CancellationToken token) {
    return RunRequest([=] { return services.Backend->SignInWithToken(accessToken); }, BackendSignInError, token);
}

Task<TaskResult> LinkGamesPlatformAccountProcess(AccountServices services, std::string accessToken, CancellationToken token) {
    // Linking uses AccountLinkingError where the sign-in steps use BackendSignInError, so failures
    // are translated separately for the two kinds of request.
    return RunRequest([=] { return services.Backend->LinkCode(accessToken); }, AccountLinkingError, token);
}

Task<TaskResult> LinkServiceAccountProcess(AccountServices services, std::string accessToken, CancellationToken token) {
    return RunRequest([=] { return services.Backend->LinkToken(accessToken); }, AccountLinkingError, token);
}

} // namespace Vantor
