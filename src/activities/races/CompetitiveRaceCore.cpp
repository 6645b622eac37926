/*
 * Runs a race from the car waiting at the start line to the clearing of the track. Start awaits
 * the phases in order; StartRace, CountDown and Race return false when the player dies or is out
 * of the car, or the car is lost, and the phases left are then skipped. StartRace fills the list
 * of rivals, which the countdown, the places and the clean-up then read. The player's car is
 * looked up by id each time, because it can be replaced or vanish between frames. Despawn ends
 * both a race that ran its course and one that Stop cuts short.
 */
#include "activities/races/CompetitiveRaceCore.h"

#include "activities/races/CompetitiveRaceService.h"
#include "cameras/rig/CameraMover.h"
#include "city_life/bots/BotsService.h"
#include "city_life/population/TrafficTransportService.h"
#include "core/services/FrameSkipper.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/overheads/ActivityWidgets.h"
#include "player/hub/PlayerService.h"
#include "quests/world/QuestFailQueryService.h"
#include "quests/world/QuestNpcService.h"
#include "quests/world/QuestTransportService.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "transport/spawning/PlayerManualSpawnCarService.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"
#include "vehicles/body/Car.h"
#include "world/sound/SoundService.h"

namespace Vantor {

CompetitiveRaceCore::CompetitiveRaceCore(CompetitiveRaceCoreContext context)
    : _context(std::move(context)), _goToPointCore(_context.NavigationLayer, _context.NavigationType, _context.Track->FinishPoint()) {}

Car* CompetitiveRaceCore::PlayerCar() const { return _questTransportService->TryGetTransport(CarId()); }

bool CompetitiveRaceCore::IsBrokenOff() const {
    Car* car = PlayerCar();
    return !IsPlayerInsideCar(car) || Services::Get<CharacterUnitService>().IsDead(_playerService->Player()) ||
           Services::Get<QuestFailQueryService>().IsLostCar(car);
}

// Returns true if the condition ended the wait and false if the race broke off. Breaking off is
// tested first, so it wins when both happen in one frame, and the condition is not evaluated then.
RoutineOf<bool> CompetitiveRaceCore::UntilUnlessBrokenOff(Function<bool()> condition) {
    while (!IsBrokenOff() && !condition()) co_await NextFrame();
    co_return !IsBrokenOff();
}

Routine CompetitiveRaceCore::Start() {
    // Set before anything is placed, so that Stop cleans up from whatever point Start has reached.
    _isSpawned = true;
    for (const auto& point : _context.Track->QuestNpcSpawnPoints()) Services::Get<QuestNpcService>().EnablePoint(*point);
    _context.Track->EnableStartRoot();
    while (!_raceAllowed) co_await NextFrame();
    co_await WaitForPlayer();

    _status = QuestStatus::Running;
    bool isFinished = co_await StartRace();
    if (isFinished) isFinished = co_await CountDown();
    if (isFinished) isFinished = co_await Race();
    if (isFinished) {
        co_await FinishExit();
        _goToPointCore.Complete();
    } else {
        UISystem::Get<UIAnnouncerPanel>().ShowLocalQuestFailed();
    }
    _status = isFinished ? QuestStatus::Completed : QuestStatus::Failed;
    Despawn();
    // Raised last, so listeners find the track cleared and the status already set.
    if (isFinished) Services::Get<CompetitiveRaceService>().RaceCompleted.Raise();
}

// Leaves _status as it was; a race stopped on the way does not turn into a failed one.
void CompetitiveRaceCore::Stop() {
    StopRoutines();
    Despawn();
}

// Before the start

Routine CompetitiveRaceCore::WaitForPlayer() {
    // Tells Despawn that there is a car point to give back. A race stopped before it was allowed
    // never gets here.
    _isCarRequested = true;
    _questTransportService->EnablePoint(CarId(), false, true);
    _questTransportService->EnableAttraction(CarId(), _context.NavigationLayer, _context.NavigationType);
    for (Car* placed = nullptr; !IsPlayerInsideCar(PlayerCar()); co_await NextFrame()) {
        Car* car = PlayerCar();
        // placed holds the car seen in the previous frame. Going from none to A places A, A again
        // does nothing, and a change to B, directly or through a frame without a car, places B.
        if (std::exchange(placed, car) != car && car) // the first car, or the replacement of a wrecked one
            co_await PlaceOnStartLine(car);
        else if (car && IsPlayerInCar())
            car->DisableBase(Car::DisableType::WithFullStop); // another car must not push it off the line
        else if (car)
            car->EnableBase();
    }
    _questTransportService->DisableAttraction(CarId());
}

Routine CompetitiveRaceCore::PlaceOnStartLine(Ref<Car> car) {
    constexpr float clearRadius = 5; // m; the car that the player came in may stand there, or that of a race that was broken off
    Pose start = _context.Track->PlayerInitialPivot().GetPose();
    // Nothing is cleared while the player sits in a car, since that car could be among those
    // removed.
    if (!IsPlayerInCar()) ClearOfCars(start.Position, clearRadius);
    // Sets the pose in passes 0 and 2 and only stops the car in pass 1, with waits of 1, 1 and 5
    // frames. If another car takes over the id meanwhile, the loop ends and WaitForPlayer places
    // that one.
    for (int frame = 0; frame < 3 && PlayerCar() == car.Get(); ++frame) {
        car->DisableBase(Car::DisableType::WithFullStop);
        if (frame != 1) car->BaseTransform().SetPose(start);
        car->StopRigidBody();
        co_await Frames(frame < 2 ? 1 : 5);
    }
}

// Every car but the race car: traffic, stolen and parked ones, quest cars and the player's own.
void CompetitiveRaceCore::ClearOfCars(Vector3 center, float radius) {
    Services::Get<PlayerManualSpawnCarService>().DestroyTransportInCircle(center, radius);
    Services::Get<TrafficTransportService>().DestroyTransportInCircle(center, radius);
    _questTransportService->DestroyTransportInCircle(center, radius, CarId());
}

RoutineOf<bool> CompetitiveRaceCore::StartRace() {
    constexpr float destroyRadius = 30, startLineRadius = 12; // m
    CompetitiveRaceTrack& track = *_context.Track;
    TransportSpawnSystem& spawner = _context.TransportSpawnSystem;
    // Lifts the stop that held the car on the line; from here on the locked controls keep the
    // player from driving off.
    PlayerCar()->EnableBase();
    SetControlsLocked(true);
    ClearOfCars(track.PlayerTransport().Position(), destroyRadius);
    ClearOfCars(track.PlayerInitialPivot().Position(), startLineRadius);
    track.EnableBorders();
    _questTransportService->UnblockCar(CarId());
    // All points are added before the first wait, so the rivals can spawn side by side and the
    // loop below takes about as long as the slowest.
    for (const EnemyBindings& binding : track.EnemyPoints()) spawner.AddPoint(*binding.SpawnPoint, false, true);
    for (const EnemyBindings& binding : track.EnemyPoints()) {
        if (!co_await UntilUnlessBrokenOff([&] { return spawner.HasSpawnedTransport(*binding.SpawnPoint); })) co_return false;
        AddRival(binding, *spawner.TryGetSpawnedTransport(*binding.SpawnPoint));
    }
    co_return true;
}

void CompetitiveRaceCore::AddRival(const EnemyBindings& binding, Car& car) {
    auto behaviour = std::make_unique<RaceCarControlBehaviour>(car);
    // Sends the rival to its place on the start line; CountDown waits for the end of this path.
    behaviour->SetTargetPoint(binding.StartTargetPoint->Position(), false);
    Rival& rival = _rivals.emplace_back();
    rival.Point = binding.SpawnPoint;
    rival.Car = car;
    // A plain pointer to what the controller owns after the move below. It must be taken before
    // the move, which empties the unique_ptr, and holds only as long as the controller lives.
    rival.Behaviour = behaviour.get();
    rival.Controller = Make<CarFsmController>(_context.Config.CarFsmControllerConfig, std::move(behaviour));
    _transportService->SetControls(car, *rival.Controller, false);

    BotStatusBar& bar = Clone(*Content::Only<BotAssets>().StatusBarPrefab, &car.HealthBarTransform());
    bar.SetState(1, Services::Get<BotsService>().GenerateNickname(), GetRankIcon(0));
    rival.StatusBar = bar.GetObject();
    _transportService->UnblockCar(car);
}

RoutineOf<bool> CompetitiveRaceCore::CountDown() {
    constexpr float lineUpPatience = 8, pause = 0.5f; // s; a rival that is held up starts from where it stands
    double until = Clock::Time() + lineUpPatience;
    auto isReady = [&] {
        // A rival without a car counts as lined up, or its loss would hold the start until the
        // time is over.
        bool areLinedUp = std::ranges::all_of(_rivals, [](const Rival& rival) { return !rival.Car || rival.Behaviour->PathCompleted(); });
        // The time limit excuses only the rivals. After 8 s a rival still on its way no longer
        // matters, but the camera must have arrived in any case.
        return Services::Get<CameraMover>().IsCarCameraLerpCompleted() && (areLinedUp || Clock::Time() > until);
    };
    if (!co_await UntilUnlessBrokenOff(isReady)) co_return false;
    _goToPointCore.StartRace();
    // Nobody watches for a break-off during this pause; the wait at the end of the method notices
    // it.
    co_await Seconds(pause);
    auto playSound = [&config = _context.Config](bool isLast) {
        Services::Get<SoundService>().PlayAudioClipNonSpatial(isLast ? config.GoSound : config.CountSound);
    };
    // Runs as a routine of its own so that a break-off can be noticed while it counts. The Undo
    // then stops it, as it does when this routine itself is stopped.
    RoutineHandle countdown = StartRoutine(UISystem::Get<UIRaceWidget>().TimerRoutine(playSound));
    Undo ends([countdown] { countdown.Stop(); });
    co_return co_await UntilUnlessBrokenOff([&] { return !countdown.IsRunning(); });
}

void CompetitiveRaceCore::SetControlsLocked(bool isLocked) {
    // Unlocking replaces the held Undo with an empty one, which gives the controls back. Despawn
    // can therefore unlock whether or not they were locked.
    _lockedControls = isLocked ? _playerService->ActivateCarControlsRelease(false) : Undo();
}

// The race

RoutineOf<bool> CompetitiveRaceCore::Race() {
    constexpr float speedPeriod = 3; // s
    constexpr float catchUpMultiplier = 3, leastMultiplier = 0.8f;
    SetControlsLocked(false);
    UISystem::Get<UIRaceWidget>().SetPlace(1); // not the place of the last race
    UISystem::Get<UIRaceWidget>().ShowPlace();
    // The rivals had only their places on the start line as targets; now they all head for the
    // finish.
    for (Rival& rival : _rivals) rival.Behaviour->SetTargetPoint(_goToPointCore.Position(), true);
    FrameSkipper placeSkipper;
    Vector3 lastPosition = PlayerCar()->GetPosition(); // at a low frame rate the car moves further in a frame than the gate is deep
    for (float speedTimer = speedPeriod; !IsBrokenOff(); co_await NextFrame()) {
        Vector3 position = PlayerCar()->GetPosition();
        if (_goToPointCore.IsGatePassed(std::exchange(lastPosition, position), position)) co_return true;
        if (placeSkipper.IncrementAndCheck(5)) UpdatePlayerPlace();
        // Starts full, so the first change of speed comes 3 s into the race and the next ones
        // about 3 s apart.
        if ((speedTimer -= Clock::Delta()) >= 0) continue;
        speedTimer = speedPeriod;
        // While the player leads, every rival gets the factor 3. Otherwise each draws its own
        // between 0.8 and 1, so they do not all get the same.
        for (Rival& rival : _rivals)
            rival.Behaviour->SetReturnSpeedMultiplier(_playerPlace == 1 ? catchUpMultiplier : GameRandom().Between(leastMultiplier, 1));
    }
    co_return false;
}

// The place is one plus the rivals ahead. With 400 m left for the player and 350 m, 500 m and a
// lost car among the rivals, only the first counts and the place is 2.
void CompetitiveRaceCore::UpdatePlayerPlace() {
    constexpr float finishDistance = 5; // m
    float playerLength = GetRoadPathLength(*PlayerCar(), _goToPointCore.Position());
    int place = 1;
    for (Rival& rival : _rivals) {
        // Infinity keeps a lost car from counting as ahead. It also spares finished rivals the
        // path query, as IsFinished is never taken back here and counts them below even if their
        // car is gone.
        float length = rival.Car && !rival.IsFinished ? rival.Behaviour->GetPathLength() : INFINITY;
        rival.IsFinished |= length < finishDistance || (rival.Car && rival.Behaviour->PathCompleted());
        place += rival.IsFinished || length < playerLength;
    }
    if (std::exchange(_playerPlace, place) != place) UISystem::Get<UIRaceWidget>().SetPlace(place);
}

// Positive when the player is ahead: 300 m left against 350 m for the best rival gives 50. A
// finished rival counts as 0 m left, and with no rival car remaining the result is infinite.
float CompetitiveRaceCore::GetLead() const {
    float best = INFINITY;
    for (const Rival& rival : _rivals)
        if (rival.Car) best = std::min(best, rival.IsFinished ? 0 : rival.Behaviour->GetPathLength());
    return PlayerCar() ? best - GetRoadPathLength(*PlayerCar(), _goToPointCore.Position()) : 0;
}

int CompetitiveRaceCore::CountArrivedRivals() const { return int(std::ranges::count_if(_rivals, &Rival::IsFinished)); }

// The player gets out also if the car did not stop in time.
Routine CompetitiveRaceCore::FinishExit() {
    auto& seats = Services::Get<CharacterTransportService>();
    // The callback may come after this object is gone, so it holds a Ref and checks it instead of
    // capturing this.
    auto onEnd = [core = Ref<CompetitiveRaceCore>(*this)] {
        if (core) core->_hasCarStopped = true;
    };
    _transportService->ForceStop(*PlayerCar(), onEnd, onEnd);
    bool isSeated = co_await UntilUnlessBrokenOff([this] { return _hasCarStopped; });
    // No exit is ordered if the player is already out or on the way out.
    if (isSeated && !seats.IsTransitioning(_playerService->Player())) seats.Exit(_playerService->Player());
    // Despawn gives up the quest car next, so the player must have finished getting out.
    co_await Until([&] { return !seats.IsTransitioning(_playerService->Player()); });
}

// After the end

void CompetitiveRaceCore::ReleaseRival(const ITransportSpawnPoint& point) {
    for (Rival& rival : _rivals) {
        // A rival already released has no car and is passed over, so a second call for the same
        // point does nothing.
        if (rival.Point.Get() != &point || !rival.Car) continue;
        _transportService->RemoveControls(*rival.Car);
        rival.StatusBar->Destroy();
        rival.Car = nullptr;
    }
}

void CompetitiveRaceCore::Despawn() {
    // Start calls this at its end and Stop may follow; only the first call after a start clears
    // up.
    if (!std::exchange(_isSpawned, false)) return;
    CompetitiveRaceTrack& track = *_context.Track;
    SetControlsLocked(false);
    _goToPointCore.Stop();
    for (const EnemyBindings& binding : track.EnemyPoints()) {
        // Controls and status bar come off while the car still exists; the next line destroys it.
        ReleaseRival(*binding.SpawnPoint);
        _context.TransportSpawnSystem.ForceDestroy(*binding.SpawnPoint);
        _context.TransportSpawnSystem.RemovePoint(*binding.SpawnPoint);
    }
    if (_isCarRequested) {
        // The race may end while the car is still held on the start line, so the hold is lifted
        // before the point is given up.
        if (Car* car = PlayerCar()) car->EnableBase();
        _questTransportService->DisableAttraction(CarId());
        _questTransportService->DisablePoint(CarId(), false, true);
    }
    _questTransportService->ReturnClearedCars();
    track.DisableBorders();
    track.DisableStartRoot();
    UISystem::Get<UIRaceWidget>().HidePlace();
    for (const auto& point : track.QuestNpcSpawnPoints()) Services::Get<QuestNpcService>().DisablePoint(*point);
}

} // namespace Vantor
