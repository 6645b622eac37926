/*
 * Drives the bandit perks that act on their surroundings: a burning ring, healing orbs, toxic
 * puddles and thrown lava. Update checks time or distance on each tick, while flights run as
 * coroutines that give their object back to the pool on landing. Orbs are tied to their perk and
 * stop with it; lava drops are independent of theirs. Overrides of Init and Destroy must keep
 * calling the base versions, which fetch and return the aura.
 */
#include "bandits/behaviour/perks/WorldNpcModifiers.h"

#include "bandits/behaviour/moves/NpcAttackState.h"
#include "bandits/spawning/BanditsGroupService.h"
#include "combat/hazards/CircleAreaView.h"
#include "combat/hazards/HazardService.h"
#include "platform/base/Random.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "platform/time/Ease.h"
#include "units/character/Player.h"
#include "units/feedback/CharacterFxService.h"
#include "units/model/UnitService.h"

#include <limits>

namespace Vantor {

static Vector3 BellyOf(const Character& character) { return character.GetObject().PointToWorld(WorldUp); }

// Fire aura

void FireAuraNpcModifier::Init() {
    // The ring gets the same radius that Update tests, so what the player sees is what burns.
    CircleAreaView& ring = Clone(*Assets().FireAreaView, &_character->GetObject());
    ring.SetRadius(_config.Range);
    _fireAreaView = ring.GetObject();
    AuraNpcModifier::Init();
}

void FireAuraNpcModifier::Update() {
    constexpr float burning = 0.5f; // s that the flames stay on the player
    auto* player = Services::TryGet<Player>();
    // The strict comparison makes the next burn wait until more than Delay has passed.
    if (Clock::Time() <= _lastDamageTime + _config.Delay || !player) return;
    if (Distance(_character->GetObject().Position(), player->GetObject().Position()) > _config.Range) return;
    DamageContext burn{_character, *player, _config.Damage, DamageType::Indirect};
    // A refusal by the collector leaves _lastDamageTime alone, so the perk tries again on the next
    // tick instead of waiting out a whole Delay.
    if (!_damageCollector.TryAdd(NpcModifierDamageTag::FireAura, burn, _config.Delay)) return;
    Services::Get<CharacterFxService>().PlayLooped(*player, *Assets().FxCharacterBurning, burning, false);
    _lastDamageTime = Clock::Time();
}

void FireAuraNpcModifier::Destroy() {
    if (_fireAreaView) _fireAreaView->Destroy();
    AuraNpcModifier::Destroy();
}

// Vampirism

// 0 at both ends of the flight, 1 at the peak.
static float CalculateRaisePower(float t, float peak) { return Eased(Ease::OutQuad, Clamp01(t <= peak ? t / peak : (t - 1) / (peak - 1))); }

void VampirismNpcModifier::OnHit(IUnitView& target, float damageValue, DamageType damageType) {
    auto& units = Services::Get<UnitService>();
    // Only projectile damage counts, and a dead bandit starts no new orbs.
    if (damageType != DamageType::Projectile || !units.IsAlive(_character.Get())) return;
    if (GameRandom().Fraction() > _config.ChanceToHealth) return;
    auto* victim = dynamic_cast<Character*>(&target);
    if (!victim) return;
    Services::Get<CharacterFxService>().PlayOneShot(*victim, *Assets().FxCharacterVampire, 0.3f, false);
    Object& orb = _pool->Pop(*Assets().VampirismProjectile, BellyOf(*victim), {});
    // The handle is kept by orb so that Destroy can stop a flight halfway. The heal is fixed now,
    // from the health at the moment of the hit.
    _projectileRoutines[orb] = _character->StartRoutine(OrbRoutine(orb, CalculateHealValue(damageValue)));
}

// Caps the heal at the health that is missing. With 150 of 200 health, a factor of 0.5 and 40
// damage it gives 20; with 190 of 200 it gives 10. In percent mode the setting is a fraction, so
// 0.1 means 20 of 200, whatever the damage was.
float VampirismNpcModifier::CalculateHealValue(float damageValue) const {
    auto& units = Services::Get<UnitService>();
    float most = units.GetHealthMax(*_character);
    float heal = _config.IsPercentRegeneration ? _config.VampirismHealthPercent * most : _config.DamageMultiplyer * damageValue;
    return std::min(most - units.GetHealth(*_character), heal);
}

// The orb bulges a metre up and a metre to one side.
Routine VampirismNpcModifier::OrbRoutine(Ref<Object> orb, float heal) {
    constexpr float flight = 0.3f; // s
    Vector3 start = orb->Position();
    float upPeak = GameRandom().Between(0.4f, 0.6f), sidePeak = GameRandom().Between(0.4f, 0.6f);
    float side = GameRandom().Fraction() >= 0.5 ? 1 : -1;
    for (float elapsed = 0; elapsed < flight;) {
        co_await NextFrame();
        // Clamping makes the last step land on t = 1 exactly, where both bulges are 0 and the orb
        // sits on the belly.
        elapsed = std::min(elapsed + Clock::Delta(), flight);
        float t = elapsed / flight;
        // Measured anew each frame, so the orb follows a bandit that moves during the flight.
        Vector3 way = BellyOf(*_character) - start;
        Vector3 aside = Normalize(Cross(WorldUp, way)) * side;
        // With a peak of 0.5, both t = 0.25 and t = 0.75 give 0.5 before easing and 0.75 after it.
        // The two peaks are drawn separately, so the paths vary.
        orb->SetPosition(start + way * t + aside * CalculateRaisePower(t, sidePeak) + WorldUp * CalculateRaisePower(t, upPeak));
    }
    _pool->Push(*orb);
    // Once the orb is back in the pool its entry must go, or Destroy would push it a second time.
    _projectileRoutines.Remove(orb);
    Services::Get<UnitService>().Heal({nullptr, _character, heal});
}

void VampirismNpcModifier::Destroy() {
    for (const auto& [orb, routine] : _projectileRoutines) {
        // Stopped before the push, so that no routine still moves an orb the pool may hand out
        // again. An orb cut off here heals nothing.
        routine.Stop();
        if (orb) _pool->Push(*orb);
    }
    _projectileRoutines.clear();
    AuraNpcModifier::Destroy();
}

// Toxic trail

void ToxicNpcModifier::Update() {
    Vector3 feet = _character->GetObject().Position();
    // Measured straight from the last puddle, not along the path: a bandit circling within
    // TrackSpawnDistance leaves no more of them.
    if (Distance(_lastPos, feet) < _config.TrackSpawnDistance) return;
    Services::Get<HazardService>().AddHazardInWorld(_config.ToxicPuddle, UnitRole::Player, feet);
    _lastPos = feet;
}

// Lava drops

static Routine LavaDropRoutine(Ref<Object> drop, Vector3 end, LavaPuddleHazardConfig puddle) {
    constexpr float speed = 6; // m/s over the ground
    Vector3 start = drop->Position();
    // Only the ground distance sets the time: 9 m take 1.5 s. The top lies 1 m above the higher
    // end. If both ends share a ground point, flight is 0, the loop is skipped without dividing by
    // it, and the puddle appears at once.
    float flight = Flat(end - start).Length() / speed, top = std::max(start.y, end.y) + 1;
    for (float elapsed = 0; elapsed < flight; elapsed += Clock::Delta()) {
        float t = elapsed / flight;
        Vector3 position = Lerp(start, end, t);
        // Rises in the first half and falls in the second. From height 1 to 0 the top is 2, so t =
        // 0.25 gives 1.75 and t = 0.75 gives 1.5.
        position.y = t < 0.5f ? Lerp(start.y, top, Eased(Ease::OutQuad, 2 * t)) : Lerp(top, end.y, Eased(Ease::InQuad, 2 * t - 1));
        drop->SetPosition(position);
        co_await NextFrame();
    }
    Services::Get<SceneObjectPoolStorage>().Push(*drop);
    Services::Get<HazardService>().AddHazardInWorld(puddle, UnitRole::Player, end);
}

void LavaNpcModifier::Init() {
    AuraNpcModifier::Init();
    // Counts from the start of the perk, so the first drop comes after SpawnDelay at the earliest.
    _lastSpawnTime = Clock::Time();
}

void LavaNpcModifier::Update() {
    // The wait also runs while the bandit is calm, so a drop may fly as soon as it is aggroed.
    if (Clock::Time() < _lastSpawnTime + _config.SpawnDelay || !Services::Get<BanditsGroupService>().IsAggroed(*_character)) return;
    _lastSpawnTime = Clock::Time();
    Vector3 start = BellyOf(*_character);
    Object& drop = _pool->Pop(*Assets().LavaProjectile, start, {});
    // Runs on the shared host and takes its own copy of the puddle config, so it needs neither the
    // perk nor the bandit to finish.
    Services::Get<CoroutineHost>().StartRoutine(LavaDropRoutine(drop, CalculateEndProjectilePosition(start), _config.LavaPuddleConfig));
}

Vector3 LavaNpcModifier::CalculateEndProjectilePosition(Vector3 startPosition) const {
    float distance = GameRandom().Between(_config.Range.x, _config.Range.y);
    Vector3 end = startPosition + AngleAxis(GameRandom().Between(0, 360), WorldUp) * Vector3(0, 0, distance);
    // Without a distance limit the nearest walkable point may lie outside Range. If there is none,
    // the raw point is used, at the height of the start.
    return Navigation::Nearest(end, std::numeric_limits<float>::infinity()).value_or(end);
}

} // namespace Vantor
