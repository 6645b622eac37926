/*
 * Runs the weather as a small state machine: each effect is idle, active or skipped, and a routine
 * on the player's object moves it between these by the hour of the day. Starting and ending an
 * effect goes through SetPlaying, which also handles the rain's sound and the wet ground, while
 * OnUpdate restarts loops that were cut off. The stop flag silences the effects without halting
 * their states. OnPlayerCreated must come first, as it clones the effects that the other methods
 * use.
 */
#include "cameras/weather/CameraFxService.h"

#include "core/utility/ArrayExtensions.h"
#include "core/utility/NumberExt.h"
#include "platform/base/Random.h"
#include "platform/look/Material.h"
#include "units/character/Player.h"
#include "world/day_night/DayNightCycleProvider.h"
#include "world/rendering/MainCameraService.h"
#include "world/sound/SoundService.h"

namespace Vantor {

// Wet ground mirrors the lamps.
static void SetGroundWet(bool isWet) {
    static const PropertyId wetness = PropertyOf("_Wetness");
    ShaderGlobals::Values().Set(wetness, isWet ? 1.0f : 0.0f);
}

void CameraFxService::OnPlayerCreated(Player& player) {
    SetGroundWet(false); // it may have rained in the level before
    _speedFx = Clone(*_config.SpeedFx, &Services::Get<MainCameraService>().CameraTransform());
    for (const auto& fx : _config.EnvironmentFXes) _allFxs.push_back({fx, Clone(*fx.ParticlePrefab, &player.GetObject())});
    player.GetObject().StartRoutine(CameraFxCycleRoutine());
}

void CameraFxService::SetSpeedFxPlaying(bool isPlaying) {
    // Comparing with the effect's real state keeps repeated calls from restarting it.
    if (isPlaying == (_speedFx->GetState() == ParticleEffect::State::Playing)) return;
    isPlaying ? _speedFx->Play() : _speedFx->Stop();
}

void CameraFxService::StopAllFx() {
    // The effects stop before the flag is set, since SetPlaying does nothing afterwards.
    // StartAllFx clears the flag first for the same reason.
    for (const EnvironmentFx& fx : _allFxs) SetPlaying(fx, false);
    _isStoppedFxs = true;
}

void CameraFxService::StartAllFx() {
    _isStoppedFxs = false;
    for (const EnvironmentFx& fx : _allFxs) SetPlaying(fx, true);
}

void CameraFxService::SetPlaying(const EnvironmentFx& fx, bool isPlaying) {
    // An effect that becomes active while all are stopped stays silent here; its state stands, so
    // StartAllFx plays it.
    if (fx.State != EnvironmentFx::Active || _isStoppedFxs) return;
    isPlaying ? fx.ParticleSystem->Play() : fx.ParticleSystem->Stop();
    if (fx.Config.Type != CameraFxType::Rain) return;
    SetGroundWet(isPlaying);
    auto& sounds = Services::Get<SoundService>();
    isPlaying ? sounds.PlayRainSound() : sounds.StopRainSound();
}

bool CameraFxService::CheckTimeRange(float hour, Vector2 range) {
    // A range from 22 to 4 takes the second form: 23 and 3 lie inside, 4 does not.
    return range.x < range.y ? range.x <= hour && hour < range.y : hour >= range.x || hour < range.y;
}

Routine CameraFxService::CameraFxCycleRoutine() {
    for (;; co_await Seconds(_config.UpdateDelay)) {
        float hour = Services::Get<IDayNightCycleProvider>().GetCurrentTimeOfDay();
        auto endThoseOver = [&](auto state) {
            for (EnvironmentFx& fx : _allFxs) {
                if (fx.State != state || CheckTimeRange(hour, fx.Time)) continue;
                // The stop comes before the change of state, because SetPlaying ignores an idle
                // effect. For a skipped one it does nothing.
                SetPlaying(fx, false);
                fx.State = EnvironmentFx::Idle;
            }
        };
        // Skips end before the draw, so those effects can be drawn again in this pass; active ones
        // end after it, so that none restarts at once.
        endThoseOver(EnvironmentFx::Skipped);
        TryRunEnvironmentFx(hour);
        endThoseOver(EnvironmentFx::Active);
    }
}

// Picks one effect that is allowed at this hour, and starts it with its probability.
void CameraFxService::TryRunEnvironmentFx(float hour) {
    std::vector<EnvironmentFx*> candidates;
    for (EnvironmentFx& fx : _allFxs)
        if (fx.State == EnvironmentFx::Idle && CheckTimeRange(hour, fx.Config.PossibleTime)) candidates.push_back(&fx);
    if (candidates.empty()) return;
    EnvironmentFx& fx = *GetRandom(candidates);
    if (GameRandom().Fraction() < fx.Config.Probability) return Begin(fx, hour);
    fx.State = EnvironmentFx::Skipped;
    // A failed draw at 23 with a duration of 3 gives 23 to 2, which CheckTimeRange reads across
    // midnight.
    fx.Time = {hour, Repeat(hour + fx.Config.Duration, 24)};
}

void CameraFxService::Begin(EnvironmentFx& fx, float hour) {
    fx.State = EnvironmentFx::Active;
    fx.Time = {hour, std::min(hour + fx.Config.Duration, fx.Config.PossibleTime.y)};
    SetPlaying(fx, true);
}

void CameraFxService::Begin(CameraFxType type) {
    for (EnvironmentFx& fx : _allFxs)
        if (fx.Config.Type == type) Begin(fx, Services::Get<IDayNightCycleProvider>().GetCurrentTimeOfDay());
}

// Turns the rain to face the camera. Effects end when the player's object is switched off, as during an introduction, so endless ones begin
// anew.
void CameraFxService::OnUpdate() {
    for (const EnvironmentFx& fx : _allFxs) {
        if (fx.State != EnvironmentFx::Active) continue;
        // Only loops count: an effect that plays once and has ended is not started again.
        bool isCutOff = fx.ParticleSystem->Loops && fx.ParticleSystem->GetState() != ParticleEffect::State::Playing;
        if (isCutOff && !_isStoppedFxs) fx.ParticleSystem->Play();
        if (fx.Config.Type != CameraFxType::Rain) continue;
        Object& rain = fx.ParticleSystem->GetObject();
        rain.SetRotation(LookRotation(Flat(rain.Position() - Services::Get<MainCameraService>().CameraTransform().Position())));
    }
}

} // namespace Vantor
