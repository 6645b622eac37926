#pragma once

#include "bandits/behaviour/perks/NpcModifierConfigs.h"
#include "units/character/Character.h"

#include <span>

namespace Vantor {

struct BanditConfig;

struct Duelist {
    const BanditConfig* Config = nullptr;
    const Character* Prefab = nullptr;
    Vector3 Position;
};

// Starts a fight in that area against up to as many bandits as its first layout has points. An earlier fight there ends.
void StartDuel(std::string_view areaId, std::span<const Duelist> bandits, const NpcModifierConfigList& perks);

} // namespace Vantor
