#include "bandits/spawning/BanditFactory.h"

#include "core/services/NotYet.h"

namespace Vantor {

BanditNpcContext BanditFactory::Instantiate(
    const Character&, const BanditConfig&, const Pose&, int, bool, bool, const NpcModifierConfigList&) {
    ThrowNotBuilt("StandardBanditBehaviour");
}

void BanditFactory::Destroy(BanditNpcContext&) { ThrowNotBuilt("StandardBanditBehaviour"); }

int BanditFactory::GetBanditCombatPower(const BanditConfig&, int) { ThrowNotBuilt("StandardBanditBehaviour"); }

} // namespace Vantor
