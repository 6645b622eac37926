#pragma once

#include "bandits/battle_areas/BattleAreaActivity.h"
#include "bandits/behaviour/perks/NpcModifierConfigs.h"
#include "bandits/spawning/BanditConfig.h"
#include "units/character/Character.h"
#include "world/buildings/AreaChecker.h"

// The zones of the test level. DebugBanditSpawnerService collects and runs them.
namespace Vantor {

// The kinds of bandit that a zone offers.
struct BanditSpawnList {
    struct BanditUnitData {
        const Character* BanditPrefab = nullptr;
        const BanditConfig* Config = nullptr;
    };

    std::string Id;
    std::vector<BanditUnitData> BanditItems;
};

// An area of the test level that acts when the player steps into it.
class DebugZone : public Component {
public:
    bool Contains(Vector3 position) const { return _areaChecker->Contains(position); }

    static void Describe(Describer<DebugZone>& type) { type.Fields<&DebugZone::_areaChecker>(); }

private:
    Ref<AreaChecker> _areaChecker;
};

// Throws out a chosen weapon.
class DebugWeaponSpawnPoint final : public DebugZone {
public:
    static void Describe(Describer<DebugWeaponSpawnPoint>& type) { type.Base<DebugZone>(); }
};

// A zone that starts a fight in a battle area.
class DebugFightPoint : public DebugZone {
public:
    BattleAreaActivity& Activity() const { return *_battleAreaActivity; }

    static void Describe(Describer<DebugFightPoint>& type) { type.Base<DebugZone>().Fields<&DebugFightPoint::_battleAreaActivity>(); }

private:
    Ref<BattleAreaActivity> _battleAreaActivity;
};

// Spawns one chosen kind of bandit at every point of some groups.
class DebugBanditSpawnPoint final : public DebugFightPoint {
public:
    const BanditSpawnList* SpawnList = nullptr;
    std::vector<Ref<BanditSpawnGroup>> SpawnGroups;
    std::vector<OneOf<NpcModifierConfig>> ModifierConfigs;

    static void Describe(Describer<DebugBanditSpawnPoint>& type) {
        using Point = DebugBanditSpawnPoint;
        type.Base<DebugFightPoint>().Fields<&Point::SpawnList, &Point::SpawnGroups, &Point::ModifierConfigs>();
    }
};

// Starts one chosen layout of its battle area.
class DebugBanditSpawnLayoutPoint final : public DebugFightPoint {
public:
    static void Describe(Describer<DebugBanditSpawnLayoutPoint>& type) { type.Base<DebugFightPoint>(); }
};

// Stops the fight of a bandit zone.
class DebugRemoveBanditsPoint final : public DebugZone {
public:
    Ref<DebugBanditSpawnPoint> Target;

    static void Describe(Describer<DebugRemoveBanditsPoint>& type) { type.Base<DebugZone>().Fields<&DebugRemoveBanditsPoint::Target>(); }
};

// Stops the fight of a layout zone.
class DebugRemoveLayoutPoint final : public DebugZone {
public:
    Ref<DebugBanditSpawnLayoutPoint> Target;

    static void Describe(Describer<DebugRemoveLayoutPoint>& type) { type.Base<DebugZone>().Fields<&DebugRemoveLayoutPoint::Target>(); }
};

// Starts some layouts by itself, two seconds after its part is announced.
class TestSceneBattleAreaActivator final : public Component {
public:
    struct Config {
        std::string Id; // of a battle area's activity
        int LayoutIndex = 0, BanditLevel = 0;
    };

    Routine ActivateAreas();

    static void Describe(Describer<TestSceneBattleAreaActivator>& type) { type.Fields<&TestSceneBattleAreaActivator::_configs>(); }

private:
    std::vector<Config> _configs;
};

} // namespace Vantor
