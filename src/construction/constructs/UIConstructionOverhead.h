#pragma once

#include "construction/constructs/UIConstructionTimer.h"
#include "construction/constructs/UIStateOverhead.h"
#include "core/persistence/ConstructStates.h"
#include "core/utility/FormatText.h"

#include <vector>

namespace Vantor {

// One line of a construction's cost.
struct ResourceFillModel {
    ResourceType Type = ResourceType::Dollar;
    int Amount = 0, Max = 0; // entered and required
    bool HasResources = false; // the wallet holds some
    bool ShowAddButton = false;
};

std::vector<ResourceFillModel> CreateFillModels(std::span<const ResourceAmount> cost, const ConstructionState& state, bool showAddButton);

// One row of a site's cost, with the button that pays the resource in.
class UIConstructionResourcePutView final : public Component {
public:
    Event<ResourceType> AddClicked;

    void Init();
    void SetModel(const ResourceFillModel& model, bool immediately);

    static void Describe(Describer<UIConstructionResourcePutView>& type) {
        using Row = UIConstructionResourcePutView;
        type.Fields<&Row::_titleLabel, &Row::_iconImage, &Row::_amountLabel, &Row::_amountLabelFormat, &Row::_addButton,
            &Row::_addSceneObject, &Row::_addButtonActiveRoot, &Row::_addButtonInactiveRoot, &Row::_amountStateContoller,
            &Row::_buttonAddStateContoller>();
    }

private:
    void SetNormalState(bool immediately);

    Ref<Label> _titleLabel, _amountLabel;
    Ref<Image> _iconImage;
    FormatText<2> _amountLabelFormat; // {0} is the entered amount, {1} the required one
    Ref<UIButton> _addButton;
    Ref<Object> _addSceneObject, _addButtonActiveRoot, _addButtonInactiveRoot;
    Ref<TweenSequenceStateController> _amountStateContoller, _buttonAddStateContoller; // "Normal" and "Complete"
    ResourceType _type = ResourceType::Dollar;
};

// The overhead of a site: first its cost, then its timer.
class UIConstructionOverhead final : public UIStateOverhead {
public:
    Event<ResourceType> FillResourceClicked;

    void Init() override;
    void SetTitle(std::string_view title);

    void SetRegularState() { SetState(RegularState); }

    void SetTimerState() { SetState(TimerState); }

    void SetWaitingForResources(std::span<const ResourceFillModel> models, bool immediately);

    size_t CostRows() const { return _resourceViews.size(); }

    UIConstructionTimer& Timer() const { return *_constructionTimer; }

    static void Describe(Describer<UIConstructionOverhead>& type) {
        using View = UIConstructionOverhead;
        type.Base<UIStateOverhead>().Fields<&View::_title, &View::_resourceViews, &View::_constructionTimer>();
    }

private:
    Ref<Label> _title;
    std::vector<Ref<UIConstructionResourcePutView>> _resourceViews;
    Ref<UIConstructionTimer> _constructionTimer;
};

} // namespace Vantor
