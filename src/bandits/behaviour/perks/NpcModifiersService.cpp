/*
 * Keeps the running perks of each bandit and answers for their effects. Perks are added first,
 * since the number lookups, the icons and the boss bar all read the same map. Every frame updates
 * the perks and then deals the aura damage they gathered, while hits reach them through
 * ApplyHitModifier. Icons and boss rows live in maps of their own, so destroying the perks does
 * not remove them.
 */
#include "bandits/behaviour/perks/NpcModifiersService.h"

#include "bandits/behaviour/perks/NpcModifierFactory.h"
#include "combat/hazards/NpcModifierAssets.h"
#include "hud/overheads/UIBossHealthBar.h"
#include "ui/root/UIAssets.h"
#include "units/bars/HealthBarView.h"
#include "units/model/UnitService.h"
#include "units/widgets/TransformArranger.h"
#include "units/widgets/WidgetAssets.h"

namespace Vantor {

void NpcModifiersService::AddToCharacter(Character& character, const NpcModifierConfigList& configs) {
    if (_npcModifiers.Contains(character)) throw ArgumentError("The bandit still has its perks");
    for (const OneOf<NpcModifierConfig>* config : configs) {
        Own<INpcModifier> modifier = CreateNpcModifier(*config, character, _damageCollector);
        if (!modifier) continue;
        modifier->Init();
        // The map entry appears with the first perk that is built, so a bandit without perks has
        // none and the lookups fall back to neutral values. The config is kept as a pointer and
        // must outlive the perk.
        _npcModifiers[character].push_back({config, std::move(modifier)});
    }
}

// Has to run before the same character gets perks again, or AddToCharacter throws.
void NpcModifiersService::DestroyFromCharacter(const Character& character) {
    for (const ModifierData& data : _npcModifiers.Take(character)) data.Modifier->Destroy();
}

void NpcModifiersService::OnUpdate() {
    // Comes before the updates, so that a receiver whose block has just run out can be hurt again
    // in this frame.
    _damageCollector.ClearOutdatedRunningDamageEntries();
    for (const auto& [bandit, modifiers] : _npcModifiers)
        for (const ModifierData& data : modifiers) data.Modifier->Update();
    // Damage waits until the loop over the bandits is done, because a death could remove perks
    // from the map while it is being walked. The local copy also means that hits gathered while
    // damage is dealt stay for the next frame.
    std::vector<DamageContext> hits;
    _damageCollector.Flush(hits);
    for (const DamageContext& hit : hits) Services::Get<UnitService>().TakeDamage(hit);
}

void NpcModifiersService::ApplyHitModifier(const DamageContext& ctx) {
    // A source without perks has no entry, and its hit passes without effect.
    if (const auto* modifiers = _npcModifiers.Find(ctx.Source))
        for (const ModifierData& data : *modifiers) data.Modifier->OnHit(*ctx.Receiver, ctx.Damage, ctx.Type);
}

// The numbers of multi-shot and berserk

template <class Config> const Config* NpcModifiersService::FindConfig(const Character& character) const {
    // The first match wins and perks of one kind do not combine: berserk factors of 1.5 and 2, in
    // this order, give 1.5.
    if (const auto* modifiers = _npcModifiers.Find(character))
        for (const ModifierData& data : *modifiers)
            if (const Config* config = data.Config->template As<Config>()) return config;
    return nullptr;
}

int NpcModifiersService::GetShotAmount(const Character& character) const {
    const auto* perk = FindConfig<MultiShootModifierConfig>(character);
    // One direction is the neutral count, which leaves a bullet single.
    return perk ? perk->ShotDirectionsAmount : 1;
}

float NpcModifiersService::GetShotAngle(const Character& character) const {
    const auto* perk = FindConfig<MultiShootModifierConfig>(character);
    return perk ? perk->ShootAngle : 0;
}

float NpcModifiersService::GetAttackSpeedMultiplier(const Character& character) const {
    const auto* perk = FindConfig<BerserkNpcModifierConfig>(character);
    // NpcMultipliers::Of multiplies by this value, so 1 leaves the difficulty's factor as it is.
    return perk ? perk->AttackSpeedMultiplier : 1;
}

float NpcModifiersService::GetWalkSpeedMultiplier(const Character& character) const {
    const auto* perk = FindConfig<BerserkNpcModifierConfig>(character);
    return perk ? perk->WalkSpeedMultiplier : 1;
}

// Icons

void NpcModifiersService::AddModifierIcons(Character& character, HealthBarView& healthBar) {
    const auto* modifiers = _npcModifiers.Find(character);
    auto* arranger = healthBar.GetObject().FindDown<TransformArranger>(Inactive::Include);
    if (!modifiers || !arranger) return;
    IconRow& row = _npcModifiersIcons[character];
    row.Arranger = arranger;
    int order = static_cast<int>(modifiers->size());
    for (const ModifierData& data : *modifiers) {
        SpriteRenderer& icon = Clone(*Content::Only<WidgetAssets>().ModifierIconWidgetPrefab, &arranger->GetObject());
        icon.Shown = Content::Only<NpcModifierAssets>().GetConfig(data.Modifier->AssetId()).Icon;
        // Three perks add 2, 1 and 0, so each icon gets an order of its own and the first perk the
        // highest.
        icon.Order += --order; // on top of the template's own, which lies above the bar
        arranger->AddTransform(icon.GetObject());
        row.Icons.emplace_back(icon.GetObject());
    }
}

void NpcModifiersService::RemoveIcons(const Character& character) {
    IconRow row = _npcModifiersIcons.Take(character);
    for (const Ref<Object>& icon : row.Icons) {
        if (!icon) continue; // destroyed with its bar
        // The arranger can be gone while an icon remains, hence its own test. The icon leaves the
        // arranger before it is destroyed, so that no dead transform stays in the arrangement.
        if (row.Arranger) row.Arranger->RemoveTransform(*icon);
        icon->Destroy();
    }
}

void NpcModifiersService::AddBossHealthBarModifier(UIBossHealthBar& bossHealthBar, const Character& character) {
    // Clears the rows of the character shown before, even if the new one has no perks and the
    // method returns early.
    RemoveBossHealthBarModifier(bossHealthBar);
    const auto* modifiers = _npcModifiers.Find(character);
    if (!modifiers) return;
    for (const ModifierData& data : *modifiers) {
        NpcModifierAssetsData look = Content::Only<NpcModifierAssets>().GetConfig(data.Modifier->AssetId());
        UIImageAndTitle& row = Clone(*Content::Only<UIAssets>().UiModifierSkill, &bossHealthBar.SkillsParent());
        row.SetImage(look.Icon);
        row.SetTitle(look.Title);
        // Filed under the bar and not the character, so removal needs no knowledge of whose perks
        // were shown.
        _uiBossSkills[bossHealthBar].emplace_back(row.GetObject());
    }
}

void NpcModifiersService::RemoveBossHealthBarModifier(UIBossHealthBar& bossHealthBar) {
    // A row may already have been destroyed along with its bar.
    for (const Ref<Object>& row : _uiBossSkills.Take(bossHealthBar))
        if (row) row->Destroy();
}

} // namespace Vantor
