#pragma once

#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/HaulingConstructionView.h"
#include "construction/constructs/UIConstructionOverhead.h"

namespace Vantor {

// Builds a construct from parts that the player carries to it. There is no timer.
class HaulBuildingBehaviour final : public IBuildingBehaviour {
public:
    HaulBuildingBehaviour(std::string id, std::span<const ResourceAmount> resourcesNeeded, std::string_view title)
        : _id(std::move(id)), _resourcesNeeded(resourcesNeeded), _title(title) {}

    void Init(Object& player, WorkbenchView& view) override;
    Routine BuildingRoutine() override;

    TimeData GetTimeData() const override { return {}; }

    bool IsInteracted() const override { return _shouldHaveOverhead; }

private:
    Routine ResourceRoutine();
    bool CanTake() const;
    Routine TakeItem();
    void ShowRows();

    std::string _id;
    std::span<const ResourceAmount> _resourcesNeeded; // points into the config
    std::string _title;

    ConstructionState* _state = nullptr;
    Ref<HaulingConstructionView> _site;
    Ref<UIConstructionOverhead> _overhead;
};

} // namespace Vantor
