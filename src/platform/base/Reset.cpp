#include "platform/base/Reset.h"

#include <cstddef>
#include <vector>

namespace Vantor::Platform {

static std::vector<void (*)()>& Clearings() {
    static std::vector<void (*)()> clearings;
    return clearings;
}

void OnReset(void (*clear)()) { Clearings().push_back(clear); }

void ResetPlatform() {
    for (size_t i = Clearings().size(); i-- > 0;) Clearings()[i]();
}

} // namespace Vantor::Platform
