/*
 * Plays a cargo run with a quest van: it chooses a source, has the player drive there, win a
 * fight, wait for the loading and drive back to where the van started. Each stage is a coroutine
 * that returns false when the run is lost, and FetchCargoRoutine then skips the rest. RunRoutine
 * turns the result into the final status, while the driving stages switch between Running and
 * Standby. Cleanup hangs on Undo objects, so it happens on every way out of a stage.
 */
#include "quest_steps/deliveries/CargoTransferProcessor.h"

#include "activities/deliveries/CargoDeliveryService.h"
#include "activities/deliveries/TransferPile.h"
#include "activities/travel/ForcePlayerInCarCore.h"
#include "activities/travel/GoToPointCore.h"
#include "core/random/RandomExtensions.h"
#include "navigation/guidance/NavigationService.h"
#include "quest_steps/fights/BattleAreaSteps.h"
#include "quest_steps/travel/FadeCar.h"
#include "quests/world/QuestFailQueryService.h"
#include "quests/world/QuestTransportService.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "units/character/Player.h"
#include "vehicles/body/CarTrunk.h"
#include "world/props/Pile.h"
#include "world/sound/SoundService.h"
#include "world/streaming/LevelStreamingService.h"

#include <cmath>

namespace Vantor {

Routine CargoTransferProcessor::RunRoutine(Ref<Car> questCar) {
    _questCar = questCar;
    // The van must have a Pile somewhere below it, as the result is used without a check.
    _carPile = questCar->GetObject().FindDown<Pile>(Inactive::Include);
    _carPile->SetActiveAmount(0);
    Undo unload([this] { // the van goes back to the pool
        if (_carPile) _carPile->SetActiveAmount(0);
    });
    _step.SetQuestText(_config.LoadCargoString);
    bool isDone = co_await FetchCargoRoutine();
    // Only a finished run fades the van. The Undo is held to the end of the routine, and being
    // declared after unload it is released before the pile is emptied.
    Undo faded = isDone ? co_await FadeCarAfter(_config.RestartServiceTime, _questCar) : Undo();
    Services::Get<QuestTransportService>().DisablePoint(_config.StartPointId, true, true);
    // Set last, so whoever sees the final status finds the point already disabled.
    _status = isDone ? QuestStatus::Completed : QuestStatus::Failed;
}

// A district counts as unlocked only after its level part has loaded, so this may have to load the parts first.
RoutineOf<CargoDeliverySourcePointConfig> CargoTransferProcessor::ChooseSourceRoutine() {
    std::vector<CargoDeliverySourcePointConfig> points;
    // Holds the requests until a point has been chosen; they are released when the routine
    // returns.
    std::vector<Undo> requests;
    for (;; co_await NextFrame()) {
        Services::Get<CargoDeliveryService>().GetUnlockedTargetPoints(points);
        if (!points.empty()) co_return Next(GameRandom(), points);
        // The parts are requested once, on the first pass that finds no point. Later passes only
        // look again, one per frame.
        if (!requests.empty()) continue;
        for (const CargoDeliverySourcePointConfig& point : Services::Get<LevelPreprocessConfig>().CargoDeliverySourcePointConfigs)
            requests.push_back(Services::Get<LevelStreamingService>().AddWorldPointRequest(point.Position));
    }
}

RoutineOf<bool> CargoTransferProcessor::FetchCargoRoutine() {
    // Taken before the van moves, because this is where the last drive has to end.
    Pose base = _questCar->BaseTransform().GetPose();
    CargoDeliverySourcePointConfig source = co_await ChooseSourceRoutine();
    _status = QuestStatus::Running;
    Ref<Pile> pile = Clone(*Content::Only<CargoDeliveryAssets>().SimplePilePrefab, {source.PilePosition, FromEuler(source.PileRotation)});
    pile->SetActiveAmount(_config.RequiredTransferAmount);
    Undo removePile([pile] {
        if (pile) pile->GetObject().Destroy();
    });

    if (!co_await DriveToAreaRoutine({source.Position, FromEuler(source.Rotation)})) co_return false;
    if (!co_await FightRoutine()) co_return false;
    if (!co_await LoadRoutine(pile)) co_return false;
    _step.SetQuestText(_config.ReturnToBaseString);
    co_return co_await DriveToAreaRoutine(base);
}

// Returns true only when the van has reached the area and the player is out of it, so the next
// stage begins with the player on foot. Leaving the van on the way is no failure: the loop waits
// for the player to get back in and shows the bay again.
RoutineOf<bool> CargoTransferProcessor::DriveToAreaRoutine(Pose area) {
    constexpr float halfSide = 1.25f; // m
    GoToPointCore bay(_step.Layer, _step.Type, area.Position, area.Rotation);
    Undo removeBay([&bay] { bay.Stop(); });
    auto isOnArea = [&] {
        // The offset is turned into the bay's own axes, so the square of 2.5 m turns with the bay.
        // Height is ignored: without rotation, an offset of (1, 5, 1) is inside and (2, 0, 0) is
        // outside.
        Vector3 local = Inverse(area.Rotation) * (_questCar->GetPosition() - area.Position);
        return std::abs(local.x) <= halfSide && std::abs(local.z) <= halfSide;
    };
    do {
        bay.Stop();
        if (!co_await GetBackInRoutine()) co_return false;
        bay.StartDrive();
        while (IsPlayerInQuestCar() && !ShouldFail() && !isOnArea()) co_await NextFrame();
        // Tested before the area, so a run that fails in the frame of arrival still counts as
        // failed.
        if (ShouldFail()) co_return false;
    } while (!isOnArea());

    // The callback checks that the processor and the van are still there before it uses them. It
    // locks the seat before it sends the player out, and skips the exit if the player is already
    // changing seats.
    Services::Get<TransportService>().ForceStop(*_questCar, [self = Ref(*this)] {
        if (!self || !self->HasCar()) return;
        Services::Get<TransportService>().SetCarAvailableToSeat(*self->_questCar, false);
        Player& player = Services::Get<Player>();
        auto& seats = Services::Get<CharacterTransportService>();
        if (self->IsPlayerInQuestCar() && !seats.IsTransitioning(player)) seats.Exit(player);
    });
    while (IsPlayerInCar()) co_await NextFrame();
    co_return true;
}

// Waits until the player sits in the van, with the status on Standby and the van marked. On
// failure the status stays on Standby until RunRoutine sets the final one.
RoutineOf<bool> CargoTransferProcessor::GetBackInRoutine() {
    if (ShouldFail()) co_return false;
    if (IsPlayerInQuestCar()) co_return true;
    _status = QuestStatus::Standby;
    auto& cars = Services::Get<QuestTransportService>();
    cars.EnableAttraction(_config.StartPointId, _step.Layer, _step.Type);
    Undo endAttraction([&] { cars.DisableAttraction(_config.StartPointId); });
    for (; !IsPlayerInQuestCar(); co_await NextFrame())
        if (ShouldFail()) co_return false;
    _status = QuestStatus::Running;
    co_return true;
}

RoutineOf<bool> CargoTransferProcessor::FightRoutine() {
    auto fight = Make<WaitForBattleAreaCompletion>(_config.WaitForBattleAreaCompletionConfig, _step);
    fight->Init();
    fight->Start();
    Undo stop([&fight] { fight->Stop(); });
    while (HasCar() && fight->GetStatus() != QuestStatus::Completed) co_await NextFrame();
    // Asks again instead of returning true, since the loop also ends when the van is lost.
    co_return HasCar();
}

RoutineOf<bool> CargoTransferProcessor::LoadRoutine(Ref<Pile> sourcePile) {
    auto& transport = Services::Get<TransportService>();
    transport.SetCarAvailableToSeat(*_questCar, false);
    _questCar->DisableBase(Car::DisableType::WithFullStop);
    _questCar->Trunk()->OpenDoors();
    Services::Get<SoundService>().PlayOpenCarDoor(_carPile->TargetArea().Position());
    // What is undone depends on the van: if it no longer exists, nothing; if it no longer belongs
    // to the start point, only the doors close; otherwise it can be driven again as well.
    Undo close([&] {
        if (!_questCar) return;
        _questCar->Trunk()->CloseDoors();
        if (!HasCar()) return;
        _questCar->EnableBase();
        transport.SetCarAvailableToSeat(*_questCar, true);
    });

    auto loader = Make<TransferPile>(_step, _config.LoadedCargoString.Text);
    RoutineHandle loading = loader->StartRoutine(loader->TransferPileToCarRoutine(
        sourcePile, _carPile, _config.RequiredTransferAmount, _config.MaxDistanceToCar, _config.FlyItemTime, _config.TransferAmount));
    // Declared after close, so it runs first: the transfer has stopped before the doors shut and
    // the van is released.
    Undo stop([loading] { loading.Stop(); });
    while (HasCar() && loading.IsRunning()) co_await NextFrame();
    // The loop may have ended because the van was lost, so the loader has to say whether the
    // transfer was completed.
    co_return loader->IsCompleted();
}

// A parked car is locked and so counts as lost for the fail query; this only checks that it still exists.
bool CargoTransferProcessor::HasCar() const {
    return _questCar && Services::Get<QuestTransportService>().TryGetTransport(_config.StartPointId) == _questCar.Get();
}

bool CargoTransferProcessor::IsPlayerInQuestCar() const { return IsPlayerInsideCar(_questCar.Get()); }

bool CargoTransferProcessor::ShouldFail() const {
    return Services::Get<QuestFailQueryService>().ShouldFailQuestCar(Services::Get<Player>(), _questCar.Get()).has_value();
}

} // namespace Vantor
