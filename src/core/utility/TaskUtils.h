#pragma once

#include "core/Core.h"
#include "platform/time/Task.h"

#include <concepts>
#include <type_traits>
#include <utility>

namespace Vantor {

// Awaits tasks with a timeout.
struct TaskUtils {
    // Throws TimedOut after that many real seconds, or Cancelled as soon as the token is cancelled. The work itself runs on, unobserved.
    template <class T> static Task<T> AwaitWithTimeout(Task<T> work, float seconds, CancellationToken token = {}) {
        CancellationSource delaying({token});
        Task<> delay = TaskAfter(seconds, TimeKind::Real, delaying.Token());
        bool isLate = co_await WhenAny(work, delay) == 1;
        if (isLate || std::is_void_v<T>) token.ThrowIfCancelled(); // a finished result wins over cancellation
        if (isLate) throw TimedOut("The operation has timed out");
        delaying.Cancel();
        co_return co_await std::move(work);
    }

    // Cancels the work's token after that many seconds of game time, and awaits the work until it ends.
    template <std::invocable<CancellationToken> F>
    static std::invoke_result_t<F&, CancellationToken> AwaitWithTimeout(F start, float seconds, CancellationToken token = {}) {
        CancellationSource ending({std::move(token)});
        ending.CancelAfter(seconds, TimeKind::Scaled);
        return [start = std::move(start), token = ending.Token()]() mutable { return start(token); };
    }
};

} // namespace Vantor
