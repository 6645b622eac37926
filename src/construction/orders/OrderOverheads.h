#pragma once

#include "construction/constructs/UIConstructionTimer.h"
#include "construction/constructs/UIStateOverhead.h"
#include "core/persistence/ResourceType.h"
#include "core/utility/FormatText.h"

#include <vector>

namespace Vantor {

// The overheads of built workbenches. They show what their order behaviour passes in, and raise its clicks.

struct ResourceElementModel {
    ResourceAmount Resource;
    bool Available = false; // the wallet holds it
};

// The cost of an order, and whether the wallet covers it.
struct OrderCost {
    OrderCost(std::span<const ResourceAmount> costOfOne, int count);

    std::vector<ResourceElementModel> Models;
    bool IsAffordable = true;
};

// One entry of an order's cost.
class UIRequiredResourceItem final : public Component {
public:
    void SetModel(const ResourceElementModel& model);

    static void Describe(Describer<UIRequiredResourceItem>& type) {
        using Row = UIRequiredResourceItem;
        type.Fields<&Row::_iconImage, &Row::_amountLabel, &Row::_enoughColor, &Row::_notEnoughColor>();
    }

private:
    Ref<Image> _iconImage;
    Ref<Label> _amountLabel;
    Color _enoughColor, _notEnoughColor;
};

// Names the talent that a workbench waits for, with a button to the talents.
class UIRequiredSkill final : public Component {
public:
    Event<> GoToSkillClicked;

    void SetTitle(std::string_view title) { _titleLabel->SetText(title); }

    void SetIcon(std::shared_ptr<const Sprite> icon) { _iconImage->SetSprite(std::move(icon)); }

    void OnStarted() override;

    static void Describe(Describer<UIRequiredSkill>& type) {
        type.Fields<&UIRequiredSkill::_titleLabel, &UIRequiredSkill::_iconImage, &UIRequiredSkill::_goToSkillButton>();
    }

private:
    Ref<Label> _titleLabel;
    Ref<Image> _iconImage;
    Ref<UIButton> _goToSkillButton;
};

// An overhead that shows an order's cost, and then its timer.
class UIOrderOverhead : public UIStateOverhead {
public:
    void Init() override;

    void SetRegularState() { SetState(RegularState); }

    void SetTimerState() { SetState(TimerState); }

    UIConstructionTimer& Timer() const { return *_constructionTimer; }

    size_t CostRows() const { return _resourceCostViews.size(); }

    static void Describe(Describer<UIOrderOverhead>& type) {
        type.Base<UIStateOverhead>().Fields<&UIOrderOverhead::_constructionTimer, &UIOrderOverhead::_resourceCostViews>();
    }

protected:
    void SetCostRows(std::span<const ResourceElementModel> models);

private:
    Ref<UIConstructionTimer> _constructionTimer;
    std::vector<Ref<UIRequiredResourceItem>> _resourceCostViews;
};

// What the overheads of both producers share.
class UIProducerOverhead : public UIOrderOverhead {
public:
    Event<> ProduceClicked;

    void Init() override;
    void SetIcon(const std::shared_ptr<const Sprite>& icon);
    void SetProduceView(const OrderCost& cost, int amount);

    void SetProduceButtonShown(bool isShown) { _produceButton->SetActive(isShown); }

    static void Describe(Describer<UIProducerOverhead>& type) {
        using View = UIProducerOverhead;
        type.Base<UIOrderOverhead>()
            .Fields<&View::_produceIconImage, &View::_produceButtonImage, &View::_produceAmountTextMini, &View::_produceButton,
                &View::_produceSpriteLocked, &View::_produceSpriteUnlocked>();
    }

private:
    Ref<Image> _produceIconImage, _produceButtonImage;
    Ref<Label> _produceAmountTextMini;
    Ref<UIButton> _produceButton;
    std::shared_ptr<const Sprite> _produceSpriteLocked, _produceSpriteUnlocked;
};

// The overhead of a converter, such as the smelter.
class UIConverterWorkbenchOverhead final : public UIProducerOverhead {
public:
    void Show() override; // ignored while the hide animation plays

    void SetNeedAssistantState() { SetState("NeedAssistant"); } // not used in this city

    void SetConverterView(const OrderCost& cost, ResourceType result, int amount); // a single ingredient is shown with its name

    static void Describe(Describer<UIConverterWorkbenchOverhead>& type) {
        using View = UIConverterWorkbenchOverhead;
        type.Base<UIProducerOverhead>()
            .Fields<&View::_resultTitle, &View::_oneResourceTitle, &View::_singleResource, &View::_resourcesParent>();
    }

private:
    Ref<Label> _resultTitle, _oneResourceTitle;
    Ref<UIRequiredResourceItem> _singleResource;
    Ref<Object> _resourcesParent;
};

// The overhead of a producer of hauled parts.
class UIProduceWorkbenchOverhead final : public UIProducerOverhead {
public:
    Event<> MoreResourcesClicked;

