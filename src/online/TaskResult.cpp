/*
 * Translates the exception being handled into a result code, with one function per kind of
 * service. Each rethrows the current exception to sort it by type, so it must be called inside a
 * catch block; with no exception in flight, the bare throw ends the program.
 */
#include "online/TaskResult.h"

#include "core/Core.h"
#include "platform/outside/Accounts.h"

namespace Vantor {

TaskResult BackendSignInError() {
    try {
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
        // Handlers are tried from top to bottom, so the specific errors come before the general
        // CloudError.
        return TaskResult::CloudSaveRateLimitedException;
    } catch (const CloudInvalid&) {
        return TaskResult::CloudSaveValidationException;
    } catch (const CloudError&) {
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
        // Leaves the function, so the caller's catch block sees the cancellation instead of a
        // code.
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

} // namespace Vantor
