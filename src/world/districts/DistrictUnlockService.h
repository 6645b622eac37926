#pragma once

#include "world/districts/DistrictService.h"

namespace Vantor {

// Shows how a district changes hands: a flight over it while its walls sink, or more respect for its new master.
class DistrictUnlockService final : public Owner, public IService {
public:
    Routine ChangeStateRoutine(DistrictState state); // Locked: nothing

private:
    Routine ChangeToAvailableStateRoutine(Ref<DistrictView> view);
    Routine ChangeToCapturedStateRoutine(std::string districtId);
    Undo MarkRunning(const std::string& districtId); // one show at a time for each

    OrderedSet<std::string> _running;
    Uses<DistrictService> _districtService;
};

} // namespace Vantor
