#pragma once

#include "economy/progression/DistrictUnlockService.h"

namespace Vantor {

// Derives the districts' states from the completed quest steps. Later steps override earlier ones.
class QuestLineDistrictUnlocker final : public Owner, public IService, public IAwake {
public:
    void OnAwake() override;

    std::vector<DistrictState> GetDistrictStates() const; // one for each district of the city

    Routine ChangeStateRoutine(DistrictState state) { return _districtUnlockService->ChangeStateRoutine(std::move(state)); }

    void ChangeStateInstant(const DistrictState& state) { _districtService->SetState(state.DistrictId, state.DistrictLockState); }

private:
    Uses<DistrictService> _districtService;
    Uses<DistrictUnlockService> _districtUnlockService;
};

} // namespace Vantor
