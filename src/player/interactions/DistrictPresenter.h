#pragma once

#include "core/services/CoroutineHost.h"
#include "units/character/Player.h"
#include "world/districts/DistrictService.h"

namespace Vantor {

// Shows the district's name after a revival and, while enabled, when the player enters another district.
class DistrictPresenter final : public Owner {
public:
    explicit DistrictPresenter(const Player& player);

    void Enable() { _enabled = true; }

    void Disable() { _enabled = false; }

    void FixedUpdate();
    void ForceShow();
    void StoreCurrentDistrict(); // marks it as shown without showing it; not used in this city

private:
    const std::string* CurrentDistrictId() const;
    void ShowDistrict(const std::string& id);

    const Player& _player;
    Uses<DistrictService> _districtService;
    CoroutineStorage _routines;
    std::string _lastDistrictId;
    Vector3 _lastPosition;
    double _lastTime = 0;
    bool _enabled = false;
};

} // namespace Vantor
