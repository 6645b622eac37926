#pragma once

#include "platform/tweens/Tween.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

namespace Vantor {

// A small marker that draws attention while it is enabled. Not used in this city.
class UINotificator : public Component {
public:
    virtual void Enable(bool immediately) = 0;
    virtual void Disable(bool immediately) = 0;
};

// A notificator that fades in and out. Not used in this city.
class UIFadeNotificator final : public UINotificator {
public:
    void Enable(bool immediately) override;
    void Disable(bool immediately) override;

    static void Describe(Describer<UIFadeNotificator>& type) { type.Fields<&UIFadeNotificator::_group>(); }

private:
    Ref<AlphaGroup> _group;
    Tween _tween;
};

// A full-screen panel that fades in and out in real time.
class UIFadePanel final : public UIElement {
public:
    void Activate(); // at once; not used in this city
    Routine SetActiveRoutine(bool isActive, float duration);

    void OnCreated() override;

    static void Describe(Describer<UIFadePanel>& type) { type.Fields<&UIFadePanel::_canvasGroup>(); }

private:
    Ref<AlphaGroup> _canvasGroup;
};

// Blurs the game behind a window. Not used in this city.
class UIBlur final : public UIElement {
public:
    void Show();
    void Hide();

    void OnPrepared() override;

    void OnCreated() override { _image->SetActive(false); }

    static void Describe(Describer<UIBlur>& type) { type.Fields<&UIBlur::_image, &UIBlur::_endBlurValue>(); }

private:
    Tween BlurTo(float value);

    Ref<Image> _image; // its material has a value "blur"
    float _endBlurValue = 15; // canvas units
};

// Makes a label fade out and in, endlessly. Not used in this city.
class UITextBlink final : public Component {
public:
    void Blink();
    void Reset();

    void OnPrepared() override { _startColor = _text->GetColor(); }

    void OnCreated() override;

    static void Describe(Describer<UITextBlink>& type) { type.Fields<&UITextBlink::_text, &UITextBlink::_playOnAwake>(); }

private:
    Ref<Label> _text;
    bool _playOnAwake = false;
    Color _startColor;
};

} // namespace Vantor
