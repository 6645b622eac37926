#pragma once

#include "core/Core.h"
#include "platform/time/Task.h"

#include <functional>

namespace Vantor {

// The outcome of a call to an online service. The settings window shows the name of a failure.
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
    CloudConflict = 18, // another device has written since
    NoInternet = 21,
};

// Each turns the error being handled into its service's code; call them inside a catch. A cancelled call may still have had its effect.
TaskResult BackendSignInError();
TaskResult CloudSaveError();
TaskResult AccountLinkingError(); // rethrows Cancelled
TaskResult ServerFunctionError(); // rethrows Cancelled

// Seconds of real time after which a request to the backend fails with the code Exception. An answer that comes later is ignored.
inline constexpr float RequestTimeout = 30;

// Makes one request and then tests the token. An error of either, or a timeout, becomes a code by one of the functions above.
Task<TaskResult> RunRequest(std::function<Task<>()> request, std::function<TaskResult()> toResult, CancellationToken token);

} // namespace Vantor
