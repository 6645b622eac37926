/*
 * Picks the perk class by the kind of config. Multi-shot and berserk share a class that gets only
 * an id and an aura, because NpcModifiersService reads their numbers straight from the config.
 */
#include "bandits/behaviour/perks/NpcModifierFactory.h"

#include "bandits/behaviour/perks/WorldNpcModifiers.h"

namespace Vantor {

Own<INpcModifier> CreateNpcModifier(const OneOf<NpcModifierConfig>& config, Character& character, NpcModifierDamageCollector& collector) {
    const auto& assets = Content::Only<NpcModifierAssets>();
    if (auto* fire = config.As<FireAuraNpcModifierConfig>()) return Make<FireAuraNpcModifier>(*fire, character, collector);
    if (auto* vampirism = config.As<VampirismNpcModifierConfig>()) return Make<VampirismNpcModifier>(*vampirism, character);
    if (auto* toxic = config.As<ToxicNpcModifierConfig>()) return Make<ToxicNpcModifier>(*toxic, character);
    if (auto* lava = config.As<LavaNpcModifierConfig>()) return Make<LavaNpcModifier>(*lava, character);
    if (auto* fan = config.As<MultiShootModifierConfig>())
        return Make<AuraNpcModifier>(fan->AssetId, character, *assets.MultiShootCharacterAura);
    if (auto* berserk = config.As<BerserkNpcModifierConfig>())
        return Make<AuraNpcModifier>(berserk->AssetId, character, *assets.BerserkCharacterAura);
    // A new kind of perk needs a branch above; otherwise it ends here and AddToCharacter skips it
    // without an error.
    return nullptr;
}

} // namespace Vantor
