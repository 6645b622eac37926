#pragma once

#include "core/Core.h"
#include "core/services/Services.h"

namespace Vantor {

class Character;

// Drops what a dead citizen carried. The street's population services call it.
class NpcRewardFactory final : public Owner, public IService {
public:
    void CreateForCitizenKill(const Character& character) const;
};

} // namespace Vantor
