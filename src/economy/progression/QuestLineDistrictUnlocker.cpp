/*
 * Rebuilds the district states from the finished quest steps on awaking and hands them to the
 * district service as its starting point. Quest progress is thus the source of the list.
 */
#include "economy/progression/QuestLineDistrictUnlocker.h"

#include "core/services/Services.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"

namespace Vantor {

void QuestLineDistrictUnlocker::OnAwake() { _districtService->Init(GetDistrictStates()); }

std::vector<DistrictState> QuestLineDistrictUnlocker::GetDistrictStates() const {
    std::vector<DistrictState> states;
    auto set = [&](const DistrictState& state) {
        // Overwriting in place keeps one entry for each district, so the last step that names it
        // wins.
        if (DistrictState* known = FindBy(states, state.DistrictId, &DistrictState::DistrictId))
            *known = state;
        else
            states.push_back(state);
    };
    for (const UnlockDistrictConfig* step : Services::Get<QuestLineStateService>().FindDone<UnlockDistrictConfig>())
        std::ranges::for_each(step->NewDistrictStates, set);
    // Districts that no finished step names are added with the default lock state.
    for (const auto& district : Services::Get<LevelPreprocessConfig>().DistrictSpecifications) {
        if (!Contains(states, district.Id, &DistrictState::DistrictId)) states.push_back({district.Id});
    }
    return states;
}

} // namespace Vantor
