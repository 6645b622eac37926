/*
 * Declares the weapon panel with two of its parts, the stat row and the upgrade corner. Clicks
 * travel outwards as events: the corner raises Clicked, the view plays its effects and raises
 * UpgradeClicked, and the result comes back through SetModel or ShowUpgrade. The view holds no
 * weapon state of its own, so whoever drives it must send a new model after each change. Fields
 * named in Describe are expected to be set before Init runs; the list of stat rows is filled by
 * Init.
 */
#pragma once

#include "core/persistence/ResourceType.h"
#include "inventory/info/UIInfoPanel.h"
#include "inventory/info/UIWeaponAddonSelectView.h"
#include "platform/ui/Layout.h"
#include "platform/view/ParticleEffect.h"
#include "ui/widgets/UICharacterRotator.h"
#include "ui/widgets/UIPopUpNotificator.h"
#include "ui/widgets/UIRectTransformFocusView.h"

#include <string>
#include <vector>

namespace Vantor {

// One stat row of the weapon info panel.
class StatTextField final : public Component {
public:
    StatType Type() const { return _statType; }

    void Apply(NumberWrapper value);
    void SetModifiedState(bool isModified, Color modifiedColor, Color defaultColor);

    static void Describe(Describer<StatTextField>& type) {
        using Row = StatTextField;
        type.Fields<&Row::_statType, &Row::_text, &Row::_asFloat, &Row::_asPercentage, &Row::_preText, &Row::_postText>();
        // Only the icon may be absent, which is why SetModifiedState tests it, while the other
        // references are used without a test.
        type.Optional<&Row::_upgradeIcon>();
    }

private:
    StatType _statType = StatType::Damage;
    Ref<Label> _text;
    // Both are ignored for integer stats, and _asPercentage wins if both are set.
    bool _asFloat = false, _asPercentage = false;
    // Joined to the number without a space: "+", 25 and "%" give "+25%".
    std::string _preText, _postText;
    Ref<Image> _upgradeIcon;
};

// The corner of the weapon info panel with the progress dots, the price and the upgrade or rank-up button.
class UIWeaponUpgradeWidget final : public Component {
public:
    // Raised by the upgrade and the rank-up button alike, without saying which; the subscriber has
    // to know which step is due.
    Event<> Clicked;

    void Init();
    void SetModel(const WeaponUpgradeModel& upgrade);
    // SetModel touches neither the spinner nor the button's text, so a loading state lasts until
    // this is called with false.
    void SetLoading(bool isLoading);

    Rectangle& UpgradeButton() const { return Rectangle::Of(*_upgradeButton); }

    static void Describe(Describer<UIWeaponUpgradeWidget>& type) {
        using Widget = UIWeaponUpgradeWidget;
        type.Fields<&Widget::_upgradeDots, &Widget::_resourcesContainer, &Widget::_moneyPrice, &Widget::_blueprintIcon,
            &Widget::_blueprintPriceText, &Widget::_moneyPriceText, &Widget::_defaultPriceColor, &Widget::_lockedPriceColor,
            &Widget::_upgradeButton, &Widget::_upgradeText, &Widget::_loadingSpinner, &Widget::_maxUpgradeButton, &Widget::_availableSprite,
            &Widget::_unavailableSprite, &Widget::_upgradeAvailableFx, &Widget::_rankUpButton, &Widget::_rankUpResourceContainer,
            &Widget::_rankUpPriceText>();
    }

private:
    void SetDots(const WeaponUpgradeModel& upgrade);
    void SetAvailable(UIButton& button, bool isAvailable) const;

    // In order of the upgrades within a tier; the index is compared with UpgradesAtTier.
    std::vector<Ref<AlphaGroup>> _upgradeDots;
    Ref<Object> _resourcesContainer, _moneyPrice, _rankUpResourceContainer;
    Ref<Image> _blueprintIcon;
    Ref<Label> _blueprintPriceText, _moneyPriceText, _rankUpPriceText;
    // Chosen for blueprints and money separately, so the colour shows which of the two is short.
    Color _defaultPriceColor, _lockedPriceColor;
    Ref<UIButton> _upgradeButton, _rankUpButton;
    Ref<Object> _upgradeText, _loadingSpinner, _maxUpgradeButton, _upgradeAvailableFx;
    std::shared_ptr<const Sprite> _availableSprite, _unavailableSprite;
};

// The panel about one weapon: its turning model, stats, modification, addon sockets and next upgrade. WeaponInfoPresenter drives it.
class UIWeaponInfoView final : public UIInfoPanel {
public:
    // On closing, scale and fade both take 0.3 seconds. The end of the scaling switches the panel
    // off, so a CloseSeconds below FadeOutSeconds would cut the fade short.
    UIWeaponInfoView()
        : UIInfoPanel({.OpenScale = 0.3f, .OpenSeconds = 0.5f, .CloseScale = 0.7f, .CloseSeconds = 0.3f, .FadeOutSeconds = 0.3f}) {}

