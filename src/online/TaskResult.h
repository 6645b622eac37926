#pragma once

#include "core/Core.h"
#include "platform/time/Task.h"

#include <functional>

namespace Vantor {

// How a call to an outside service went. The player sees the names.
enum class TaskResult {
    Success = 0,
    GamesPlatformInternalError = 1,
    GamesPlatformCanceled = 2,
    GamesPlatformAccessTokenError = 3,
    AccountServiceAccessTokenException = 4,
    RequestFailedException = 5,
    OperationCanceledException = 6,
    Exception = 7,
    CloudNoSave = 8,
    CloudJsonParseError = 9,
    CloudSaveRateLimitedException = 10,
    CloudSaveValidationException = 11,
    CloudSaveException = 12,
    CloudCodeException = 13,
    CloudCodeRateLimitedException = 14,
    NotEnoughCurrency = 15,
    AccountAlreadyLinked = 16,
    AuthenticationException = 17,
    NoInternet = 21,
};

// What an error of each service means, asked inside a catch. Cancelled meanwhile is an error, too, though the call has had its effect.
TaskResult BackendSignInError();
TaskResult CloudSaveError();
TaskResult AccountLinkingError(); // Cancelled goes on
TaskResult ServerFunctionError(); // Cancelled goes on

// Makes one request and then tests the token. An error of either becomes a code, by one of the functions above.
Task<TaskResult> RunRequest(std::function<Task<>()> request, std::function<TaskResult()> toResult, CancellationToken token);

} // namespace Vantor
