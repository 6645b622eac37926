#pragma once

#include "platform/base/Ref.h"
#include "platform/time/Clock.h"

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <memory>

namespace Vantor::Platform {

struct Cancellation;

// Tells those who do a job whether it is still wanted. An empty one is never cancelled.
class CancellationToken {
public:
    bool IsCancelled() const;
    void ThrowIfCancelled() const; // Cancelled
    void OnCancel(Owner& owner, std::function<void()> call) const; // inside Cancel; already cancelled: at once

private:
    friend class CancellationSource;
    friend class EndsOnCancel;
    std::shared_ptr<Cancellation> _cancellation;
};

// Gives out tokens and cancels them. Cancelled too when one of the linked ones is.
class CancellationSource {
public:
    explicit CancellationSource(std::initializer_list<CancellationToken> linked = {});

    CancellationToken Token() const { return _token; }

    void Cancel();
    void CancelAfter(float seconds, TimeKind kind);

private:
    CancellationToken _token;
};

// In the scope of this object, a task's waits end with the error Cancelled as soon as the token is cancelled.
class EndsOnCancel {
public:
    explicit EndsOnCancel(const CancellationToken& token); // throws if it is cancelled already
    EndsOnCancel(const EndsOnCancel&) = delete;
    EndsOnCancel& operator=(const EndsOnCancel&) = delete;
    ~EndsOnCancel();

private:
    std::shared_ptr<Cancellation> _cancellation;
    uint64_t _task = 0;
};

} // namespace Vantor::Platform
