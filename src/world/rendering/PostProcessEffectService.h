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

// Controls the post-processing of the world's image. Changes are reverted when the app ends.
class PostProcessEffectService final : public Owner, public IService, public IAwake, public IDestroy {
public:
    BloomSettings GetBloomSettings() const; // throws OutOfRange if bloom is not set up
    void SetBloomSettings(BloomSettings settings);

    bool IsEffectEnabled(PostProcessEffectKind kind) const; // true also if the effect is not set up
    void SetEffectActive(PostProcessEffectKind kind, bool isActive);

    void OnAwake() override { _glowBefore = Environment::Glow; }

    void Destroy() override { Environment::Glow = _glowBefore; }

private:
    std::optional<Bloom> _glowBefore;
};

} // namespace Vantor
