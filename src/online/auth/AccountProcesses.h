#pragma once

#include "core/Core.h"
#include "core/utility/TaskResult.h"
#include "platform/outside/Accounts.h"

#include <string>

// The single steps of signing in. Each makes one outside call and turns its errors into a code.
namespace Vantor {

// The two outside services that a sign-in talks to.
struct AccountServices {
    Ref<IPlatformAccount> GamesPlatform;
    Ref<IBackendAccount> Backend;
};

// The games platform. Errors and cancellation reach the caller.
Task<TaskResult> GamesPlatformAuthenticationProcess(AccountServices services, CancellationToken token);
Task<std::string> GamesPlatformAccessTokenProcess(AccountServices services, CancellationToken token); // a code for one use

Task<std::string> AccountServiceAccessTokenProcess(AccountServices services, CancellationToken token); // empty after any error

// A cancellation gives the code Exception, but does not undo the sign-in.
Task<TaskResult> AnonymousSignInProcess(AccountServices services, CancellationToken token);
Task<TaskResult> GamesPlatformSignInProcess(AccountServices services, std::string accessToken, CancellationToken token);
Task<TaskResult> AccountServiceSignInProcess(AccountServices services, std::string accessToken, CancellationToken token);

// A cancellation reaches the caller.
Task<TaskResult> LinkGamesPlatformAccountProcess(AccountServices services, std::string accessToken, CancellationToken token);
Task<TaskResult> LinkServiceAccountProcess(AccountServices services, std::string accessToken, CancellationToken token);

} // namespace Vantor
