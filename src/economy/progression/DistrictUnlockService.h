#pragma once

#include "world/districts/DistrictService.h"

namespace Vantor {

// Presents a change of a district's state: a camera flight while its walls go, or the gain in respect when it is captured.
class DistrictUnlockService final : public Owner, public IService {
public:
    Routine ChangeStateRoutine(DistrictState state); // does nothing for Locked

private:
    Routine ChangeToAvailableStateRoutine(Ref<DistrictView> view);
    Routine ChangeToCapturedStateRoutine(std::string districtId);
    Undo MarkRunning(const std::string& districtId); // throws if that district is already changing

    OrderedSet<std::string> _running;
    Uses<DistrictService> _districtService;
};

} // namespace Vantor
