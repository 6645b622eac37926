/*
 * Writes resource amounts into labels and animates the change. The presenter links wallet and HUD:
 * it shows the present dollars once, then forwards each AmountSet event to the panel as a new
 * number and a bounce.
 */
#include "hud/feedback/ResourceCounters.h"

#include "core/persistence/ResourceService.h"
#include "hud/feedback/UIPlayerProgressionPanel.h"
#include "platform/base/Text.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Rectangle.h"
#include "ui/root/UISystem.h"

#include <algorithm>

namespace Vantor {

void ShowAmount(Label& label, int amount) {
    label.SetText(ToText(amount));
    // A text that prefers 100 units in a label 80 wide is scaled to 0.8; one of 60 would give 1.33
    // and is capped at 1. The text must be set first, as the preferred size depends on it.
    label.GetObject().SetLocalScale(Vector3(std::min(1.0f, Rectangle::Of(label).Size().x / label.PreferredSize().x)));
}

void UIResourceItem::SetModel(const ResourceItemModel& model) {
    _icon->SetSprite(model.Icon);
    _countText->SetText(ToText(model.Count));
}

void UIResourceItem::BounceTextAnimation() {
    Object& text = _countText->GetObject();
    KillTweens(text);
    // A killed punch leaves the text at some in-between scale, and the next one would start from
    // there.
    text.SetLocalScale(_startTextScale);
    PunchScale(text, Vector3(0.2f), 0.2f, 1, 0).On(TimeKind::Real);
}

void UIPlayerProgressionPanelCounter::SetAmount(int amount) { ShowAmount(*_amountText, amount); }

// In real time, because windows that stop the game spend dollars.
void UIPlayerProgressionPanelCounter::Bounce() {
    Object& icon = _iconImage->GetObject();
    KillTweens(icon);
    icon.SetLocalScale(Vector3(1.3f));
    ScaleTo(icon, 1, 0.3f).With(Ease::OutBack).On(TimeKind::Real);
}

void ProgressionPanelPresenter::OnStart() {
    Ref panel = UISystem::Get<UIPlayerProgressionPanel>();
    auto& wallet = Services::Get<ResourceService>();
    panel->SetAmount(ResourceType::Dollar, wallet.Get(ResourceType::Dollar));
    wallet.AmountSet.Subscribe(*this, [panel](ResourceType type, int amount) {
        panel->SetAmount(type, amount);
        panel->Bounce(type);
    });
}

} // namespace Vantor
