#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/content/Content.h"
#include "world/sound/SoundConfig.h"

#include <string>
#include <vector>

namespace Vantor {

struct MultiKillPreset {
    MultiKillType Type = MultiKillType::Double; // its number is the count of kills
    Platform::Color Color;
    std::string Text;
};

struct MultiKillConfig {
    std::vector<MultiKillPreset> MultiKillPresets;
    float CollectionDuration = 1; // seconds from the first kill; later ones don't extend it
};

// Counts the actions that follow a first one within a fixed time.
class ComboAnnouncer {
public:
    explicit ComboAnnouncer(const MultiKillConfig& config) : _config(config) {}

    void OnAction() { ++_accumulatedActionCount; }

    const MultiKillPreset* Update(float deltaTime); // what to announce now, if anything

private:
    const MultiKillConfig& _config;
    float _timer = 0; // seconds
    int _accumulatedActionCount = 0; // 0: no combo is running
};

// Announces bandit kills that follow each other quickly, with a text over the player and a sound.
class MultiKillService final : public Owner, public IService, public IStart, public IUpdate {
public:
    void OnStart() override;
    void OnUpdate() override;

private:
    ComboAnnouncer _announcer{Content::Only<MultiKillConfig>()};
};

} // namespace Vantor
