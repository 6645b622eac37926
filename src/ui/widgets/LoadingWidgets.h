#pragma once

#include "platform/base/Event.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// A spinning ring that empties and refills while it is enabled.
class UILoadingFillSpinnerView final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Describer<UILoadingFillSpinnerView>& type) { type.Fields<&UILoadingFillSpinnerView::_image>(); }

private:
    void FlipDirection();

    Ref<Image> _image;
};

// A spinner that turns while SetSpinning is on. Not used in this city.
class UILoadingRotateSpinnerView final : public Component {
public:
    void SetSpinning(bool shouldSpin);

    void OnPrepared() override;

    static void Describe(Describer<UILoadingRotateSpinnerView>& type) { type.Fields<&UILoadingRotateSpinnerView::_rotateRoot>(); }

private:
    Ref<Rectangle> _rotateRoot;
    Quaternion _rotationBackup;
};

// A button with a loading spinner. Not used in this city.
class UILoadingButton final : public Component {
public:
    Event<UILoadingButton&> Click;

    void SetLoading(bool isLoading) { _loadingSpinnerView->SetSpinning(isLoading); }

    void OnPrepared() override;

    static void Describe(Describer<UILoadingButton>& type) {
        type.Fields<&UILoadingButton::_button, &UILoadingButton::_loadingSpinnerView>();
    }

private:
    Ref<UIButton> _button;
    Ref<UILoadingRotateSpinnerView> _loadingSpinnerView;
};

// Covers the screen and blocks all touches during loading. Not used in this city.
class UILoadingBlocker final : public UIElement {
public:
    void ShowLoading() { SetActive(true); }

    void HideLoading() { SetActive(false); }

    void OnCreated() override { HideLoading(); }
};

// Keeps a rectangle clear of the upper edge of the screen, where phones have their cameras. Not used in this city.
class UIManualSafeArea final : public Component {
public:
    void OnStarted() override;

    static void Describe(Describer<UIManualSafeArea>&) {}
};

// Moves a widget at the left or right edge inwards on long screens: held sideways, such phones have their camera there.
class UINotchMargin final : public Component {
public:
    void OnFrame() override;

    static void Describe(Describer<UINotchMargin>&) {}

private:
    float _margin = 0; // canvas units that it has been moved by
};

} // namespace Vantor
