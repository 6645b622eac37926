#pragma once

#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/TimerBehaviour.h"
#include "construction/constructs/UIConstructionOverhead.h"

namespace Vantor {

// Builds a construct from the wallet: one tap for each resource, then a timer, then a tap that completes it.
class ClickBuildingBehaviour final : public IBuildingBehaviour {
public:
    ClickBuildingBehaviour(
        std::string id, std::span<const ResourceAmount> resourcesNeeded, TimeSpan constructionTime, std::string_view title)
        : _id(std::move(id)), _resourcesNeeded(resourcesNeeded), _constructionTime(constructionTime), _title(title) {}

    void Init(Object& player, WorkbenchView& view) override;
    Routine BuildingRoutine() override;

    TimeData GetTimeData() const override { return _timerBehaviour ? _timerBehaviour->GetTimeData() : TimeData{}; }

    bool ShouldHaveOverhead() const override { return _timerBehaviour ? _timerBehaviour->ShouldHaveOverhead() : _shouldHaveOverhead; }

    bool IsInteracted() const override { return !_timerBehaviour && _shouldHaveOverhead; }

private:
    Routine ResourceRoutine();
    Routine TimerRoutine();
    void Fill(ResourceType type);
    void ShowRows();

    std::string _id;
    std::span<const ResourceAmount> _resourcesNeeded; // points into the config
    TimeSpan _constructionTime;
    std::string _title;

    ConstructionState* _state = nullptr;
    Ref<UIConstructionOverhead> _overhead;
    Own<TimerBehaviour> _timerBehaviour; // only while the timer runs or waits for its tap
};

} // namespace Vantor
