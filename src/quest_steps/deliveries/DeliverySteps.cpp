/*
 * Lets the player fetch a quest car and bring it, or a load in it, to a place, in three kinds of
 * quest step. Start plays a single coroutine that waits for a driver and then hands over to a core
 * or processor object, which runs the drive. The combat step puts an ambush and a fight in front
 * of this and works out its status from the helper objects that exist at the moment. Stop ends the
 * coroutines before it drops these helpers, because a coroutine may be suspended inside one of
 * them.
 */
#include "activities/battle_areas/KillBanditGroupsCore.h"
#include "activities/deliveries/TransportDeliveryCore.h"
#include "app/life/PlayerLifeLoop.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/deliveries/CargoTransferProcessor.h"
#include "quests/line/AutoLevelProvider.h"
#include "quests/steps/SegmentFactory.h"
#include "quests/world/QuestTransportService.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"

#include <algorithm>

// Steps in which the player brings a quest car, or a load in it, somewhere.
namespace Vantor {

namespace {

// The base of the delivery steps, which request a quest car and wait for the player to get in.
template <class C> class QuestCarSegment : public Segment<C> {
public:
    using Segment<C>::Segment;

protected:
    // The id is taken by value, so the coroutine keeps its own copy across the wait. The sit step
    // lives in the coroutine as well and goes away with it when the routine is stopped.
    Routine WaitForDriver(std::string id, bool needHack) {
        auto sit = Make<SitInQuestCarStep>(this->_context.Layer, this->_context.Type);
        co_await sit->WaitTillPlayerSitQuestCar(id, needHack, true);
    }

    static void ReleaseCar(const std::string& id) {
        Cars().DisableAttraction(id);
        Cars().DisablePoint(id, false, true);
    }

    static QuestTransportService& Cars() { return Services::Get<QuestTransportService>(); }
};

// The player breaks into a quest car and drives it to a bay.
class TransportDelivery final : public QuestCarSegment<TransportDeliveryConfig> {
public:
    using QuestCarSegment::QuestCarSegment;

    void Start() override { Play(Run()); }

    void Stop() override {
        // Run may be suspended inside the core's RunRoutine, so it has to end before the core is
        // stopped and destroyed. The core is still null if the player never got in.
        StopRoutines();
        if (_deliveryCore) _deliveryCore->Stop(true);
        _deliveryCore = nullptr;
        ReleaseCar(_config.TransportPointID);
    }

private:
    Routine Run() {
        _context.SetQuestText(_config.Description);
        _status = QuestStatus::Standby;
        co_await WaitForDriver(_config.TransportPointID, true);
        _status = QuestStatus::Running;
        _deliveryCore = Make<TransportDeliveryCore>(
            TransportDeliveryCoreContext{_config.TransportPointID, _config.Position, FromEuler(_config.RotationEuler), _context});
        co_await _deliveryCore->RunRoutine(true);
        // The step stays at Running for the whole drive and takes over the core's result only once
        // its routine has returned.
        _status = _deliveryCore->Status;
    }

    Own<TransportDeliveryCore> _deliveryCore;
};

// The player defeats the bandits who guard a quest car, and then drives it to a bay.
class TransportDeliveryWithCombat final : public QuestCarSegment<TransportDeliveryWithCombatConfig>, public IQuestsViewHandler {
public:
    using QuestCarSegment::QuestCarSegment;

    void Init() override { _activity = Data().GetActivityHandle(_config.AreaId); }

    void Start() override { Play(Run()); }

    void Stop() override {
        StopRoutines();
        if (_deliveryCore) _deliveryCore->Stop(true);
        _deliveryCore = nullptr;
        Cars().DisableAttraction(_config.TransportId); // after a lost fight the car waits for the next try
        // Needed even if no fight was created: Run starts the activity and turns its culling off
        // before the ambush, and EndFight reverses both.
        EndFight();
    }