    void Init() override;

    void SetTitle(std::string_view title) { _title->SetText(title); }

    void SetRequiredSkillState() { SetState("RequiredSkill"); }

    void SetMoreResourcesShown(bool isShown) { _moreResourcesButton->SetActive(isShown); }

    UIRequiredSkill& RequiredSkill() const { return *_requiredSkill; }

    static void Describe(Describer<UIProduceWorkbenchOverhead>& type) {
        using View = UIProduceWorkbenchOverhead;
        type.Base<UIProducerOverhead>().Fields<&View::_title, &View::_moreResourcesButton, &View::_requiredSkill>();
    }

private:
    Ref<Label> _title;
    Ref<UIButton> _moreResourcesButton;
    Ref<UIRequiredSkill> _requiredSkill;
};

// The overhead of the tool bench: the next bat and its cost.
class UIUpgradeWorkbenchOverhead final : public UIOrderOverhead {
public:
    Event<> UpgradeClicked;
    bool IsAwaitRegularState = false; // Show is ignored until the regular state is set, so the old timer never reappears

    void Init() override;
    void Show() override;
    // Levels count from 0 here.
    void SetIconAndTitle(int level, const std::shared_ptr<const Sprite>& icon);
    void SetUpgradeView(const OrderCost& cost, bool isToolUnlocked, int requiredPlayerLevel);

    static void Describe(Describer<UIUpgradeWorkbenchOverhead>& type) {
        using View = UIUpgradeWorkbenchOverhead;
        type.Base<UIOrderOverhead>()
            .Fields<&View::_titleFormat, &View::_iconTitleFormat, &View::_arrowObject, &View::_toolImage, &View::_title, &View::_iconTitle,
                &View::_upgradeButton, &View::_upgradeLockedButton, &View::_upgradeUnlockedButton, &View::_requiredLevel,
                &View::_requiredLevelText>();
    }

private:
    FormatText<1> _titleFormat, _iconTitleFormat; // {0} is the level
    Ref<Object> _arrowObject, _upgradeLockedButton, _upgradeUnlockedButton, _requiredLevel;
    Ref<Image> _toolImage;
    Ref<Label> _title, _iconTitle, _requiredLevelText;
    Ref<UIButton> _upgradeButton;
};

// The overhead of a generator: its product and how many are ready.
class UIGeneratorWorkbenchOverhead final : public UIOverheadElement {
public:
    void SetIcon(std::shared_ptr<const Sprite> icon) { _produceIconImage->SetSprite(std::move(icon)); }

    void SetAmount(int current, int max);

    static void Describe(Describer<UIGeneratorWorkbenchOverhead>& type) {
        using View = UIGeneratorWorkbenchOverhead;
        type.Base<UIOverheadElement>().Fields<&View::_produceIconImage, &View::_amount, &View::_format>();
    }

private:
    Ref<Image> _produceIconImage;
    Ref<Label> _amount;
    FormatText<2> _format; // {0} is the current count, {1} the maximum
    std::pair<int, int> _shown{-1, -1};
};

// The overhead of the stash: its fill level and timer, and from near the choice of resource.
class UIStashWorkbenchOverhead final : public UIOverheadElement {
public:
    struct ResourceElement {
        Ref<Image> Icon, Background;
        Ref<Object> Parent;
        Ref<UIButton> Button;
    };

    // The fill level and timer; one for the near look and one for the far look.
    struct Gauge {
        Ref<Object> Parent;
        Ref<Image> TimerBar;
        Ref<Label> StashText, TimerText;
    };

    Event<int> Clicked; // with the index of the resource

    void SetChoices(std::span<const std::shared_ptr<const Sprite>> resourceIconSprites); // once
    void SetFarMode(int amountStashed, int maximumStash, TimeData delivery);
    void SetNearMode(int chosenResourceIndex, int amountStashed, int maximumStash, TimeData delivery); // -1: none is chosen

    static void Describe(Describer<UIStashWorkbenchOverhead>& type) {
        using View = UIStashWorkbenchOverhead;
        type.Base<UIOverheadElement>()
            .Fields<&View::_resourceElements, &View::_near, &View::_far, &View::_backSelected, &View::_backUnselected,
                &View::_stashStringFormat>();
    }

private:
    void SetMode(bool isNear, int amountStashed, int maximumStash, TimeData delivery);

    std::vector<ResourceElement> _resourceElements;
    Gauge _near, _far;
    std::shared_ptr<const Sprite> _backSelected, _backUnselected;
    FormatText<2> _stashStringFormat; // {0} is the stashed amount, {1} the maximum
    std::tuple<bool, int, int64_t> _shown{false, -1, -1};
};

} // namespace Vantor
