/*
 * Runs a request to an online service and turns its failure into a TaskResult. RunRequest calls
 * the given converter inside its catch block; the converter rethrows the current exception to sort
 * it by type.
 */
#include "core/utility/TaskResult.h"

#include "core/Core.h"
#include "core/utility/TaskUtils.h"
#include "platform/outside/Accounts.h"

namespace Vantor {

TaskResult BackendSignInError() {
    try {
        // Rethrows the exception being handled; with none in flight, this would end the program.
        throw;
    } catch (const RequestFailed&) {
        return TaskResult::RequestFailedException;
    } catch (...) {
        return TaskResult::Exception;
    }
}

TaskResult CloudSaveError() {
    try {
        throw;
    } catch (const CloudRateLimited&) {
        return TaskResult::CloudSaveRateLimitedException;
    } catch (const CloudInvalid&) {
        return TaskResult::CloudSaveValidationException;
    } catch (const Platform::CloudConflict&) {
        return TaskResult::CloudConflict;
    } catch (const CloudError&) {
        // Handlers are tried in order, so this one stays behind the specific ones, or it would
        // catch those that derive from CloudError.
        return TaskResult::CloudSaveException;
    } catch (...) {
        return TaskResult::Exception;
    }
}

TaskResult AccountLinkingError() {
    try {
        throw;
    } catch (const AccountError& error) {
        return error.AlreadyLinked ? TaskResult::AccountAlreadyLinked : TaskResult::AuthenticationException;
    } catch (const Cancelled&) {
        throw;
    } catch (...) {
        return TaskResult::Exception;
    }
}

TaskResult ServerFunctionError() {
    try {
        throw;
    } catch (const FunctionRateLimited&) {
        return TaskResult::CloudCodeRateLimitedException;
    } catch (const FunctionError&) {
        return TaskResult::CloudCodeException;
    } catch (const Cancelled&) {
        throw;
    } catch (...) {
        return TaskResult::Exception;
    }
}

Task<TaskResult> RunRequest(std::function<Task<>()> request, std::function<TaskResult()> toResult, CancellationToken token) {
    try {
        co_await TaskUtils::AwaitWithTimeout(request(), RequestTimeout);
        // A request that succeeds after the token was cancelled does not count as a success.
        token.ThrowIfCancelled();
        co_return TaskResult::Success;
    } catch (...) {
        // If the converter rethrows Cancelled, it leaves this coroutine as an exception instead of
        // a code.
        co_return toResult();
    }
}

} // namespace Vantor
