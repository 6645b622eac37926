#pragma once

#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

namespace Vantor {

// Pulses the screen's edges in red, as a warning.
class UIScreenspaceWarningPanel final : public UIElement {
public:
    void Play();
    void Stop();
    void PlayOnce(); // not used in this city

    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<UIScreenspaceWarningPanel>& type) { type.Fields<&UIScreenspaceWarningPanel::_image>(); }

private:
    void StartLoop();

    Ref<Image> _image;
    bool _isPlaying = false;
};

} // namespace Vantor
