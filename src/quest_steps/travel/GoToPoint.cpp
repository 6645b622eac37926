/*
 * Polls once per frame until the player reaches the point, then completes the core, which also
 * holds the area and pointer.
 */
#include "quest_steps/travel/GoToPoint.h"

#include "activities/travel/GoToPointByCarCore.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"

namespace Vantor {

Routine GoToPoint::Run() {
    auto& player = Services::Get<Player>();
    _core.StartAreaWalk();
    co_await _core.SetPointerActive(true);
    while (!_core.IsPointReached(player.GetObject())) co_await NextFrame();
    // Completion waits for the exit, so the next step finds the player on foot; without a car this
    // is skipped.
    if (Car* car = Services::Get<CharacterTransportService>().TryGetPlayerCar()) co_await ExitTransportRoutine(player, car);
    _core.Complete();
}

void GoToPoint::Stop() {
    _core.Stop();
    StopRoutines();
}

std::string_view GoToPoint::GetQuestAnnouncerText() const {
    return Services::Get<QuestSegmentDescriptionService>().Get(_config.DescriptionConfig);
}

} // namespace Vantor