    // The phase follows from the objects that exist. Once there is a delivery core, its status
    // counts. Without a revive monitor the step is on standby, as during the approach and the
    // ambush. With a monitor, a result in it means failure, and otherwise the step runs from the
    // moment the player has entered the fight. The monitor exists only while _fight does, so
    // _fight can be used here without a check.
    QuestStatus GetStatus() const override {
        if (_deliveryCore) return _deliveryCore->Status;
        if (!_reviveMonitor) return QuestStatus::Standby;
        if (_reviveMonitor->HasResult()) return QuestStatus::Failed;
        return _fight->Entered() ? QuestStatus::Running : QuestStatus::Standby;
    }

    std::string_view GetQuestAnnouncerText() const override { return _config.Title; }

private:
    static BattleAreaActivityDataService& Data() { return Services::Get<BattleAreaActivityDataService>(); }

    Routine Run() {
        constexpr float pause = 1.5f; // seconds in which the bandits get out
        // Runs beside the ambush to lead the player to the car. Its end is not awaited: the ambush
        // goes by distance, and the handle is stopped before the fight.
        RoutineHandle approach = StartRoutine(WaitForDriver(_config.TransportId, false));
        _context.SetQuestText(_config.Description);
        int level = Services::Get<AutoLevelProvider>().GetBanditLevel(_config);
        Services::Get<BattleAreaActivityService>().Start(_context.Type, _activity, _config.LayoutIndex, level);
        // Stays off through ambush and fight until EndFight turns it on again, so each way out of
        // this routine has to pass through EndFight.
        Services::Get<BanditsNpcService>().SetActivityCullingEnabled(_activity, false);
        co_await AmbushRoutine();
        Cars().DisableAttraction(_config.TransportId);
        approach.Stop();
        co_await Seconds(pause);
        co_await FightRoutine();

        // Created before the wait for the driver, so that from here on GetStatus reports the
        // core's status and no longer looks at the fight.
        _deliveryCore = Make<TransportDeliveryCore>(
            TransportDeliveryCoreContext{_config.TransportId, _config.TargetPosition, FromEuler(_config.TargetRotationEuler), _context});
        co_await WaitForDriver(_config.TransportId, false);
        co_await _deliveryCore->RunRoutine(false);
    }

    // Car and bandits are looked up anew each time: any of them may have been destroyed meanwhile.
    Routine AmbushRoutine() {
        // The crew is seated well before the player arrives. With an ExitDistance of 20, the
        // bandits are put into the car once the player is within 60 m and get out at 20 m.
        constexpr float seatedFactor = 3;
        auto& seats = Services::Get<CharacterTransportService>();
        auto points = Data().GetPointHandles(_activity, _config.LayoutIndex);
        // A layout with fewer than two points gives a smaller crew. With an empty one, the wait
        // below depends on the distance alone.
        auto crew = points.first(std::min<size_t>(2, points.size()));
        // A point without an open request counts as ready too. Otherwise a bandit killed before
        // the player came near would keep the ambush waiting forever.
        auto isSpawnedOrKilled = [](const BanditSpawnPointHandle& point) {
            return Services::Get<BanditsNpcService>().IsBanditSpawned(point) ||
                   Services::Get<BanditSpawnRequestProvider>().CountRequested(std::span(&point, 1)) == 0;
        };
        while (!IsPlayerNearCar(seatedFactor * _config.ExitDistance) || !std::ranges::all_of(crew, isSpawnedOrKilled)) co_await NextFrame();
        // The loop has just found the car, and no frame passes in between, so the lookup succeeds.
        // The reference is not used after the next co_await.
        Car& car = Cars().GetTransport(_config.TransportId);
        for (size_t index = 0; index < crew.size(); ++index) {
            bool isPassenger = index > 0;
            // Index 0 is seated with isPassenger false and index 1 with true. Dead bandits and
            // seats already taken are skipped.
            if (Character* bandit = FindAlive(crew[index]); bandit && !seats.HasSeatedCharacter(car, isPassenger))
                seats.EnterInstant(car, *bandit, !isPassenger, isPassenger);
        }

        while (!IsPlayerNearCar(_config.ExitDistance)) co_await NextFrame();
        // Only bandits still sitting in a car are sent out. One who died, was never seated or is
        // already getting in or out is left alone.
        for (BanditSpawnPointHandle point : crew)
            if (Character* bandit = FindAlive(point); bandit && seats.HasTransport(*bandit) && !seats.IsTransitioning(*bandit))
                seats.Exit(*bandit);
    }

