#pragma once

#include "ui/widgets/UIButton.h"
#include "world/sound/SoundService.h"

namespace Vantor {

// Plays a sound when the button on the same object is clicked.
class UISoundOnClick final : public Component {
public:
    enum class SoundType { Normal = 0, Upgrade = 1, DailyComplete = 2 };

    void OnStarted() override;

    static void Describe(Describer<UISoundOnClick>& type) { type.Fields<&UISoundOnClick::_type>(); }

private:
    SoundType _type = SoundType::Normal;
};

// Selects the sound of a car hitting this object.
class ImpactSoundStorer final : public Component {
public:
    ImpactSoundType Type = ImpactSoundType::Car;
    bool CarOnly = false;

    static void Describe(Describer<ImpactSoundStorer>& type) { type.Fields<&ImpactSoundStorer::Type, &ImpactSoundStorer::CarOnly>(); }
};

} // namespace Vantor
