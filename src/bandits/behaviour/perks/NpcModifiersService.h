#pragma once

#include "bandits/behaviour/perks/NpcModifier.h"
#include "bandits/behaviour/perks/NpcModifierConfigs.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"

#include <vector>

namespace Vantor {

class HealthBarView;
class TransformArranger;
class UIBossHealthBar;

// Attaches perks to bandits, ticks them, answers the states' questions about them and shows their icons.
class NpcModifiersService final : public Owner, public IService, public IUpdate {
public:
    void AddToCharacter(Character& character, const NpcModifierConfigList& configs); // throws ArgumentError if it still has perks
    void DestroyFromCharacter(const Character& character);
    void ApplyHitModifier(const DamageContext& ctx); // for every hit in the game, before it is dealt

    // The first perk of the kind decides.
    int GetShotAmount(const Character& character) const;
    float GetShotAngle(const Character& character) const;
    float GetAttackSpeedMultiplier(const Character& character) const;
    float GetWalkSpeedMultiplier(const Character& character) const;

    void AddModifierIcons(Character& character, HealthBarView& healthBar);
    void RemoveIcons(const Character& character);
    void AddBossHealthBarModifier(UIBossHealthBar& bossHealthBar, const Character& character); // replaces the rows of an earlier boss
    void RemoveBossHealthBarModifier(UIBossHealthBar& bossHealthBar);

    void OnUpdate() override;

private:
    struct ModifierData {
        const OneOf<NpcModifierConfig>* Config = nullptr;
        Own<INpcModifier> Modifier;
    };

    struct IconRow {
        Ref<TransformArranger> Arranger;
        std::vector<Ref<Object>> Icons;
    };

    template <class Config> const Config* FindConfig(const Character& character) const;

    OrderedMap<Ref<IUnitView>, std::vector<ModifierData>> _npcModifiers;
    OrderedMap<Ref<Character>, IconRow> _npcModifiersIcons;
    OrderedMap<Ref<Component>, std::vector<Ref<Object>>> _uiBossSkills;
    NpcModifierDamageCollector _damageCollector;
};

} // namespace Vantor
