#pragma once

#include "bandits/battle_areas/BattleArea.h"
#include "bandits/spawning/BanditSpawnPoint.h"
#include "player/respawn/PlayerRespawnPoint.h"
#include "world/streaming/BattleAreaPreprocessConfig.h"

#include <string>
#include <vector>

namespace Vantor {

// One lineup of a battle area: the spawn groups below this object, and the perks that their bandits draw.
class BattleAreaActivityLayout final : public Component {
public:
    std::vector<BanditSpawnGroup*> Groups() const { return AllBelow<BanditSpawnGroup>(*this); }

    int NpcModifierCount() const { return _npcModifierCount; }

    const Vantor::NpcModifierConfigPool* NpcModifierConfigPool() const { return _npcModifierConfigPool; }

    static void Describe(Describer<BattleAreaActivityLayout>& type) {
        type.Fields<&BattleAreaActivityLayout::_npcModifierCount>().Optional<&BattleAreaActivityLayout::_npcModifierConfigPool>();
    }

private:
    int _npcModifierCount = 0;
    const Vantor::NpcModifierConfigPool* _npcModifierConfigPool = nullptr;
};

// A gang's use of the battle area on the same object. Its layouts are the children, counted from 0.
class BattleAreaActivity final : public Component {
public:
    const std::string& GetId() const; // throws InvalidOperation if it is blank

    Vantor::GangType GangType() const { return _gangType; }

    Vantor::PlayerRespawnPoint& PlayerRespawnPoint() const { return *_playerRespawnPoint; }

    BattleArea& Area() const { return GetObject().Get<BattleArea>(); }

    std::vector<BattleAreaActivityLayout*> Layouts() const { return AllBelow<BattleAreaActivityLayout>(*this); }

    int LayoutCount() const { return int(Layouts().size()); }

    std::vector<BanditSpawnGroup*> GetGroups(int layoutIndex) const { return Layouts().at(size_t(layoutIndex))->Groups(); }

    std::vector<BanditSpawnGroup*> GetAllGroupsAlloc() const { return AllBelow<BanditSpawnGroup>(*this); }

    int GetLayoutIndexById(std::string_view layoutName) const; // -1: no layout's object has that name

    BattleAreaActivityPreprocessConfig CreatePreprocessConfig() const;

    static void Describe(Describer<BattleAreaActivity>& type) {
        type.Fields<&BattleAreaActivity::_id, &BattleAreaActivity::_gangType, &BattleAreaActivity::_playerRespawnPoint>();
    }

private:
    std::string _id;
    Vantor::GangType _gangType = Vantor::GangType::None;
    Ref<Vantor::PlayerRespawnPoint> _playerRespawnPoint;
};

} // namespace Vantor
