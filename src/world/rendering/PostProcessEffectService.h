#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/view/Environment.h"

namespace Vantor {

enum class PostProcessEffectKind { Bloom };

struct BloomSettings {
    float Threshold = 0, Intensity = 0, Scatter = 0;
    bool operator==(const BloomSettings&) const = default;
};

// What is done to the finished picture of the world. The app's end takes back what was changed.
class PostProcessEffectService final : public Owner, public IService, public IAwake, public IDestroy {
public:
    BloomSettings GetBloomSettings() const; // ArgumentOutOfRange: this game draws without
    void SetBloomSettings(BloomSettings settings);

    bool IsEffectEnabled(PostProcessEffectKind kind) const; // also where there is no such effect
    void SetEffectActive(PostProcessEffectKind kind, bool isActive);

    void OnAwake() override { _glowBefore = Environment::Glow; }

    void Destroy() override { Environment::Glow = _glowBefore; }

private:
    std::optional<Bloom> _glowBefore;
};

} // namespace Vantor
