#pragma once

#include "core/services/Services.h"

namespace Vantor {

// What its developers may switch on in a running level. All of it is off again in the next one.
class DebugStateService final : public Owner, public IService {
public:
    bool IsPlayerBlockingDamage = false;
    bool IsLongCharacterDeathEnabled = false; // bodies fall for as long as one likes to look at
};

} // namespace Vantor
