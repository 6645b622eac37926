/*
 * Signs in to the backend with an outside identity, or links that identity to the current player.
 * Each path first gets a code or token, where an empty string means failure, and passes it to the
 * backend step. An error ends the path with its code, except AccountAlreadyLinked, which turns a
 * link into a sign-in.
 */
#include "online/auth/Authentications.h"

namespace Vantor {

// Fetches a code of its own at every call, so the caller never has to pass on one that is used up.
static Task<TaskResult> SignInWithFreshCode(AccountServices services, CancellationToken token) {
    std::string code = co_await GamesPlatformAccessTokenProcess(services, token);
    if (code.empty()) co_return TaskResult::GamesPlatformAccessTokenError;
    co_return co_await GamesPlatformSignInProcess(services, code, token);
}

Task<TaskResult> GamesPlatformAuthentication::SignInAsync(CancellationToken token) {
    TaskResult result = co_await GamesPlatformAuthenticationProcess(_services, token);
    if (result != TaskResult::Success) co_return result;
    co_return co_await SignInWithFreshCode(_services, token);
}

Task<TaskResult> AccountServiceAuthentication::SignInAsync(CancellationToken token) {
    std::string accessToken = co_await AccountServiceAccessTokenProcess(_services, token);
    if (accessToken.empty()) co_return TaskResult::AccountServiceAccessTokenException;
    co_return co_await AccountServiceSignInProcess(_services, accessToken, token);
}

Task<TaskResult> GamesPlatformSettingsLogin::LoginAsync(CancellationToken token) {
    TaskResult result = co_await GamesPlatformAuthenticationProcess(_services, token);
    if (result != TaskResult::Success) co_return result;
    std::string code = co_await GamesPlatformAccessTokenProcess(_services, token);
    if (code.empty()) co_return TaskResult::GamesPlatformAccessTokenError;
    result = co_await LinkGamesPlatformAccountProcess(_services, code, token);
    // Success leaves here too: only AccountAlreadyLinked goes on. The sign-out has to wait for
    // this answer, since linking needs the player who is still signed in.
    if (result != TaskResult::AccountAlreadyLinked) co_return result;
    _services.Backend->SignOut(true);
    co_return co_await SignInWithFreshCode(_services, token); // the link attempt has spent the first code
}

Task<TaskResult> AccountServiceSettingsLogin::LoginAsync(CancellationToken token) {
    std::string accessToken = co_await AccountServiceAccessTokenProcess(_services, token);
    if (accessToken.empty()) co_return TaskResult::AccountServiceAccessTokenException;
    TaskResult result = co_await LinkServiceAccountProcess(_services, accessToken, token);
    if (result != TaskResult::AccountAlreadyLinked) co_return result;
    _services.Backend->SignOut(true);
    // The token that was tried for linking is used again here, without a second request.
    co_return co_await AccountServiceSignInProcess(_services, accessToken, token);
}

} // namespace Vantor
