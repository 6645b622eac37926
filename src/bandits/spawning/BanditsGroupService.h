#pragma once

#include "bandits/battle_areas/IBattleAreaHandler.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "units/character/Character.h"

#include <vector>

namespace Vantor {

class BanditSpawnPoint;
class IBanditNpcBehaviour;

// Makes the bandits of a spawn group fight together, calms them when the player leaves the area, and tells when a group has fallen.
// Their behaviours call it.
class BanditsGroupService final : public Owner, public IService, public IStart, public IUpdate, public IBattleAreaHandler {
public:
    struct AggroContext {
        Ref<Vantor::Character> Character;
        Ref<IBanditNpcBehaviour> Behaviour;
    };

    Event<Character&> GroupDied; // with the bandit that died last, inside the killing hit

    void OnStart() override;
    void OnUpdate() override;

    void Enter(BattleArea&) override {}

    void Exit(BattleArea&) override { DeAggroAll(); }

    void OnAggro(IBanditNpcBehaviour& behaviour);
    void DeAggro(IBanditNpcBehaviour& behaviour);
    void DeAggroAll();
    void OnDeath(IBanditNpcBehaviour& behaviour);

    bool IsAggroed(const Character& character) const;
    bool IsAlive(const Character* character) const;
    void FindSameGroupBanditNpcContexts(IBanditNpcBehaviour& behaviour, std::vector<AggroContext>& buffer, bool deadIncluded) const;
    BanditSpawnPoint* FindSpawnPoint(const IBanditNpcBehaviour& behaviour) const; // null: not spawned by the bandit service

private:
    std::vector<AggroContext> _aggroed; // a bandit may be listed more than once
};

} // namespace Vantor
