#pragma once

#include "platform/ui/Canvas.h"
#include "ui/root/UIElement.h"

namespace Vantor {

// A part of the HUD that HudVisibilitySwitcher fades in and out.
struct IFadingHudElement {
    virtual ~IFadingHudElement() = default;
    virtual float Alpha() const = 0;
    virtual void SetAlpha(float alpha) = 0;
    virtual void SetInteractable(bool isInteractable) = 0;
};

// The usual IFadingHudElement: one alpha group holds the whole view. While it is hidden, touches pass through to the stick.
class FadingHudElement : public UIElement, public IFadingHudElement {
public:
    float Alpha() const override { return _canvasGroup->Alpha(); }

    void SetAlpha(float alpha) override { _canvasGroup->SetAlpha(alpha); }

    void SetInteractable(bool isInteractable) override {
        _canvasGroup->SetInteractable(isInteractable);
        _canvasGroup->SetBlocksPointer(isInteractable);
    }

    static void Describe(Describer<FadingHudElement>& type) { type.Fields<&FadingHudElement::_canvasGroup>(); }

private:
    Ref<AlphaGroup> _canvasGroup;
};

} // namespace Vantor
