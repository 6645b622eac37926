/*
 * Holds the clean-ups in a list that is built on first use, so static constructors elsewhere can
 * register; a reset leaves them registered.
 */
#include "platform/base/Reset.h"

#include <utility>
#include <vector>

namespace Vantor::Platform {

static std::vector<std::function<void()>>& CleanUps() {
    static std::vector<std::function<void()>> all;
    return all;
}

void OnReset(std::function<void()> clear) { CleanUps().push_back(std::move(clear)); }

void ResetPlatform() {
    for (size_t i = CleanUps().size(); i-- > 0;) CleanUps()[i]();
}

} // namespace Vantor::Platform
