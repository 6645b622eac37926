#include "platform/base/Reset.h"

#include <functional>
#include <vector>

namespace Vantor::Platform {

static std::vector<std::function<void()>>& CleanUps() {
    static std::vector<std::function<void()>> all;
    return all;
}

void OnReset(void (*clear)()) { CleanUps().emplace_back(clear); }

void OnReset(void (*clear)(void*), void* thing) {
    CleanUps().emplace_back([=] { clear(thing); });
}

void ResetPlatform() {
    for (size_t i = CleanUps().size(); i-- > 0;) CleanUps()[i]();
}

} // namespace Vantor::Platform
