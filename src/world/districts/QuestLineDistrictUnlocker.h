#pragma once

#include "world/districts/DistrictUnlockService.h"

namespace Vantor {

// Which districts are open follows from the quest line: every step passed counts, the later ones more.
class QuestLineDistrictUnlocker final : public Owner, public IService, public IAwake {
public:
    void OnAwake() override;

    std::vector<DistrictState> GetDistrictStates() const; // of each district of the city

    Routine ChangeStateRoutine(DistrictState state) { return _districtUnlockService->ChangeStateRoutine(std::move(state)); }

    void ChangeStateInstant(const DistrictState& state) { _districtService->SetState(state.DistrictId, state.DistrictLockState); }

private:
    Uses<DistrictService> _districtService;
    Uses<DistrictUnlockService> _districtUnlockService;
};

} // namespace Vantor
