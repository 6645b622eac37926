#pragma once

#include "core/persistence/Rarity.h"
#include "hud/switcher/IFadingHudElement.h"
#include "platform/view/ParticleEffect.h"
#include "ui/root/IBannerAreaHandler.h"
#include "ui/tweening/TweenSequenceController.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// The HUD's button that opens the bag. New items fly into it, and it then pulses until it is pressed.
class UIInventoryButton final : public FadingHudElement, public IBannerAreaHandler {
public:
    Event<> Click;

    Undo Block() { return _blocks.Take(); } // it stays in sight and takes no taps until the Undo

    void SetArrowActive(bool isActive) { _upgradeArrow->SetActive(isActive); }

    // The tapping hand
    void StartTutorial() { _tapTutorialRoot->SetActive(true); }

    void StopTutorial() { _tapTutorialRoot->SetActive(false); }

    bool ShowingTutorial() const { return _tapTutorialRoot->IsActiveSelf(); }

    void ActivateNotification();
    static Color GetColorFromRarity(Rarity rarity);
    Routine FlyItemRoutine(Rarity rarity, std::shared_ptr<const Sprite> icon);

    void OnPrepared() override;
    void OnCreated() override;

    static void Describe(Describer<UIInventoryButton>& type) {
        using B = UIInventoryButton;
        type.Base<FadingHudElement>();
        type.Fields<&B::_button, &B::_sequenceController, &B::_flyItemMoveRoot, &B::_flyItemIconImage, &B::_flyItemGlowImage,
            &B::_tapTutorialRoot, &B::_upgradeArrow, &B::_flyInEffect>();
    }

private:
    void OnButtonClicked();

    Ref<UIButton> _button;
    Holds _blocks{[this](bool isBlocked) { _button->SetInteractable(!isBlocked); }};
    Ref<TweenSequenceController> _sequenceController;
    Ref<Object> _flyItemMoveRoot, _tapTutorialRoot, _upgradeArrow;
    Ref<Image> _flyItemIconImage, _flyItemGlowImage;
    Ref<ParticleEffect> _flyInEffect;
};

} // namespace Vantor
