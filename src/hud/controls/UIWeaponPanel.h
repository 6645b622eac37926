#pragma once

#include "hud/controls/UIWeaponPanelElement.h"
#include "hud/switcher/IFadingHudElement.h"
#include "ui/root/IBannerAreaHandler.h"

#include <memory>
#include <vector>

namespace Vantor {

// The row of weapon slots at the bottom of the HUD. Squished, it shows the selected slot alone. `PlayerWeaponsManager` drives it.
class UIWeaponPanel final : public FadingHudElement, public IBannerAreaHandler {
public:
    using State = UIWeaponPanelElement::State;

    static constexpr float SquishedBackgroundScale = 0.9f;

    Event<> SquishClicked, UnsquishClicked;
    Event<int> Clicked, Held; // with the slot's index

    void Init(); // remembers the open layout

    int SlotCount() const { return int(_weaponButtons.size()); }

    UIWeaponPanelElement& Slot(int slotIndex) const { return *_weaponButtons.at(slotIndex); }

    void SetIcon(int slotIndex, std::shared_ptr<const Sprite> icon, Color glowColor) {
        Slot(slotIndex).SetIcon(std::move(icon), glowColor);
    }

    void SetAmmo(int slotIndex, int ammo, int max) { Slot(slotIndex).SetAmmo(ammo, max); }

    void UpdateReload(int slotIndex, float reloadTimer, float reloadTime) { Slot(slotIndex).SetReloadingTime(reloadTimer, reloadTime); }

    void SetState(int slotIndex, State state);
    void AnimateState(int slotIndex, State state);
    void TryAnimateSelect(int slotIndex);

    void TryAnimateDeselect(int slotIndex) { Slot(slotIndex).TryAnimateDeselect(); }

    void AnimateFinishReload(int slotIndex) { Slot(slotIndex).TryAnimateFinishReload(); }

    // A negative index means slot 0.
    void Squish(int selectedSlotIndex);
    void Unsquish(int selectedSlotIndex);
    void HideInstantly(int selectedSlotIndex);
    void SetSquishable(bool isSquishable); // shows the button that folds or opens it

    bool IsUnsquished() const { return _unsquished; }

    void EnableTutorial(int tutorialSlotIndex); // a tapping hand over that slot

    void DisableTutorial() { _tapTutorialRoot->SetActive(false); }

    void DisableTutorialIfNeeded(int slotIndex);

    bool InTutorial() const { return _tapTutorialRoot->IsActiveSelf(); } // not used in this city

    // For a newly equipped weapon
    void HideSlot(int slotIndex) { Slot(slotIndex).GetObject().SetLocalScale({}); }

    void AnimateWeaponFlyIn(int index);
    Routine FlyInRoutine(int slotIndex, Color color, std::shared_ptr<const Sprite> icon);

    // The panel's own pop animation, independent of HudVisibilitySwitcher's fade.
    void Show();
    void Hide(); // not used in this city

    void UpdateInput(); // the number keys tap the slots
    void SetInteractable(bool isInteractable) override;

    void OnPrepared() override;
    void OnFrame() override;

    static void Describe(Describer<UIWeaponPanel>& type) {
        using P = UIWeaponPanel;
        type.Base<FadingHudElement>();
        type.Fields<&P::_holdTime, &P::_weaponButtons, &P::_tapTutorialRoot, &P::_backgroundRT, &P::_panelRT, &P::_squishButtonPivot>();
        type.Fields<&P::_flyItemMoveRoot, &P::_flyItemIconImage, &P::_flyItemGlowImage, &P::_buttonSquish, &P::_buttonUnsquish>();
    }

private:
    struct Layout {
        Vector2 PanelPosition, BackgroundPosition, BackgroundSize;
    };

    void OnWeaponButtonClick(int slotIndex);
    Layout SquishedLayout(int slotIndex);
    void BeginLayoutChange(int onlySlot, float seconds);
    void SquishPanelInstantly(int slotIndex);
    void AnimateLayout(const Layout& layout);
    void RefreshButtons();
    void PlaceButtons();

    float _holdTime = 0; // s
    std::vector<Ref<UIWeaponPanelElement>> _weaponButtons;
    Ref<Rectangle> _backgroundRT, _panelRT;
    Ref<Object> _tapTutorialRoot, _squishButtonPivot, _flyItemMoveRoot;
    Ref<Image> _flyItemIconImage, _flyItemGlowImage;
    Ref<UIButton> _buttonSquish, _buttonUnsquish;

    std::vector<bool> _sentHoldEvent;
    Layout _original;
    int _tutorialSlotIndex = 0;
    bool _shown = true, _squishable = false, _unsquished = false, _isMoving = false, _isInteractable = false;
};

} // namespace Vantor
