#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/ui/Graphic.h"

#include <memory>

namespace Vantor {

struct ResourceItemModel {
    std::shared_ptr<const Sprite> Icon;
    int Count = 0;
};

void ShowAmount(Label& label, int amount); // a long number shrinks to the label's width

// A tile with an icon and a number, for the inventory and salvage screens.
class UIResourceItem final : public Component {
public:
    void SetModel(const ResourceItemModel& model);
    void BounceTextAnimation();

    void OnPrepared() override { _startTextScale = _countText->GetObject().LocalScale(); }

    static void Describe(Describer<UIResourceItem>& type) { type.Fields<&UIResourceItem::_icon, &UIResourceItem::_countText>(); }

private:
    Ref<Image> _icon;
    Ref<Label> _countText;
    Vector3 _startTextScale{1};
};

// The dollars on the HUD's progression panel.
class UIPlayerProgressionPanelCounter final : public Component {
public:
    void SetIcon(std::shared_ptr<const Sprite> icon) { _iconImage->SetSprite(std::move(icon)); } // not used in this city

    void SetAmount(int amount);
    void Bounce();

    static void Describe(Describer<UIPlayerProgressionPanelCounter>& type) {
        type.Fields<&UIPlayerProgressionPanelCounter::_iconImage, &UIPlayerProgressionPanelCounter::_amountText>();
    }

private:
    Ref<Image> _iconImage;
    Ref<Label> _amountText;
};

// Keeps the progression panel's dollars equal to the wallet's.
class ProgressionPanelPresenter final : public Owner, public IService, public IStart {
public:
    void OnStart() override;
};

} // namespace Vantor
