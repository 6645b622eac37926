/*
 * Watches which district the player is in and shows its banner. FixedUpdate decides whether one is
 * due, while ForceShow skips those conditions; both end in ShowDistrict, which records the
 * district, place and time that the next check compares against.
 */
#include "player/interactions/DistrictPresenter.h"

#include "hud/announcers/UIDistrictPresenter.h"
#include "platform/time/Clock.h"
#include "ui/root/UISystem.h"
#include "world/districts/DistrictConfigs.h"

namespace Vantor {

DistrictPresenter::DistrictPresenter(const Player& player) : _player(player), _routines(Services::Get<CoroutineHost>()) {}

const std::string* DistrictPresenter::CurrentDistrictId() const { return _districtService->TryGetDistrictIdByPoint(_player.Position()); }

// The thresholds keep the banner from repeating when the player runs back and forth over a border.
void DistrictPresenter::FixedUpdate() {
    constexpr float minTimeToShow = 4, minPositionOffset = 3; // seconds; m
    // Both limits must be met: 5 s after the last banner but only 2 m from its place, nothing is
    // shown.
    if (!_enabled || Clock::Time() - _lastTime < minTimeToShow || Distance(_player.Position(), _lastPosition) < minPositionOffset) return;
    const std::string* id = CurrentDistrictId();
    // The id is null where no district is found; the last one is then kept, so returning to it
    // shows no banner.
    if (id && *id != _lastDistrictId) ShowDistrict(*id);
}

void DistrictPresenter::ForceShow() {
    if (const std::string* id = CurrentDistrictId()) ShowDistrict(*id);
}

void DistrictPresenter::StoreCurrentDistrict() {
    if (const std::string* id = CurrentDistrictId()) _lastDistrictId = *id;
}

void DistrictPresenter::ShowDistrict(const std::string& id) {
    auto& view = UISystem::Get<UIDistrictPresenter>();
    // The previous routine must end before the view is set up again, or two would drive the same
    // banner.
    _routines.StopAll();
    view.Stop();
    view.Init(_districtService->GetCurrentGangType(id), Content::Only<DistrictConfigs>().GetIdBinding(id).Title);
    _routines.Start(view.ShowRoutine());
    _lastDistrictId = id;
    _lastPosition = _player.Position();
    _lastTime = Clock::Time();
}

} // namespace Vantor
