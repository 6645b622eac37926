#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/content/Content.h"
#include "platform/view/ParticleEffect.h"
#include "units/character/PlayerHooks.h"

namespace Vantor {

enum class CameraFxType { None, Speed, Rain, Dust, Trash, Wind };

struct CameraFxConfig {
    struct EnvironmentFx {
        CameraFxType Type = CameraFxType::None;
        const ParticleEffect* ParticlePrefab = nullptr;
        Vector2 PossibleTime{0, 24}; // hours of the day, from and to; may span midnight
        float Duration = 3; // hours that it lasts, or that it is skipped after a failed draw
        float Probability = 0.3f;
    };

    std::vector<EnvironmentFx> EnvironmentFXes;
    const ParticleEffect* SpeedFx = nullptr;
    float UpdateDelay = 5; // seconds between two draws
};

// Plays the weather around the player, and the wind lines in front of the camera at top speed.
class CameraFxService final : public Owner, public IService, public IUpdate, public IPlayerCreated {
public:
    void OnPlayerCreated(Player& player) override;
    void SetSpeedFxPlaying(bool isPlaying);
    void StopAllFx(); // while the player is indoors
    void StartAllFx();
    void Begin(CameraFxType type); // without a draw

    void OnUpdate() override;

    static bool CheckTimeRange(float hour, Vector2 range); // equal ends: the whole day

private:
    struct EnvironmentFx {
        const CameraFxConfig::EnvironmentFx& Config;
        Ref<ParticleEffect> ParticleSystem;

        enum { Idle, Active, Skipped } State = Idle;

        Vector2 Time{}; // its start and end hour, unless it is idle
    };

    Routine CameraFxCycleRoutine();
    void TryRunEnvironmentFx(float hour);
    void Begin(EnvironmentFx& fx, float hour);
    void SetPlaying(const EnvironmentFx& fx, bool isPlaying);

    const CameraFxConfig& _config = Content::Only<CameraFxConfig>();
    std::vector<EnvironmentFx> _allFxs;
    Ref<ParticleEffect> _speedFx;
    bool _isStoppedFxs = false;
};

} // namespace Vantor
