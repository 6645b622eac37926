#pragma once

#include "bandits/behaviour/perks/NpcModifier.h"
#include "bandits/behaviour/perks/NpcModifierConfigs.h"

namespace Vantor {

// The perk of that config, not yet initialised. An empty config gives none.
Own<INpcModifier> CreateNpcModifier(const OneOf<NpcModifierConfig>& config, Character& character, NpcModifierDamageCollector& collector);

} // namespace Vantor
