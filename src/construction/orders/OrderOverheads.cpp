/*
 * Fills the cards above workbenches with costs, amounts, icons and timers, and passes their button
 * clicks on as events. An OrderCost comes first: it scales the price, compares it with the wallet
 * and carries the result to the cards, which choose colours, sprites and button states from it.
 * The order cards share cost rows and a timer through their base, whose Init runs before a derived
 * Init touches the timer. The generator and stash cards remember what they last showed and skip
 * text that would not change.
 */
#include "construction/orders/OrderOverheads.h"

#include "core/persistence/ResourceService.h"
#include "hud/feedback/ResourceAssets.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/ui/Layout.h"
#include "ui/widgets/Rows.h"

namespace Vantor {

OrderCost::OrderCost(std::span<const ResourceAmount> costOfOne, int count) {
    for (auto [type, amount] : costOfOne) {
        // Each row holds the price of the whole order, not of one item: 3 of a resource for 4
        // items gives a row of 12, available from a wallet of 12 upwards.
        Models.push_back({{type, amount * count}, Services::Get<ResourceService>().Get(type) >= amount * count});
        // One row that falls short makes the whole order unaffordable, while an empty price leaves
        // it affordable.
        IsAffordable &= Models.back().Available;
    }
}

void UIRequiredResourceItem::SetModel(const ResourceElementModel& model) {
    _iconImage->SetSprite(Content::Only<ResourceAssets>().TypeBindings.Get(model.Resource.Type).BlackOutlineSprite);
    _amountLabel->SetText(ToText(model.Resource.Amount));
    _amountLabel->SetColor(model.Available ? _enoughColor : _notEnoughColor);
}

void UIRequiredSkill::OnStarted() {
    _goToSkillButton->Clicked.Subscribe(*this, [this] { GoToSkillClicked.Raise(); });
}

void UIOrderOverhead::Init() {
    UIStateOverhead::Init();
    _constructionTimer->Init();
}

void UIOrderOverhead::SetCostRows(std::span<const ResourceElementModel> models) {
    FillRows(_resourceCostViews, models);
    RebuildLayout(BaseRectTransform());
}

// Producers

void UIProducerOverhead::Init() {
    UIOrderOverhead::Init();
    _produceButton->Clicked.Subscribe(*this, [this] { ProduceClicked.Raise(); });
}

void UIProducerOverhead::SetIcon(const std::shared_ptr<const Sprite>& icon) {
    _produceIconImage->SetSprite(icon);
    Timer().SetIcon(icon);
    Timer().DisableLevelText();
}

void UIProducerOverhead::SetProduceView(const OrderCost& cost, int amount) {
    _produceAmountTextMini->SetText(ToText(amount));
    _produceButton->SetInteractable(cost.IsAffordable);
    _produceButtonImage->SetSprite(cost.IsAffordable ? _produceSpriteUnlocked : _produceSpriteLocked);
    SetCostRows(cost.Models);
}

void UIConverterWorkbenchOverhead::Show() {
    if (!IsVisible()) UIProducerOverhead::Show();
}

void UIConverterWorkbenchOverhead::SetConverterView(const OrderCost& cost, ResourceType result, int amount) {
    bool isSingle = cost.Models.size() == 1;
    _singleResource->SetActive(isSingle);
    _resourcesParent->SetActive(!isSingle);
    _resultTitle->SetText(NameOf(result));
    if (isSingle) {
        _oneResourceTitle->SetText(NameOf(cost.Models[0].Resource.Type));
        _singleResource->SetModel(cost.Models[0]);
    }
    SetProduceView(cost, amount);
}

void UIProduceWorkbenchOverhead::Init() {
    UIProducerOverhead::Init();
    _moreResourcesButton->Clicked.Subscribe(*this, [this] { MoreResourcesClicked.Raise(); });
}

void UIGeneratorWorkbenchOverhead::SetAmount(int current, int max) {
    std::pair now(current, max);
    // The exchange stores the new pair and hands back the old one, so the label is formatted again
    // just when a number has changed.
    if (std::exchange(_shown, now) != now) _amount->SetText(Format(_format, current, max));
}

// The bat

void UIUpgradeWorkbenchOverhead::Init() {
    UIOrderOverhead::Init();
    Timer().ActivateBuildingIcon();
    Timer().DisableLevelText();
    _upgradeButton->Clicked.Subscribe(*this, [this] { UpgradeClicked.Raise(); });
}

void UIUpgradeWorkbenchOverhead::Show() {
    if (!IsAwaitRegularState || State() == RegularState) UIOrderOverhead::Show();
}

void UIUpgradeWorkbenchOverhead::SetIconAndTitle(int level, const std::shared_ptr<const Sprite>& icon) {
    _title->SetText(Format(_titleFormat, level + 1));
    _iconTitle->SetText(Format(_iconTitleFormat, level + 1));
    _toolImage->SetSprite(icon);
    Timer().SetIcon(icon);
    // Reuses the text set on _iconTitle above, so it has to come after that line.
    Timer().SetLevelText(_iconTitle->Text());
}

// A locked tool and a short wallet both lock the button, but the required level appears for the
// first alone. A locked tool also passes an empty span of costs, so its price is not listed.
void UIUpgradeWorkbenchOverhead::SetUpgradeView(const OrderCost& cost, bool isToolUnlocked, int requiredPlayerLevel) {
    bool isAvailable = cost.IsAffordable && isToolUnlocked;
    _requiredLevel->SetActive(!isToolUnlocked);
    _requiredLevelText->SetText(ToText(requiredPlayerLevel + 1));
    _upgradeButton->SetInteractable(isAvailable);
    _upgradeUnlockedButton->SetActive(isAvailable);
    _arrowObject->SetActive(isAvailable);
    _upgradeLockedButton->SetActive(!isAvailable);
    SetCostRows(std::span(cost.Models).first(isToolUnlocked ? cost.Models.size() : 0));
}

// The stash

void UIStashWorkbenchOverhead::SetChoices(std::span<const std::shared_ptr<const Sprite>> resourceIconSprites) {
    // Elements without an icon are hidden, and icons beyond the last element are ignored: 4
    // elements and 3 icons hide the fourth.
    for (int i = 0; i < std::ssize(_resourceElements); ++i) {
        const ResourceElement& element = _resourceElements[i];
        element.Parent->SetActive(i < std::ssize(resourceIconSprites));
        if (i >= std::ssize(resourceIconSprites)) continue;
        element.Icon->SetSprite(resourceIconSprites[i]);
        element.Button->Clicked.Subscribe(*this, [this, i] { Clicked.Raise(i); });
    }
}

void UIStashWorkbenchOverhead::SetFarMode(int amountStashed, int maximumStash, TimeData delivery) {
    SetMode(false, amountStashed, maximumStash, delivery);
}

void UIStashWorkbenchOverhead::SetNearMode(int chosenResourceIndex, int amountStashed, int maximumStash, TimeData delivery) {
    SetMode(true, amountStashed, maximumStash, delivery);
    // Runs on every call, outside the early return in SetMode, because the choice can change while
    // amount and time stay the same.
    for (int i = 0; i < std::ssize(_resourceElements); ++i)
        _resourceElements[i].Background->SetSprite(i == chosenResourceIndex ? _backSelected : _backUnselected);
}

void UIStashWorkbenchOverhead::SetMode(bool isNear, int amountStashed, int maximumStash, TimeData delivery) {
    const Gauge& gauge = isNear ? _near : _far;
    // Set before the comparison below, so the bar keeps moving while the text stays the same.
    gauge.TimerBar->SetFilled(delivery.Percentage);
    // The time is cut to a whole number, so a change in its fraction causes no new text. The look
    // is part of the key because each gauge has its own labels, and those of the one switched to
    // may be out of date.
    std::tuple now(isNear, amountStashed, static_cast<int64_t>(delivery.TimeLeft.count()));
    if (std::exchange(_shown, now) == now) return;
    _near.Parent->SetActive(isNear);
    _far.Parent->SetActive(!isNear);
    gauge.StashText->SetText(Format(_stashStringFormat, amountStashed, maximumStash));
    gauge.TimerText->SetText(GetUITextValue(delivery.TimeLeft));
}

} // namespace Vantor
