#pragma once

#include "ui/widgets/UIButton.h"
#include "world/sound/SoundService.h"

namespace Vantor {

// The click of the button that it stands on.
class UISoundOnClick final : public Component {
public:
    enum class SoundType { Normal = 0, Upgrade = 1, DailyComplete = 2 };

    void OnStarted() override;

    static void Describe(Describer<UISoundOnClick>& type) { type.Fields<&UISoundOnClick::_type>(); }

private:
    SoundType _type = SoundType::Normal;
};

// What a car sounds like that runs into this.
class ImpactSoundStorer final : public Component {
public:
    ImpactSoundType Type = ImpactSoundType::Car;
    bool CarOnly = false;

    static void Describe(Describer<ImpactSoundStorer>& type) { type.Fields<&ImpactSoundStorer::Type, &ImpactSoundStorer::CarOnly>(); }
};

} // namespace Vantor