    Routine FightRoutine() {
        _fight = Make<KillBanditGroupsCore>(_activity, Data().GetGroupHandles(_activity, _config.LayoutIndex),
            KillBanditGroupsCore::Settings{false, _context.Layer, _context.Type, true, true});
        // Must come after _fight is set, since GetStatus reads _fight as soon as a monitor exists.
        _reviveMonitor = Services::Get<PlayerLifeLoop>().CreateReviveMonitor();
        _fight->SetFarNavigationEnabled(true);
        // KillBanditsSegment passes the kill count it showed last. This step remembers none and
        // passes -1, which no real count equals.
        co_await _fight->FightRoutine([this](int) { _context.SetQuestText(_fight->GetProgressText(_config.Title)); }, -1);
        // From here a death of the player no longer fails the step. GetStatus reports Standby
        // until the delivery core exists.
        _reviveMonitor = nullptr;
        co_await _fight->CompleteRoutine();
        EndFight();
    }

    // Runs after a won fight and again from Stop, so it must cope with a fight that is already
    // gone or never began. The monitor goes first to keep GetStatus away from a cleared _fight.
    void EndFight() {
        _reviveMonitor = nullptr;
        if (_fight) _fight->Stop();
        _fight = nullptr;
        Services::Get<BattleAreaActivityService>().Stop(_context.Type, _activity);
        Services::Get<BanditsNpcService>().SetActivityCullingEnabled(_activity, true);
    }

    // A car that is not in the world counts as not near, so the waiting loops simply go on until
    // it is there.
    bool IsPlayerNearCar(float distance) const {
        const Car* car = Cars().TryGetTransport(_config.TransportId);
        return car && Distance(car->GetPosition(), Services::Get<Player>().Position()) <= distance;
    }

    static Character* FindAlive(BanditSpawnPointHandle point) {
        const BanditNpcContext* bandit = FindLivingBandit(point);
        return bandit ? bandit->Character.Get() : nullptr;
    }

    BattleAreaActivityHandle _activity{};
    Own<KillBanditGroupsCore> _fight;
    Own<ReviveResultMonitor> _reviveMonitor; // exists only while bandits are left
    Own<TransportDeliveryCore> _deliveryCore;
};

// The player gets into a van and makes one cargo run; see CargoTransferProcessor.
class CargoDelivery final : public QuestCarSegment<CargoDeliveryConfig> {
public:
    using QuestCarSegment::QuestCarSegment;

    void Start() override { Play(Run()); }

    void Stop() override {
        _status = QuestStatus::Standby;
        // Run may be suspended inside the processor, so it ends before the processor is destroyed.
        // After that GetStatus falls back to _status, which is Standby.
        StopRoutines();
        _cargoTransferProcessor = nullptr;
        ReleaseCar(_config.StartPointId);
    }

    QuestStatus GetStatus() const override { return _cargoTransferProcessor ? _cargoTransferProcessor->Status() : _status; }

private:
    Routine Run() {
        _status = QuestStatus::Standby;
        co_await WaitForDriver(_config.StartPointId, false);
        // The processor keeps a reference to _config and must not outlive this step. It is kept
        // after its routine has ended, so that GetStatus can still read the final result.
        _cargoTransferProcessor = Make<CargoTransferProcessor>(_config, _context);
        co_await _cargoTransferProcessor->RunRoutine(Cars().GetTransport(_config.StartPointId));
    }

    Own<CargoTransferProcessor> _cargoTransferProcessor;
};

} // namespace

// The step classes are local to this file, so this function is how the rest of the program gets at
// them.
void AddDeliverySteps() { AddSegments<CargoDelivery, TransportDelivery, TransportDeliveryWithCombat>(); }

} // namespace Vantor
