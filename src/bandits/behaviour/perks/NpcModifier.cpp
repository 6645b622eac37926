/*
 * Accepts a hit only if no running entry has the same tag and receiver, then holds it until the
 * next Flush.
 */
#include "bandits/behaviour/perks/NpcModifier.h"

#include "platform/time/Clock.h"

namespace Vantor {

bool NpcModifierDamageCollector::TryAdd(NpcModifierDamageTag tag, const DamageContext& ctx, float duration) {
    for (const RunningDamageEntry& entry : _runningDamageEntries)
        if (entry.Tag == tag && entry.Receiver == ctx.Receiver) return false;
    _runningDamageEntries.push_back({tag, ctx.Receiver, Clock::Time() + duration});
    _damageContexts.push_back(ctx);
    return true;
}

// TryAdd does not compare times, so an entry blocks its receiver until it is erased here.
void NpcModifierDamageCollector::ClearOutdatedRunningDamageEntries() {
    std::erase_if(_runningDamageEntries, [](const RunningDamageEntry& entry) { return entry.StopGameTime <= Clock::Time(); });
}

void NpcModifierDamageCollector::Flush(std::vector<DamageContext>& buffer) {
    buffer = _damageContexts;
    _damageContexts.clear();
}

} // namespace Vantor
