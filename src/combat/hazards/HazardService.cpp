/*
 * Lays lava and toxic puddles and hurts the characters who stand in them. Both AddHazardInWorld
 * overloads lead to AddPuddle, which takes an object from the pool and records the puddle in
 * _hazards. Each frame first drops expired puddles, so they deal no more damage, then tests the
 * player and the enemies against the rest. The time of the last hit is kept per character and
 * hazard type, not per puddle.
 */
#include "combat/hazards/HazardService.h"

#include "combat/hazards/NpcModifierAssets.h"
#include "platform/base/Random.h"
#include "platform/content/Content.h"
#include "platform/time/Clock.h"
#include "platform/tweens/Tween.h"
#include "units/feedback/CharacterFxService.h"
#include "units/model/UnitService.h"

#include <utility>

namespace Vantor {

void HazardService::AddHazardInWorld(const LavaPuddleHazardConfig& config, UnitRole unitRoleMask, Vector3 position) {
    const auto& assets = Content::Only<NpcModifierAssets>();
    const Object* prefab = unitRoleMask == UnitRole::Player ? assets.LavaPuddleEnemy : assets.LavaPuddleFriend;
    AddPuddle(HazardType::LavaPuddle, config, unitRoleMask, position, *prefab);
}

void HazardService::AddHazardInWorld(const ToxicPuddleHazardConfig& config, UnitRole unitRoleMask, Vector3 position) {
    const auto& assets = Content::Only<NpcModifierAssets>();
    const Object* prefab = unitRoleMask == UnitRole::Player ? assets.ToxicPuddleEnemy : assets.ToxicPuddleFriend;
    AddPuddle(HazardType::ToxicPuddle, config, unitRoleMask, position, *prefab);
}

template <class Config>
void HazardService::AddPuddle(HazardType type, const Config& config, UnitRole role, Vector3 position, const Object& prefab) {
    constexpr float lift = 0.08f; // m: above the patches and markings that lie on the ground
    // Only the visible object is lifted. The hazard keeps the given position, from which the
    // distance to a character's feet is measured.
    Object& puddle = _pool->Pop(prefab, position + WorldUp * lift, AngleAxis(GameRandom().Between(0, 360), WorldUp));
    // A pooled object may still be shrinking from its last use, and that tween would overwrite the
    // scale set next.
    KillTweens(puddle);
    // The templates are one metre across, so the scale equals the diameter: an AttackRange of 1.5
    // gives a scale of 3.
    puddle.SetLocalScale(Vector3(2 * config.AttackRange));
    _hazards.push_back({type, role, position, config.Damage, config.AttackRange, config.Delay, Clock::Time() + config.LifeTime, puddle});
}

// Clears the times of both puddle types, so the next puddle the character touches hurts at once,
// whatever its delay.
void HazardService::RemoveHazardsFromCharacter(const Character& character) { _characterLastDamageTimes.Remove(character); }

void HazardService::OnUpdate() {
    RemoveDeadHazards();
    DamageRole(UnitRole::Player);
    DamageRole(UnitRole::Enemy);
}

void HazardService::RemoveDeadHazards() {
    std::erase_if(_hazards, [this](const PuddleHazard& hazard) {
        if (hazard.EndTime >= Clock::Time()) return false;
        if (hazard.PuddleObject) {
            ScaleTo(*hazard.PuddleObject, 0.01f, 0.25f); // it dries up while its last bubbles fade
            _pool->PushParticleSystem(*hazard.PuddleObject);
        }
        return true;
    });
}

// The player is a target alive or not, bandits only while they live.
void HazardService::DamageRole(UnitRole role) {
    // Spares the search through all characters when no puddle concerns this role.
    if (!Contains(_hazards, role, &PuddleHazard::Role)) return;
    auto& units = Services::Get<CharacterUnitService>();
    std::vector<Character*> targets;
    units.GetAllCharacters(targets);
    std::erase_if(targets, [&](const Character* character) {
        return units.GetUnitRole(*character) != role || (role == UnitRole::Enemy && units.IsDead(*character));
    });
    for (Character* target : targets) {
        Vector3 feet = target->GetObject().Position();
        for (size_t i = 0; i < _hazards.size(); ++i) // by index: a death may lay another puddle
            if (_hazards[i].Role == role && _hazards[i].CanDamageByDistance(feet)) TryDamage(_hazards[i], *target);
    }
}

void HazardService::TryDamage(const PuddleHazard& hazard, Character& target) {
    // The first contact creates an empty slot, which lets the hit through. Lava and toxic have
    // separate slots, so they can both hurt in one frame, while two lava puddles share one.
    std::optional<double>& lastTime = _characterLastDamageTimes[target][std::to_underlying(hazard.Type)];
    // The delay must be exceeded, not just reached: with a Delay of 0.5 and a hit at 10.0, nothing
    // lands at 10.5. Even a Delay of 0 allows just one hit per frame and type.
    if (lastTime && !hazard.CanDamageByTime(Clock::Time(), *lastTime)) return;
    lastTime = Clock::Time();
    const auto& assets = Content::Only<NpcModifierAssets>();
    const Object* effect = hazard.Type == HazardType::LavaPuddle ? assets.FxCharacterBurning : assets.FxCharacterToxic;
    Services::Get<CharacterFxService>().PlayLooped(target, *effect, hazard.Delay, false);
    // Damage comes last because a death may lay another puddle and move _hazards, after which the
    // hazard reference must not be read.
    Services::Get<UnitService>().TakeDamage({nullptr, target, hazard.Damage, DamageType::Instant, WorldUp});
}

} // namespace Vantor
