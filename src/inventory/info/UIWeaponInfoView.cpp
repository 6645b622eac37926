/*
 * Draws the weapon panel from a WeaponInfoModel and passes clicks on as events, without changing
 * the weapon or the wallet itself. Init must come before the first SetModel, because it collects
 * the stat rows and connects the buttons and the camera. SetModel then spreads the model over the
 * rows, the modification panel, the upgrade widget and the addon sockets. The gun is a clone
 * placed under the weapon camera's anchor, and the panel shows that camera's picture. Resizing the
 * stats panel blocks the buttons until the animation ends.
 */
#include "inventory/info/UIWeaponInfoView.h"

#include "combat/weapons/WeaponAssets.h"
#include "combat/weapons/WeaponView.h"
#include "core/persistence/ResourceService.h"
#include "core/utility/LayerMasks.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/tweens/Movement.h"
#include "platform/view/Renderers.h"
#include "ui/root/UISystem.h"

namespace Vantor {

// Stat rows

void StatTextField::Apply(NumberWrapper value) {
    // The stat type is tested first because it decides which member of the value is read; the two
    // flags count only for float stats. 0.25 reads 25 as a percentage, while 7.86 reads 7.9 with
    // _asFloat and 7 without, since the cast cuts the fraction off.
    auto number = [&] {
        if (StatModification::IsIntTypeStatic(_statType)) return ToText(value.Int);
        if (_asPercentage) return ToText(int(value.Float * 100));
        return _asFloat ? Format("{0:F1}", value.Float) : ToText(int(value.Float));
    };
    _text->SetText(Format("{0}{1}{2}", _preText, number(), _postText));
}

void StatTextField::SetModifiedState(bool isModified, Color modifiedColor, Color defaultColor) {
    _text->SetColor(isModified ? modifiedColor : defaultColor);
    if (_upgradeIcon) _upgradeIcon->SetActive(isModified);
}

// Price and buttons

void UIWeaponUpgradeWidget::Init() {
    for (const Ref<UIButton>& button : {_upgradeButton, _rankUpButton}) button->Clicked.Subscribe(*this, [this] { Clicked.Raise(); });
}

void UIWeaponUpgradeWidget::SetModel(const WeaponUpgradeModel& upgrade) {
    SetDots(upgrade);
    _resourcesContainer->SetActive(upgrade.UpgradeExist);
    _upgradeButton->SetActive(upgrade.UpgradeExist);
    // Takes the place of both buttons once neither an upgrade nor a rank-up is left.
    _maxUpgradeButton->SetActive(!upgrade.UpgradeExist && !upgrade.RankUp);
    _rankUpResourceContainer->SetActive(upgrade.RankUp);
    _rankUpButton->SetActive(upgrade.RankUp);

    SetAvailable(*_rankUpButton, upgrade.RankUpEnough());
    _rankUpPriceText->SetText(Format("{0}/{1}", upgrade.CurrentRankUpResource, upgrade.RankUpResource));

    SetAvailable(*_upgradeButton, upgrade.IsUpgradeAvailable());
    // Has to follow the SetActive calls above, because the button scales only if it is visible as
    // well as affordable.
    _upgradeButton->SetAutoScale(upgrade.IsUpgradeAvailable() && _upgradeButton->IsActiveInTree());
    _upgradeAvailableFx->SetActive(upgrade.IsUpgradeAvailable());
    _blueprintIcon->SetSprite(upgrade.BlueprintSprite);
    _blueprintPriceText->SetText(Format("{0}/{1}", upgrade.CurrentBlueprints, upgrade.Blueprints));
    _blueprintPriceText->SetColor(upgrade.BlueprintEnough() ? _defaultPriceColor : _lockedPriceColor);
    // A price of zero is hidden rather than shown as 0.
    _moneyPrice->SetActive(upgrade.Money != 0);
    _moneyPriceText->SetText(ToText(upgrade.Money));
    _moneyPriceText->SetColor(upgrade.MoneyEnough() ? _defaultPriceColor : _lockedPriceColor);
}

void UIWeaponUpgradeWidget::SetAvailable(UIButton& button, bool isAvailable) const {
    button.SetInteractable(isAvailable);
    button.GetObject().Get<Image>().SetSprite(isAvailable ? _availableSprite : _unavailableSprite);
}

// The dot of the next upgrade pulses while the player can pay for it. A finished gun has them all.
void UIWeaponUpgradeWidget::SetDots(const WeaponUpgradeModel& upgrade) {
    // With 5 dots and 2 upgrades done, dots 0 and 1 are lit, dot 2 pulses if the upgrade is
    // affordable, and the rest are hidden. For a finished gun lit equals count, so no index can
    // match it and nothing pulses.
    int count = int(_upgradeDots.size()), lit = upgrade.UpgradeExist || upgrade.RankUp ? upgrade.UpgradesAtTier : count;
    for (int i = 0; i < count; ++i) {
        AlphaGroup& dot = *_upgradeDots[i];
        bool isNext = i == lit && upgrade.IsUpgradeAvailable();
        // The pulse loops without end. Left running from the last display, it would go on
        // overwriting the alpha set below.
        KillTweens(dot);
        dot.SetActive(i < lit || isNext);
        dot.SetAlpha(isNext ? 0.1f : 1);
        if (isNext) FadeTo(dot, 0.35f, 0.6f).Looped(-1, Loop::BackAndForth).On(TimeKind::Real).BoundTo(*this, true);
    }
}

void UIWeaponUpgradeWidget::SetLoading(bool isLoading) {
    _upgradeButton->SetInteractable(!isLoading);
    _loadingSpinner->SetActive(isLoading);
    _upgradeText->SetActive(!isLoading);
}

// The panel

void UIWeaponInfoView::Init() {
    SetActive(false);
    UIWeaponCamera& camera = UISystem::GetWeaponCamera();
    _preview->SetImage(camera.Picture());
    _rotator->SetTransform(camera.RotateContainer());
    // The panel was switched off just above, so a search that skipped inactive objects could miss
    // the rows.
    _statsPanel->GetObject().FindAllDown(_statTextFields, Inactive::Include);
    _addonSelectView->Init();
    _upgrade->Init();
    _focusView->Init();

    _expandButton->Clicked.Subscribe(*this, [this] { ExpandToggleClicked.Raise(); });
    _leftButton->Clicked.Subscribe(*this, [this] { NavigationLeftClicked.Raise(); });
    _rightButton->Clicked.Subscribe(*this, [this] { NavigationRightClicked.Raise(); });
    _upgrade->Clicked.Subscribe(*this, &UIWeaponInfoView::OnUpgradeClick);
    // Each lambda holds its own copy of i, so a click reports the socket's position in
    // _addonWidgets.
    for (int i = 0; i < std::ssize(_addonWidgets); ++i)
        _addonWidgets[i]->Button().Clicked.Subscribe(*this, [this, i] { AddonWidgetClicked.Raise(i); });
}

void UIWeaponInfoView::OnUpgradeClick() {
    // The effects start on the click itself, before the subscriber hears of it. Stopping the
    // second one first makes it start over when clicks follow quickly.
    _upgradeWeaponFx->Play();
    _upgradeCompleteFx->Stop();
    _upgradeCompleteFx->Play();
    UpgradeClicked.Raise();
}

// Both ways of closing in the base call this, so neither the addon overlay nor the hint is carried
// over to the next opening.
void UIWeaponInfoView::OnClosing() {
    _addonSelectView->Hide();
    HideTapTutorial();
}

// Gives one entry for each row, in the order in which Init found them; the list is empty before
// Init.
std::vector<StatType> UIWeaponInfoView::GetStatTypes() const {
    std::vector<StatType> types;
    for (const auto& row : _statTextFields) types.push_back(row->Type());
    return types;
}

void UIWeaponInfoView::SetModel(const WeaponInfoModel& model) {
    _itemBackground->SetRgb(model.RarityColor);
    _itemGlow->SetRgb(model.RarityGlowColor);
    _header->SetColor(model.RarityHeaderColor);
    _headerGlow->SetColor(model.RarityHeaderGlowColor);
    for (const auto& outline : _outlines) outline->SetColor(model.OutlineColor);
    _weaponName->SetText(model.WeaponName);
    // Levels count from 0 in the model, so level 4 with a maximum of 9 is shown as 5/10.
    _levelText->SetText(Format("LVL  <color=#ffffff>{0}/{1}</color>", model.Level + 1, model.MaxLevel + 1));
    _combatPowerText->SetText(ToText(model.Respect));
    for (const auto& row : _statTextFields) {
        row->Apply(model.Get(row->Type()));
        row->SetModifiedState(model.IsModified(row->Type()), _modifiedColor, _defaultStatColor);
    }
    _leftButton->SetActive(model.ArrowsAvailable);
    _rightButton->SetActive(model.ArrowsAvailable);
    SetupModifications(model);
    UpdateWeaponView(*model.WeaponViewPrefab);
    _upgrade->SetModel(model.UpgradeModel);
    _tierIcons->SetActive(model.Tier > 0);
    // Tier 2 shows the first two children and hides the others.
    for (int i = 0; Object * icon : _tierIcons->Children()) icon->SetActive(i++ < model.Tier);
    // The model needs at least as many entries as there are sockets, or at throws; extra entries
    // are not drawn.
    for (size_t i = 0; i < _addonWidgets.size(); ++i) _addonWidgets[i]->SetModel(model.AddonWidgetModels.at(i));
}

void UIWeaponInfoView::ShowUpgrade(const WeaponInfoModel& model) {
    constexpr float Spin = -35; // degrees a frame; nearly one turn in all
    // The rotator turns the camera's container and not the weapon, so the push is not tied to the
    // clone that SetModel replaces.
    _rotator->PushInertial(Spin);
    SetModel(model);
}

// A weapon has one special modification at most.
void UIWeaponInfoView::SetupModifications(const WeaponInfoModel& model) {
    bool hasModification = !model.WeaponModifications.empty();
    _rootModifierIcon->SetActive(hasModification);
    _modificationPanel->SetActive(hasModification);
    // Without this return, front would be called on an empty vector, which is undefined.
    if (!hasModification) return;
    const WeaponModificationsModel& modification = model.WeaponModifications.front();
    _rootModifierIcon->SetSprite(modification.Sprite);
    _modifierIcon->SetSprite(modification.Sprite);
    _modifierDescription->SetText(modification.Description);
}

void UIWeaponInfoView::UpdateWeaponView(const WeaponView& prefab) {
    UIWeaponCamera& camera = UISystem::GetWeaponCamera();
    // Each SetModel makes a new clone, even for the same weapon. Its layer and materials are set
    // for the whole object tree before the camera receives it.
    WeaponView& weapon = Clone(prefab, &camera.Anchor());
    weapon.Init(CharacterGender::Male);
    LayerMasks::SetLayerRecursive(weapon.GetObject(), Layer::UI);
    Content::Only<WeaponAssets>().UIMaterialReplacementSetup.ApplyBelow(weapon.GetObject());
    camera.SetWeaponView(&weapon.GetObject(), weapon.WorkbenchConfig());
}

// The stats panel

Vector2 UIWeaponInfoView::StatsPanelSize(bool expanded) const {
    Vector2 size = _statsPanel->Size();
    if (!expanded) return {size.x, _collapsedHeight};
    const LayoutRule& rule = _statsPanel->GetObject().Get<LayoutGroup>().Rule();
    // Starting one spacing short makes up for the loop, which adds a spacing after every row
    // although gaps lie only between rows. Paddings of 10 and 10, a spacing of 5 and three rows of
    // 40 give 15 + 3 * 45 = 150.
    size.y = rule.Padding[2] + rule.Padding[3] - rule.Spacing.y;
    for (const auto& row : _statTextFields) size.y += Rectangle::Of(*row).Size().y + rule.Spacing.y;
    return size;
}

void UIWeaponInfoView::ToggleStatsPanelInstantly(bool expanded) {
    // A resize still running would overwrite the size set here.
    KillTweens(*_statsPanel);
    _statsPanel->SetSize(StatsPanelSize(expanded));
    _statsArrow->SetLocalScale({expanded ? 1.0f : -1.0f, 1, 1});
}

void UIWeaponInfoView::ToggleStatsPanel(bool expanded) {
    EnableInteractivity(false);
    // Jumping to the end state stops an earlier resize and turns the arrow. The next line then
    // puts the size back to the opposite state, so that the animation has a distance to cover.
    ToggleStatsPanelInstantly(expanded);
    _statsPanel->SetSize(StatsPanelSize(!expanded));
    ResizeTo(*_statsPanel, StatsPanelSize(expanded), 0.3f)
        .With(expanded ? Ease::OutQuad : Ease::InQuad)
        .On(TimeKind::Real)
        .OnComplete(*this, [this] { EnableInteractivity(true); });
}

void UIWeaponInfoView::EnableInteractivity(bool isEnabled) {
    // The base switches the close button. Its Open calls this override too, so the arrows and the
    // expand button stay blocked while the panel springs open.
    UIInfoPanel::EnableInteractivity(isEnabled);
    for (const Ref<UIButton>& button : {_expandButton, _leftButton, _rightButton}) button->SetInteractable(isEnabled);
}

// Hints

void UIWeaponInfoView::ShowTapTutorial(Rectangle& target) {
    _focusView->Focus(target);
    // As a child of the target the hint moves along with it, and keeping its world transform stops
    // the target's scale from resizing it. Hiding leaves it under the last target.
    _tapHint->SetParent(&target.GetObject(), Keep::World);
    _tapHint->SetActive(true);
    _tapHint->SetPosition(target.GetObject().Position());
}

void UIWeaponInfoView::HideTapTutorial() {
    _focusView->StopAll();
    _tapHint->SetActive(false);
}

void UIWeaponInfoView::HandleNotEnoughError(ResourceType type) {
    _notificator->ShowMessage(UpgradeButton().GetObject().Position(), NotEnoughText(type));
}

} // namespace Vantor
