/*
 * Turns a construction's cost into the rows of a floating panel and passes taps on their add
 * buttons outward. CreateFillModels joins each cost line with the entered amount and the wallet,
 * and SetWaitingForResources hands such models to the rows, which draw themselves in SetModel. A
 * tap travels from the button through the row's AddClicked to FillResourceClicked and carries the
 * resource type along, a path that Init connects.
 */
#include "construction/constructs/UIConstructionOverhead.h"

#include "construction/constructs/ConstructBehaviour.h"
#include "core/persistence/ResourceService.h"
#include "hud/feedback/ResourceAssets.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/ui/Layout.h"
#include "ui/widgets/Rows.h"

namespace Vantor {

std::vector<ResourceFillModel> CreateFillModels(std::span<const ResourceAmount> cost, const ConstructionState& state, bool showAddButton) {
    std::vector<ResourceFillModel> models;
    // The wallet only has to hold something, not enough: with 1 in the wallet and 50 required, the
    // row still counts as payable.
    for (auto [type, required] : cost)
        models.push_back({type, GetEnteredAmount(state, type), required, Services::Get<ResourceService>().Get(type) > 0, showAddButton});
    return models;
}

void UIConstructionResourcePutView::Init() {
    SetNormalState(true);
    _addButton->Clicked.Subscribe(*this, [this] { AddClicked.Raise(_type); });
}

void UIConstructionResourcePutView::SetNormalState(bool immediately) {
    _amountStateContoller->Play("Normal", immediately);
    _buttonAddStateContoller->Play("Normal", immediately);
}

void UIConstructionResourcePutView::SetModel(const ResourceFillModel& model, bool immediately) {
    _type = model.Type;
    _titleLabel->SetText(ToWords(_type));
    _iconImage->SetSprite(Content::Only<ResourceAssets>().TypeBindings.Get(_type).BlackOutlineSprite);
    _amountLabel->SetText(Format(_amountLabelFormat, model.Amount, model.Max));
    _addSceneObject->SetActive(model.ShowAddButton);

    bool isComplete = model.Amount >= model.Max;
    _addButton->SetInteractable(!isComplete && model.HasResources);
    // At 5 of 5 the clip plays on the button if it is shown, otherwise on the amount. The early
    // return leaves both button roots as the last incomplete model set them.
    if (isComplete) return (model.ShowAddButton ? _buttonAddStateContoller : _amountStateContoller)->Play("Complete", immediately);
    // A row that showed "Complete" before has to return to normal when its new model is
    // incomplete.
    SetNormalState(immediately);
    _addButtonActiveRoot->SetActive(model.HasResources);
    _addButtonInactiveRoot->SetActive(!model.HasResources);
}

void UIConstructionOverhead::Init() {
    UIStateOverhead::Init();
    for (const auto& row : _resourceViews) {
        row->Init();
        row->AddClicked.Subscribe(*this, [this](ResourceType type) { FillResourceClicked.Raise(type); });
    }
    _constructionTimer->Init();
    _constructionTimer->ActivateBuildingIcon();
    _constructionTimer->DisableLevelText();
}

void UIConstructionOverhead::SetTitle(std::string_view title) {
    _title->SetText(title);
    _title->SetActive(!title.empty());
}

void UIConstructionOverhead::SetWaitingForResources(std::span<const ResourceFillModel> models, bool immediately) {
    FillRows(_resourceViews, models, immediately);
    RebuildLayout(BaseRectTransform());
}

} // namespace Vantor
