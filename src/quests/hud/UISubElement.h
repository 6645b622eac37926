#pragma once

#include "platform/ui/Canvas.h"
#include "platform/view/ParticleEffect.h"
#include "quests/hud/QuestViewModel.h"
#include "ui/widgets/UIButton.h"

#include <vector>

namespace Vantor {

// One line of a quest's row: a resource with its counter, or a description. It gets a tick when it is completed.
class UISubElement final : public Component {
public:
    bool IsCompleted = false;

    void SetModel(const QuestResourceElementModel& model);
    void SetSelected(bool active);
    void SetCompleted(bool complete);

    UIButton* Button() const { return _button.Get(); } // null for the header's line

    static void Describe(Describer<UISubElement>& type) {
        using Self = UISubElement;
        type.Optional<&Self::_button, &Self::_selectedBacks>();
        type.Fields<&Self::_icon, &Self::_tick, &Self::_bar, &Self::_canvasBar, &Self::_counter, &Self::_description,
            &Self::_completeEffect, &Self::_pointBase>();
    }

private:
    Ref<UIButton> _button;
    Ref<Image> _icon, _tick, _bar;
    std::vector<Ref<Image>> _selectedBacks;
    Ref<AlphaGroup> _canvasBar;
    Ref<Label> _counter, _description;
    Ref<ParticleEffect> _completeEffect;
    Ref<Object> _pointBase; // shown while the line is not completed
};

} // namespace Vantor
