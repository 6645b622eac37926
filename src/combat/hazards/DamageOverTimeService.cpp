/*
 * Deals timed damage to characters and passes contagious runs on to enemies near them. New runs
 * enter through AddDot or AddContagiousDot and are kept in _contexts. Each frame ticks them, then
 * starts the contaminations it found, then drops the ended runs. Until that last step runs are
 * only appended, so an index into _contexts stays valid through the frame.
 */
#include "combat/hazards/DamageOverTimeService.h"

#include "combat/projectiles/ProjectilePools.h"
#include "combat/projectiles/ProjectileServiceConfig.h"
#include "platform/time/Clock.h"
#include "platform/view/ParticleEffect.h"
#include "units/model/UnitService.h"

#include <utility>

namespace Vantor {

static constexpr Vector3 DotEffectPlace{0, 0.5f, 0}; // on the victim

void DamageOverTimeService::AddDot(const DamageOverTimeStartContext& start) {
    auto running = std::ranges::find_if(_contexts, [&](const RunContext& run) {
        return !run.HasEnded && run.Receiver == start.Receiver && run.Config.EffectType == start.Config.EffectType;
    });
    // Only the first live run of this kind on the receiver is considered. A refresh keeps its
    // Source and effect object but restarts its clock, so the next tick is a full period away
    // again.
    bool refreshes = running != _contexts.end() && running->Config.OverlapType == OverlapType::Replace &&
                     start.Config.OverlapType == OverlapType::Replace;
    if (!refreshes) return StartRun(start, {});
    running->Config = start.Config;
    running->TimeElapsed = 0;
}

void DamageOverTimeService::AddContagiousDot(
    const DamageOverTimeStartContext& start, float contagiousRadius, float contagiousDamage, float contagiousLifeTime) {
    // Ids start at 1, while ordinary runs keep 0 and so hold no entry in _contaged.
    StartRun(start, {contagiousRadius, contagiousDamage, contagiousLifeTime, ++_uniqueId});
    _contaged.push_back({start.Receiver, _uniqueId});
}

void DamageOverTimeService::StartRun(const DamageOverTimeStartContext& start, const Contagion& contagion) {
    const ParticleEffect* prefab = Content::Only<ProjectileServiceConfig>().GetEffectByType(start.Config.EffectType);
    if (!prefab) throw InvalidData("There is no effect for this kind of damage over time");
    Object& effect = _pool->Pop(prefab->GetObject(), start.Receiver->GetObject());
    effect.SetLocalPosition(DotEffectPlace);
    effect.Get<ParticleEffect>().Play();
    _contexts.push_back({start, contagion, effect});
}

// Runs are walked by index: a tick can kill, and a death can start further runs.
void DamageOverTimeService::OnUpdate() {
    std::vector<std::pair<size_t, Character*>> contaminations;
    // The count is taken once, so runs that a death adds are first ticked in the next frame.
    for (size_t i = 0, count = _contexts.size(); i < count; ++i) {
        if (!Tick(i) || _contexts[i].Contagious.Radius <= 0) continue;
        if (Character* victim = FindContamination(_contexts[i])) contaminations.emplace_back(i, victim);
    }
    for (auto [index, victim] : contaminations) Contaminate(_contexts[index], *victim);
    RemoveEndedRuns();
}

// True if the run dealt damage in this frame.
bool DamageOverTimeService::Tick(size_t index) {
    RunContext& run = _contexts[index];
    // The time before this frame's step is tested, so the step that passes LifeTime still ticks:
    // with a LifeTime of 2 and a period of 0.5, the tick at 2.0 lands.
    run.HasEnded = !_unitService->IsAlive(run.Receiver.Get()) || run.TimeElapsed > run.Config.LifeTime;
    if (run.HasEnded) return false;
    float before = std::exchange(run.TimeElapsed, run.TimeElapsed + Clock::Delta()), period = run.Config.TickPeriod;
    // Counts the period borders crossed in this frame. With a period of 0.5, a slow frame from 0.4
    // to 1.6 gives floor(3.2) - floor(0.8) = 3 ticks.
    int ticks = period > 0 ? ToInt(std::floor(run.TimeElapsed / period) - std::floor(before / period)) : 0;
    // The hit is copied out first: TakeDamage can lead to new runs, which may move _contexts and
    // leave the reference to this run dangling.
    DamageContext tick{run.Source, run.Receiver, run.Config.DamagePerTick, DamageType::Instant};
    for (int i = 0; i < ticks; ++i) _unitService->TakeDamage(tick);
    return ticks > 0;
}

Character* DamageOverTimeService::FindContamination(const RunContext& run) const {
    auto& units = Services::Get<CharacterUnitService>();
    std::vector<Character*> around;
    units.GetAllCharactersInRangeByRole(run.Receiver->Position(), run.Contagious.Radius, UnitRole::Enemy, around);
    for (Character* enemy : around)
        if (!units.IsDead(*enemy) && !Contains(_contaged, Ref(*enemy), &Contaged::Victim)) return enemy;
    return nullptr;
}

// The run is taken by value because StartRun appends to the vector that holds the original. The
// contagion is handed on unchanged, so damage drops once and not with every generation: 10 per
// tick may become 5, and then stays 5.
void DamageOverTimeService::Contaminate(RunContext run, Character& victim) {
    if (Contains(_contaged, Ref(victim), &Contaged::Victim)) return; // another run chose the same victim in this frame
    run.Config.LifeTime = run.Contagious.LifeTime;
    run.Config.DamagePerTick = run.Contagious.Damage;
    StartRun({run.Config, run.Source, victim}, run.Contagious);
    _contaged.push_back({victim, run.Contagious.UniqueId});
    PlayPooledEffect(*Content::Only<ProjectileServiceConfig>().ContaminateStart, {victim.GetObject().PointToWorld(DotEffectPlace)}, 2);
}

void DamageOverTimeService::RemoveEndedRuns() {
    size_t ended = std::erase_if(_contexts, [this](const RunContext& run) {
        if (run.HasEnded && run.Effect) _pool->PushParticleSystem(*run.Effect);
        return run.HasEnded;
    });
    if (ended == 0) return;
    // A victim stays listed while any run of its chain lives, even after its own run has ended.
    // This keeps two neighbours from infecting each other in turn.
    std::erase_if(_contaged, [this](const Contaged& contaged) {
        return !Contains(_contexts, contaged.UniqueId, [](const RunContext& run) { return run.Contagious.UniqueId; });
    });
}

} // namespace Vantor
