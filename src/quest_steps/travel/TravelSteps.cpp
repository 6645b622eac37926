#include "activities/travel/GoToPointByCarCore.h"
#include "cameras/rig/CameraMover.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "hud/tutorials/LoopedTutorials.h"
#include "player/hub/PlayerService.h"
#include "player/respawn/PlayerRespawnPointsService.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/travel/GoToPoint.h"
#include "quest_steps/travel/TutorialSpawnCar.h"
#include "quests/steps/SegmentFactory.h"
#include "quests/world/QuestTransportService.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/spawning/PlayerManualSpawnCarService.h"
#include "vehicles/body/Car.h"

#include <optional>
#include <utility>

// Steps that provide cars, teach their use and move the player about.
namespace Vantor {

namespace {

// The player drives the quest car that an earlier step has requested to a place.
struct GoToPointByCar final : Segment<GoToPointByCarConfig>, IQuestsViewHandler {
    using Segment::Segment;

    void Init() override {
        _core = Make<GoToPointByQuestCarCore>(
            _config.Id, _context.Layer, _context.Type, _config.Position, FromEuler(_config.RotationEuler), _config.ExitOnComplete);
    }

    void Start() override { Play(_core->GoToRoutine()); }

    void Stop() override {
        _core->Stop();
        StopRoutines();
    }

    QuestStatus GetStatus() const override { return _core->ResultStatus; }

    std::string_view GetQuestAnnouncerText() const override { return _config.Title; }

    Own<GoToPointByQuestCarCore> _core;
};

// No car can be entered until the story's first one stands ready. The tutorial keeps running during the following steps.
struct CarTutorial final : InstantSegment<CarTutorialConfig> {
    using InstantSegment::InstantSegment;

    void Init() override { _noEntering = _player->SetTransportEnterAllowed(false); }

    void Act() override {
        StopRoutines(); // ends the tutorial of a failed earlier attempt
        StartRoutine(TutorialRoutine());
    }

    void Stop() override {}

    Car* QuestCar() const { return Services::Get<QuestTransportService>().TryGetTransport(_config.Id); }

    bool IsBoarding() const {
        Car* car = QuestCar();
        return car && (_player->TryGetTransportAutoRunTarget() == car || _player->CarEntererComponent().CurrentCar.Get() == car);
    }

    Routine TutorialRoutine() {
        while (!QuestCar()) co_await NextFrame();
        _noEntering.Now();
        co_await OutlineRoutine(QuestCar());

        // A player who gives up the run to the car must be able to go elsewhere.
        Undo noExit;
        for (; !IsPlayerInCar(); co_await NextFrame()) noExit = _player->SetTransportExitAllowed(!IsBoarding());
        noExit = _player->SetTransportExitAllowed(false);
        co_await UILoopedTutorialPresenter::PresentLoopedTutorial<UICarMovementTutorial>();
    }

    Routine OutlineRoutine(Ref<Car> car) {
        Undo outline = OutlineCar(_context.Layer, _context.Type, *car);
        while (QuestCar() == car.Get() && !IsBoarding()) co_await NextFrame();
    }

    Uses<PlayerService> _player;
    Undo _noEntering;
};

struct SpawnPlayerCarAtInitialPoint final : RoutineSegment<SpawnPlayerCarAtInitialPointConfig>, IQuestsViewHandler {
    using RoutineSegment::RoutineSegment;

    std::string_view GetQuestAnnouncerText() const override { return {}; }

    Routine Run() override {
        constexpr float settleTime = 0.5f; // s
        Services::Get<PlayerManualSpawnCarService>().SpawnCarAtInitialPosition();
        co_await Seconds(settleTime);
    }
};

struct SetEnabledTransportSpawn final : InstantSegment<SetEnabledTransportSpawnConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<QuestTransportService>().Apply(_config); }
};

struct TeleportPlayerToSpawnPoint final : RoutineSegment<TeleportPlayerToSpawnPointConfig> {
    using RoutineSegment::RoutineSegment;

    void Stop() override {}

    Routine Run() override {
        Pose placement = Services::Get<PlayerRespawnPointsService>().GetPointPlacementById(_config.PointId);
        auto& player = Services::Get<PlayerService>();
        auto& seats = Services::Get<CharacterTransportService>();
        if (seats.HasTransport(player.Player())) seats.ExitInstant(player.Player()); // the camera and the stick would stay with the car
        player.Teleport(placement.Position, placement.Rotation);
        co_await NextFrame();
        Services::Get<CameraMover>().ForcePlayerCameraOrientation(placement);
    }
};

} // namespace

// Where no car can be called, such as in another car, the HUD comes back with the buttons that lead out of there. Where one can, no other
// car is offered: its button would take the place of the one that the lesson points at.
Routine TutorialSpawnCar::Run() {
    auto& hud = Services::Get<HudVisibilitySwitcher>();
    auto& ownCar = Services::Get<PlayerManualSpawnCarService>();
    auto showHud = [&hud] { hud.StopTemporaryInvisibility(true); };
    Undo shows(showHud), noOtherCars;
    RoutineHandle lesson = StartRoutine(ownCar.TutorialRoutine());
    for (std::optional<bool> couldCall; lesson.IsRunning(); co_await NextFrame()) {
        bool canCall = ownCar.CanBeCalled();
        if (std::exchange(couldCall, canCall) == canCall) continue;
        noOtherCars = Services::Get<PlayerService>().SetTransportEnterAllowed(!canCall);
        if (!canCall) {
            showHud();
            continue;
        }
        hud.StartTemporaryInvisibility(true);
        ownCar.Activate(); // the button shows although the HUD is hidden
    }
}

void AddTravelSteps() {
    AddSegments<CarTutorial, GoToPoint, GoToPointByCar, SetEnabledTransportSpawn, SpawnPlayerCarAtInitialPoint, TeleportPlayerToSpawnPoint,
        TutorialSpawnCar>();
}

} // namespace Vantor
