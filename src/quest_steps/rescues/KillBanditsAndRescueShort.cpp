/*
 * Plays a rescue as repeated attempts: the fight, the untying, a one-time presentation, the
 * boarding of a quest car and the drive. Run loops over Attempt and cleans up between tries, so a
 * lost car or an uncompleted drive leads back to a held member instead of a failed step. The
 * member core and the drive core belong to one attempt and are dropped in EndAttempt, which Stop
 * uses too. The quest line sees _status, except while _isBoarding hands the question to the member
 * core.
 */
#include "quest_steps/rescues/KillBanditsAndRescueShort.h"

#include "cameras/scripted/CameraAnchorService.h"
#include "navigation/guidance/GuidanceMark.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationService.h"
#include "player/hub/PlayerService.h"
#include "player/vehicles/PlayerCarEnterer.h"
#include "quest_steps/passengers/ReleaseQuestCar.h"
#include "quest_steps/travel/FadeCar.h"
#include "quests/hud/QuestViewModel.h"
#include "quests/world/QuestFailQueryService.h"
#include "quests/world/QuestNpcService.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "transport/spawning/PlayerManualSpawnCarService.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"

namespace Vantor {

// Needs _memberCore whenever _isBoarding is true, which is why EndAttempt clears the flag before
// it drops the core.
QuestStatus KillBanditsAndRescueShort::GetStatus() const { return _isBoarding ? _memberCore->ResultStatus : _status; }

// Routines stop first, so that none resumes on cores that EndAttempt has dropped. The fade is
// undone last, so the car does not show again before its point is disabled.
void KillBanditsAndRescueShort::Stop() {
    StopRoutines();
    EndAttempt();
    _status = QuestStatus::Standby;
    Services::Get<QuestTransportService>().DisablePoint(_config.CarSpawnPointId, true, false);
    _fadedCar.Now();
}

// Runs after a failed try, after success and from Stop, so it has to cope with cores that are not
// made yet or already gone.
void KillBanditsAndRescueShort::EndAttempt() {
    _isBoarding = false;
    if (_driveCore) _driveCore->Stop();
    if (_memberCore) _memberCore->Stop();
    _driveCore = nullptr;
    _memberCore = nullptr;
    _noOwnCar.Now();
    Services::Get<PlayerService>().CarEnterer().ResetAvailableToInteractCars();
}

void KillBanditsAndRescueShort::ShowRow(const std::string& title) {
    _context.Model->SetTitle(title);
    _context.Model->QuestText = _config.Description;
}

Routine KillBanditsAndRescueShort::Run() {
    while (!co_await Attempt()) {
        // The old car is released as well, so that the next attempt can wait for a new one at the
        // same spawn point.
        EndAttempt();
        ReleaseQuestCar(_config.CarSpawnPointId);
    }
    auto& cars = Services::Get<QuestTransportService>();
    Car* car = cars.TryGetTransport(_config.CarSpawnPointId);
    if (car) Services::Get<TransportService>().SetCarAvailableToSeat(*car, false); // it would vanish under the driver
    _memberCore->RunOutCar(car);
    co_await Seconds(1);
    while (_memberCore->Passenger()) co_await NextFrame();
    // Looks the car up again, because frames have passed and the pointer from above may be stale.
    // The Undo goes into a field since the fade must outlast this routine.
    _fadedCar = co_await FadeCarAfter(_config.UnloadPassengerDelay, cars.TryGetTransport(_config.CarSpawnPointId));
    EndAttempt();
    _status = QuestStatus::Completed;
}

RoutineOf<bool> KillBanditsAndRescueShort::Attempt() {
    // A new core puts the member back into captivity. It spawns in its own routine, so that goes
    // on during the fight.
    _memberCore = Make<RescueMemberCore>(_config.NpcSpawnPointId, _config.RescueTeamConfig, _config.LoadDistance, _config.MinCarSpeed,
        _config.UnloadPassengerDelay, _config.RemovePassengerDelayOnPoint);
    _memberCore->Run();
    ShowRow(_config.Title);
    // On a second try the fight is already completed and this does not wait. The fight also gets
    // the row's model, hence ShowRow again afterwards.
    co_await FightForCaptiveRoutine(_config.Id, _context);

    ShowRow(_config.Title);
    co_await FreeMember();
    auto& ownCar = Services::Get<PlayerManualSpawnCarService>();
    // Kept in a field, because the player's own car must stay unavailable through the boarding and
    // the drive. EndAttempt lifts this.
    _noOwnCar = ownCar.Deactivate();
    ownCar.DestroyPlayerCar();
    if (!_wasPresented) co_await PresentMember();

    _isBoarding = true;
    if (!co_await BringMemberToCar()) co_return false;

    _isBoarding = false;
    _context.Model->SetTitle(_config.FinalDescription);
    Services::Get<QuestTransportService>().UnblockCar(_config.CarSpawnPointId);
    // The last argument is the one that KillBanditsAndRescue fills from ExitFromCarOnComplete;
    // here it is fixed to true.
    _driveCore = Make<GoToPointByQuestCarCore>(
        _config.CarSpawnPointId, _context.Layer, _context.Type, _config.FinalPointPosition, FromEuler(_config.FinalPointRotation), true);
    co_await _driveCore->GoToRoutine();
    StopRescueActivity(_context, _config.Id);
    co_return _driveCore->ResultStatus == QuestStatus::Completed;
}

Routine KillBanditsAndRescueShort::FreeMember() {
    Vector3 place = _memberCore->NpcPosition();
    NavigationPointerView& pointer = Services::Get<NavigationService>().InstantiateWalkAreaPointer(_context.Layer, _context.Type, place);
    Undo keepsPointer = KeepRescuePointer(pointer);
    GuidanceMark standIn; // marks the place until the member's level part has loaded
    // Covers a stop during the wait below. It also runs if the member had already spawned, on a
    // mark that never started guiding.
    Undo removesStandIn([&standIn] { standIn.Remove(); });
    if (!_memberCore->HasNpc()) {
        standIn = GuidanceMark(_context.Layer, "NpcTarget", place);
        standIn.StartGuiding(_context.Type, true, true);
    }
    co_await pointer.ShowRoutine();
    while (!_memberCore->HasNpc()) co_await NextFrame();
    removesStandIn.Now();

    co_await UntieCaptiveRoutine(_memberCore->Passenger(), _context, _config.FreeDistance, true);
    _memberCore->SetFree();
    _context.Model->QuestText = _config.Description;
}

Routine KillBanditsAndRescueShort::PresentMember() {
    Undo stick = TakeStickAway();
    Undo holds = Services::Get<PlayerService>().Disable();
    co_await Seconds(1);
    const NpcPresentationConfig& card = _config.NpcPresentationConfig;
    Character& member = *_memberCore->Passenger();
    if (Services::Get<CameraAnchorService>().CanStartMagnifierLook()) // a presentation would give control back to a dead player
        co_await Services::Get<QuestNpcService>().PresentNpc(
            member.GetObject(), member.Animator(), card.Name, card.SubTitle, card.Duration);
    // Set even if the look could not start, and cleared nowhere, so a later attempt goes straight
    // on to the car.
    _wasPresented = true;
}

// Checks once a frame until the player has sat down and the member sits. The marks and holds are
// locals, so they are lifted on success, on failure and on a stop.
RoutineOf<bool> KillBanditsAndRescueShort::BringMemberToCar() {
    auto& cars = Services::Get<QuestTransportService>();
    auto& player = Services::Get<PlayerService>();
    const std::string& id = _config.CarSpawnPointId;
    cars.EnablePoint(id, false, false);
    co_await Until([&] { return cars.TryGetTransport(id) != nullptr; });

    Ref<Car> car = cars.GetTransport(id);
    player.CarEnterer().AddAvailableToInteractCar(*car);
    _context.Model->SetTitle(_config.RescueDescription);
    _context.Model->HeaderElementModel.reset();
    Undo pointer = KeepRescuePointer(
        Services::Get<NavigationService>().InstantiateObjectPointer(_context.Layer, _context.Type, car->CenterBottomPivot().Position()));
    Undo outline = OutlineCar(_context.Layer, _context.Type, *car);
    Undo target = MarkRescueTarget(_context, car->CenterBottomPivot());
    std::array<Undo, 3> holds;

    const Character& member = *_memberCore->Passenger();
    for (bool wasPlayerSeated = false, isSent = false, isHeld = false;; co_await NextFrame()) {
        if (cars.TryGetTransport(id) != car.Get() || Services::Get<QuestFailQueryService>().ShouldFailQuestCar(player.Player(), car.Get()))
            co_return false;
        bool isMemberSeated = Services::Get<CharacterTransportService>().HasTransport(member);
        // wasPlayerSeated is set further down, so success comes at the earliest one frame after
        // the player is first seen inside.
        if (wasPlayerSeated && isMemberSeated) co_return true;

        if (IsPlayerInsideCar(car.Get())) {
            wasPlayerSeated = true;
            for (Undo* mark : {&outline, &target, &pointer}) mark->Now();
            // Hold the player only while the member is on the way: a member left behind would never arrive.
            if (isSent && !isMemberSeated && !std::exchange(isHeld, true))
                holds = {player.SetTransportExitAllowed(false), player.ActivateCarControlsRelease(true), TakeStickAway()};
        }
        // The comparison is strict: at 7.9 m the member is sent, at exactly 8 m not yet. A player
        // who already sits is held from the next frame on, as that check comes first.
        if (!isSent && Distance(member.Position(), car->CenterBottomPivot().Position()) < RescueBoardingDistance) {
            isSent = true;
            _memberCore->SitInTargetCar(*car);
            // Not awaited, so the loop keeps watching the car while the member runs.
            StartRoutine(_memberCore->RunToCar(car));
        }
    }
}

} // namespace Vantor