    // ExpandToggleClicked is only a request: the view doesn't remember whether the stats are
    // expanded, so the subscriber keeps that state and calls ToggleStatsPanel with the new one.
    Event<> ExpandToggleClicked, NavigationLeftClicked, NavigationRightClicked, UpgradeClicked;
    // Carries the socket's index, which also selects its entry in AddonWidgetModels.
    Event<int> AddonWidgetClicked;

    void Init();
    void SetModel(const WeaponInfoModel& model);
    void ShowUpgrade(const WeaponInfoModel& model); // also spins the weapon
    std::vector<StatType> GetStatTypes() const;

    UIWeaponAddonSelectView& AddonSelectView() const { return *_addonSelectView; }

    // The argument is the state to reach. The animation starts from the opposite size, so asking
    // for the current state plays it again.
    void ToggleStatsPanel(bool expanded);
    void ToggleStatsPanelInstantly(bool expanded);
    void EnableInteractivity(bool isEnabled) override;

    Rectangle& UpgradeButton() const { return _upgrade->UpgradeButton(); }

    // There is a single hint, so another call moves it to the new target.
    void ShowTapTutorial(Rectangle& target);
    void HideTapTutorial();

    void ShowLoading() { _upgrade->SetLoading(true); } // not used in this city

    void HideLoading() { _upgrade->SetLoading(false); } // not used in this city

    void HandleNotEnoughError(ResourceType type); // not used in this city

    static void Describe(Describer<UIWeaponInfoView>& type) {
        using View = UIWeaponInfoView;
        type.Base<UIInfoPanel>();
        type.Fields<&View::_itemBackground, &View::_itemGlow, &View::_header, &View::_headerGlow, &View::_outlines, &View::_weaponName,
            &View::_levelText, &View::_combatPowerText, &View::_tierIcons, &View::_preview, &View::_rotator>();
        type.Fields<&View::_statsPanel, &View::_statsArrow, &View::_collapsedHeight, &View::_defaultStatColor, &View::_modifiedColor,
            &View::_rootModifierIcon, &View::_modificationPanel, &View::_modifierIcon, &View::_modifierDescription>();
        type.Fields<&View::_expandButton, &View::_leftButton, &View::_rightButton, &View::_upgrade, &View::_upgradeWeaponFx,
            &View::_upgradeCompleteFx, &View::_addonWidgets, &View::_addonSelectView, &View::_focusView, &View::_tapHint,
            &View::_notificator>();
    }

private:
    void OnClosing() override;
    void OnUpgradeClick();
    void SetupModifications(const WeaponInfoModel& model);
    void UpdateWeaponView(const WeaponView& prefab);
    Vector2 StatsPanelSize(bool expanded) const;

    Ref<Image> _itemBackground, _itemGlow, _header, _headerGlow;
    std::vector<Ref<Image>> _outlines;
    Ref<Label> _weaponName, _levelText, _combatPowerText;
    Ref<Object> _tierIcons; // a child for each tier
    Ref<CameraImage> _preview;
    Ref<UICharacterRotator> _rotator;

    Ref<Rectangle> _statsPanel; // a column of StatTextFields
    Ref<Object> _statsArrow;
    // Only the folded height is a fixed setting; the open one is worked out from the rows, so a
    // new row needs no change here.
    float _collapsedHeight = 0; // canvas units
    Color _defaultStatColor, _modifiedColor;
    Ref<Image> _rootModifierIcon, _modifierIcon;
    Ref<Object> _modificationPanel;
    Ref<Label> _modifierDescription;

    // Switched together with the close button by EnableInteractivity.
    Ref<UIButton> _expandButton, _leftButton, _rightButton;
    Ref<UIWeaponUpgradeWidget> _upgrade;
    Ref<ParticleEffect> _upgradeWeaponFx, _upgradeCompleteFx;
    // The order matters, because SetModel pairs these with the model's sockets by index.
    std::vector<Ref<UIAddonWidget>> _addonWidgets;
    Ref<UIWeaponAddonSelectView> _addonSelectView;
    Ref<UIRectTransformFocusView> _focusView;
    Ref<Object> _tapHint;
    Ref<UIPopUpNotificator> _notificator;

    // Every row found below _statsPanel, inactive ones included; each adds to the expanded height.
    std::vector<Ref<StatTextField>> _statTextFields;
};

} // namespace Vantor
