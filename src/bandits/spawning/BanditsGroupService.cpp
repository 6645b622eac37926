/*
 * Spreads aggression through a spawn group and reports when its last bandit has died. A behaviour
 * calls in; its context in BanditsNpcService gives the group handle, and the other spawned
 * contexts are searched for the same one. The bandits made aggressive are remembered in a list, so
 * that leaving a battle area can calm them all.
 */
#include "bandits/spawning/BanditsGroupService.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/spawning/BanditSpawnPoint.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "units/model/CharacterUnitService.h"
#include "world/sound/SoundService.h"

namespace Vantor {

static const BanditNpcContext* FindContextOf(const IBanditNpcBehaviour& behaviour) {
    // Characters are pooled, so the character may by now belong to another bandit. Comparing the
    // behaviours keeps an old one from getting that bandit's group.
    const BanditNpcContext* context = Services::Get<BanditsNpcService>().TryGetSpawnedNpcContext(behaviour.Character());
    return context && context->Behaviour.get() == &behaviour ? context : nullptr;
}

void BanditsGroupService::OnStart() { Services::Get<BattleAreaService>().AddBattleAreaHandler(*this); }

void BanditsGroupService::OnUpdate() {
    std::erase_if(_aggroed, [this](const AggroContext& entry) { return !entry.Behaviour || !IsAlive(entry.Character.Get()); });
}

void BanditsGroupService::OnAggro(IBanditNpcBehaviour& behaviour) {
    Services::Get<SoundService>().PlayAggroSound(behaviour.Character().Position());
    OnUpdate();
    // The caller is also among the members found below, so EnableAggressiveState reaches it twice.
    behaviour.EnableAggressiveState();
    std::vector<AggroContext> members;
    FindSameGroupBanditNpcContexts(behaviour, members, false);
    for (const AggroContext& member : members) {
        member.Behaviour->EnableAggressiveState();
        _aggroed.push_back(member);
    }
}

void BanditsGroupService::DeAggro(IBanditNpcBehaviour& behaviour) {
    auto entry = std::ranges::find(_aggroed, Ref(behaviour), &AggroContext::Behaviour);
    if (entry != _aggroed.end()) _aggroed.erase(entry);
    // Calms this bandit alone; the rest of its group stays as it is.
    behaviour.DisableAggressiveState();
}

void BanditsGroupService::DeAggroAll() {
    // Bandits may have died or vanished since the last update, so each entry is checked again.
    for (const AggroContext& entry : _aggroed)
        if (entry.Behaviour && IsAlive(entry.Character.Get())) entry.Behaviour->DisableAggressiveState();
    _aggroed.clear();
}

void BanditsGroupService::OnDeath(IBanditNpcBehaviour& behaviour) {
    std::vector<AggroContext> members;
    // The dead must be included. Otherwise the dying bandit would not count, the search would
    // return it alone, and each death would look like the last. With one of three bandits dying,
    // the two living ones prevent the event.
    FindSameGroupBanditNpcContexts(behaviour, members, true);
    if (std::ranges::none_of(members, [this](const AggroContext& member) { return IsAlive(member.Character.Get()); }))
        GroupDied.Raise(behaviour.Character());
}

bool BanditsGroupService::IsAggroed(const Character& character) const {
    return Contains(_aggroed, &character, [](const AggroContext& entry) { return entry.Character.Get(); });
}

bool BanditsGroupService::IsAlive(const Character* character) const { return Services::Get<CharacterUnitService>().IsAlive(character); }

void BanditsGroupService::FindSameGroupBanditNpcContexts(
    IBanditNpcBehaviour& behaviour, std::vector<AggroContext>& buffer, bool deadIncluded) const {
    auto counts = [&](const BanditNpcContext& context) {
        const Character* character = context.Character.Get();
        return deadIncluded ? Services::Get<CharacterUnitService>().IsExist(character) : IsAlive(character);
    };
    buffer.clear();
    const BanditNpcContext* own = FindContextOf(behaviour);
    // A bandit without a context, or one that does not count itself, forms a group of its own. The
    // buffer therefore holds at least the caller.
    if (!own || !counts(*own)) return buffer.push_back({behaviour.Character(), behaviour});
    for (const auto& [point, context] : Services::Get<BanditsNpcService>().SpawnedContexts())
        if (context.SpawnGroupHandle == own->SpawnGroupHandle && counts(context)) buffer.push_back({context.Character, *context.Behaviour});
}

BanditSpawnPoint* BanditsGroupService::FindSpawnPoint(const IBanditNpcBehaviour& behaviour) const {
    const BanditNpcContext* context = FindContextOf(behaviour);
    return context ? context->SpawnPoint.Get() : nullptr;
}

} // namespace Vantor
