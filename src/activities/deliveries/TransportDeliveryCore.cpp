/*
 * Puts the quest car's preparation and the player's exit around a drive, and publishes the result
 * in Status only when both are over. The routine ends in the same Stop that the owner can call to
 * cut a delivery short.
 */
#include "activities/deliveries/TransportDeliveryCore.h"

#include "quests/hud/QuestViewModel.h"
#include "quests/world/QuestTransportService.h"
#include "transport/service/TransportService.h"

namespace Vantor {

TransportDeliveryCore::TransportDeliveryCore(TransportDeliveryCoreContext context)
    : _context(std::move(context)),
      _drive(Make<GoToPointByQuestCarCore>(
          _context.TransportPointId, _context.Step.Layer, _context.Step.Type, _context.TargetPosition, _context.TargetRotation, false)) {}

Routine TransportDeliveryCore::RunRoutine(bool withEnablePoint) {
    auto& cars = Services::Get<QuestTransportService>();
    Status = QuestStatus::Standby;
    co_await NextFrame();
    if (withEnablePoint) cars.EnablePoint(_context.TransportPointId, true, true);
    co_await StartRoutine(_drive->GoToRoutine());

    if (_drive->ResultStatus == QuestStatus::Completed) {
        // A car that is gone by now skips the exit, but the delivery still counts as completed.
        if (cars.TryGetTransport(_context.TransportPointId)) co_await _drive->HardStopCarAndExit(false);
        LockCar();
        co_await Seconds(1);
    }
    // Any result of the drive other than Completed, not just an explicit failure, is reported as
    // Failed.
    Status = _drive->ResultStatus == QuestStatus::Completed ? QuestStatus::Completed : QuestStatus::Failed;
    Stop(withEnablePoint);
}

// Does nothing without a car, so Stop can call it again after RunRoutine has locked the car.
void TransportDeliveryCore::LockCar() const {
    if (Car* car = Services::Get<QuestTransportService>().TryGetTransport(_context.TransportPointId))
        Services::Get<TransportService>().SetCarAvailableToSeat(*car, false);
}

void TransportDeliveryCore::Stop(bool withDisablePoint) {
    StopRoutines();
    if (_context.Step.Model) _context.Step.Model->SetIsTimerShowing(false);
    LockCar();
    _drive->Stop();
    if (withDisablePoint) Services::Get<QuestTransportService>().DisablePoint(_context.TransportPointId, false, true);
}

} // namespace Vantor
