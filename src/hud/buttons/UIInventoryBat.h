/*
 * The badge is passive: callers write the level, icon and remaining time into its widgets, and it
 * plays appearance changes as named tween sequences. Golden mode swaps the level label for the
 * timer. Blinking is a separate flag, which the setters flip and OnFrame reads.
 */
#pragma once

#include "core/utility/FormatText.h"
#include "hud/switcher/IFadingHudElement.h"
#include "platform/ui/Graphic.h"
#include "platform/view/ParticleEffect.h"
#include "ui/root/IBannerAreaHandler.h"
#include "ui/tweening/TweenSequenceController.h"

namespace Vantor {

// The badge of the bat: its level and icon, or the time left with the golden bat. The tool presenter drives it.
class UIInventoryBat final : public FadingHudElement, public IBannerAreaHandler {
public:
    void SetLevel(int level); // counted from 0, shown from 1

    void SetIcon(std::shared_ptr<const Sprite> icon) { _iconImage->SetSprite(std::move(icon)); }

    // Sequences are chosen by name, so these strings must match the names set up in the
    // controller.
    void SetVisible(bool isVisible) { _tweenSequenceController->PlayImmediately(isVisible ? "Show" : "Hide"); }

    void FirstShow() { _tweenSequenceController->Play("FirstShow"); }

    // Hands the tween to the caller, who can chain onto the end of the animation.
    Tween LevelUp() { return _tweenSequenceController->Play("LevelUp"); }

    Vector3 GetFlyInPosition() const { return _flyInTransform->Position(); }

    void EnableGoldenBat(bool isEnabled);
    void SetGoldenBatTimer(float timeLeftSeconds, float maxTimeSeconds);

    // Sets the flag alone; the next OnFrame does the first switching.
    void StartGoldenBatBlinking() { _blinking = true; }

    void StopGoldenBatBlinking();

    const Label& GoldenTimer() const { return *_goldenTimer; }

    void OnFrame() override;

    static void Describe(Describer<UIInventoryBat>& type) {
        type.Base<FadingHudElement>()
            .Fields<&UIInventoryBat::_blinkPeriod, &UIInventoryBat::_levelLabelFormat, &UIInventoryBat::_levelLabel,
                &UIInventoryBat::_iconImage, &UIInventoryBat::_flyInTransform, &UIInventoryBat::_tweenSequenceController,
                &UIInventoryBat::_goldenFx, &UIInventoryBat::_goldenTimer>();
    }

private:
    // Length of one blink step; a full cycle takes three, so 1.5 s here.
    float _blinkPeriod = 0.5f; // seconds
    // Filled with level + 1: level 0 reads "1".
    FormatText<1> _levelLabelFormat{"{0}"};
    Ref<Label> _levelLabel, _goldenTimer;
    Ref<Image> _iconImage;
    Ref<Object> _flyInTransform;
    Ref<TweenSequenceController> _tweenSequenceController;
    Ref<ParticleEffect> _goldenFx;
    bool _blinking = false;
};

} // namespace Vantor
