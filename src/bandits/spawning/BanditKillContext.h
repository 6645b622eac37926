#pragma once

#include "bandits/spawning/BanditHandles.h"
#include "core/Core.h"
#include "core/persistence/GangType.h"
#include "platform/math/Math.h"

namespace Vantor {

struct BanditRewardConfig;

// One killed bandit, as the kill buffers of BanditsNpcService receive it.
struct BanditKillContext {
    Vector3 WorldPoint;
    Vantor::GangType GangType = Vantor::GangType::None;
    const BanditRewardConfig* RewardConfig = nullptr; // of the spawn point's own config
    int BanditLevel = 0; // from 0
    BanditSpawnPointHandle SpawnPointHandle{};
};

} // namespace Vantor
