#pragma once

#include "core/utility/Reward.h"
#include "platform/content/Content.h"
#include "units/model/FarmUnitView.h"
#include "world/sound/SoundConfig.h"

namespace Vantor {

// One kind of resource node.
struct FarmItemConfig {
    struct HealthAndDropConfig {
        float MaxHealth = 0;
        int DropAmount = 0; // how often the rewards drop
    };

    std::string Id;
    int RequiredBat = 1; // the bat level that breaks it, counted from 1 as the player sees it
    const FarmUnitView* View = nullptr;
    std::vector<HealthAndDropConfig> HealthAndDropConfigs; // balance sets: the remote configuration picks one
    std::vector<Reward> Rewards;
    Vantor::FarmSound FarmSound = Vantor::FarmSound::None, DestructionSound = Vantor::FarmSound::None;
    float PointerHeightOffset = 0; // m
    bool PickRandom = false; // each drop is one of the rewards, not all of them

    int ItemLevel() const { return RequiredBat - 1; }

    ResourceType MainResource() const { return Rewards.front().ResourceType; }

    bool IsSourceOf(ResourceType type) const { return !PickRandom && MainResource() == type; }

    const HealthAndDropConfig& Balance() const; // the balance set in use
};

void Check(const FarmItemConfig& config, Problems& problems);

// The sparkle on nodes near the player.
struct FarmGlowAssets {
    const ParticleEffect *Normal = nullptr, *Quest = nullptr;
};

// Where a node stands. Its id is what the saved game remembers once the node is broken.
class FarmSpawnPoint final : public Component {
public:
    const FarmItemConfig& Config() const { return *_config; }

    const std::string& Id() const { return _id; }

    bool ManualSpawn() const { return _manualSpawn; } // appears only when a quest asks, and is never saved

    static void Describe(Describer<FarmSpawnPoint>& type) {
        type.Fields<&FarmSpawnPoint::_config, &FarmSpawnPoint::_id, &FarmSpawnPoint::_manualSpawn>();
    }

private:
    const FarmItemConfig* _config = nullptr;
    std::string _id;
    bool _manualSpawn = false;
};

void Check(const FarmSpawnPoint& point, Problems& problems);

} // namespace Vantor
