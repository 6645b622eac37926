#pragma once

#include "core/services/Services.h"
#include "economy/talents/SharedModules.h"
#include "economy/talents/UITalentsScreenView.h"
#include "ui/root/WindowPresentersChecker.h"

#include <vector>

namespace Vantor {

class ResourceService;
struct TalentsState;

// Shows the cost on the cell of the next talent, and refuses a tap when the wallet is short.
class ResourceConditionPresenter {
public:
    void Setup(UITalentElement& element, const Talent& talent);
    void OnClickedUpgrade() const;

private:
    bool IsShort() const;

    Uses<ResourceService> _resourceService;
    Ref<UITalentElement> _talentElement;
    const ResourceCondition* _resourceCondition = nullptr;
};

// Drives the talent screen. The game stands still while it is open.
class TalentsScreenPresenter final : public Owner, public IWindowPresenter {
public:
    explicit TalentsScreenPresenter(const TalentsState& state) : _state(state) {}

    Event<> ClickedUpgrade; // any cell's button asks for the next talent

    void Initialize(std::span<const Talent> talents);
    void SetNextUpgradeElement(int index, const Talent& talent);
    void UpgradeTo(int index); // animates the purchase
    Routine PreviewTalent(int index); // start it first, then open the screen
    void OnOpen();
    void Close();

    bool IsOpened() const override { return _view->IsShowed(); }

private:
    void Fill();
    UITalentElement::State GetState(int index) const;
    std::vector<ResourceType> GetResourceTypes() const;
    void OnClickedUpgrade();

    const TalentsState& _state;
    std::span<const Talent> _talents;
    SharedModules<ITalentSharedPresenter> _talentPresenters;
    Ref<UITalentsScreenView> _view;
    ResourceConditionPresenter _resourceConditionPresenter;
    Holds _previews;
    Undo _pause;
};

} // namespace Vantor
