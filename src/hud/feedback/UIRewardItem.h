#pragma once

#include "core/Core.h"
#include "platform/time/Routine.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Graphic.h"

#include <memory>

namespace Vantor {

// An icon with an amount, for fly-ins and announcers. Without a label every operation on the amount does nothing.
class UIRewardItem final : public Component {
public:
    void Init();

    void SetIconSprite(std::shared_ptr<const Sprite> sprite) { _iconImage->SetSprite(std::move(sprite)); }

    void SetAmountIfPossible(int amount);
    Routine ChangeAmountIfPossibleRoutine(int newAmount); // with a punch; not used in this city
    Routine AnimateAmountText(int newAmount, float time); // changes only the label, not Amount
    void HideText(float time);
    void DisableAmountIfPossible(); // not used in this city

    Object& ActivationRoot() const { return *_activationRoot; } // what fly-ins show, move and scale

    Image& Icon() const { return *_iconImage; }

    int Amount() const { return _amount; }

    static void Describe(Describer<UIRewardItem>& type) {
        type.Fields<&UIRewardItem::_iconImage, &UIRewardItem::_activationRoot>().Optional<&UIRewardItem::_amountLabel>();
    }

private:
    Ref<Image> _iconImage;
    Ref<Label> _amountLabel;
    Ref<Object> _activationRoot;

    int _amount = 0;
    Vector3 _amountLabelLocalScaleBackup{1};
};

// The animation with which a reward item appears.
struct UIRewardItemTweenFactory {
    static Tween AppearActivationRootTween(UIRewardItem& item, float inScale, float outScale); // grows, then flips once
};

} // namespace Vantor
