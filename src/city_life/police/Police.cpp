/*
 * Keeps one alarm for the level and shows it through police marks and car lights. It starts when a
 * policeman notices the player taking an occupied car, or when the player rams a police car driven
 * by a policeman. PoliceSystem holds the flag and raises an event on each change, and policemen
 * and their cars react to these events; those enabled midway read the flag themselves. A routine
 * ends the alarm once the player has stayed unseen long enough or has died.
 */
#include "city_life/police/Police.h"

#include "city_life/police/PoliceSystem.h"
#include "core/random/RandomExtensions.h"
#include "core/services/Delay.h"
#include "core/utility/LayerMasks.h"
#include "hud/minimap/UIMinimap.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Scenes.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

// The alarm

void PoliceSystem::EnableAlarm() {
    // The exchange returns the old value, so another crime during the alarm neither raises the
    // event again nor resets the unseen time.
    if (std::exchange(_alarmed, true)) return;
    // DisableAlarm leaves the routine running, so one from an alarm ended elsewhere may still be
    // waiting. Its old count could end the new alarm too early.
    StopRoutines();
    StartRoutine(AlarmRoutine());
    AlarmEnabled.Raise();
}

void PoliceSystem::DisableAlarm() {
    if (std::exchange(_alarmed, false)) AlarmDisabled.Raise();
}

Routine PoliceSystem::AlarmRoutine() {
    constexpr float step = 0.5f; // s
    // The count grows by one step for each check without a sighting, and a sighting puts it back
    // to 0. With a limit of 2 s, four unseen checks in a row end the alarm.
    for (float unseen = 0; unseen < _chaseOffTime; unseen = IsPlayerSeen() ? 0 : unseen + step) {
        co_await Seconds(step);
        if (Services::Get<CharacterUnitService>().IsDead(Services::Get<Player>())) break;
    }
    DisableAlarm();
}

bool PoliceSystem::IsPlayerSeen() const {
    Vector3 player = Services::Get<Player>().Position();
    return std::ranges::any_of(Scenes::FindAll<Policeman>(Inactive::Skip), [&](const Policeman* policeman) {
        Vector3 from = policeman->Position();
        // The ray comes last, so it is cast only for policemen on duty and within range.
        return policeman->IsOnDuty() && Distance(from, player) < _chaseOffDistance && !Obstructed(player, from);
    });
}

bool PoliceSystem::Obstructed(Vector3 positionTo, Vector3 positionFrom, float shortBy) {
    // The ray starts at the watcher and ends `shortBy` metres before the target, which keeps
    // things right beside the target from blocking the view. At 10 m with 2 m off it covers 8 m;
    // at 2 m or less nothing obstructs.
    float length = Distance(positionTo, positionFrom) - shortBy;
    return length > 0 && Physics::CastRay({positionFrom, positionTo - positionFrom}, length, LayerMasks::Obstacles);
}

void PoliceMarks::SetShown(bool isShown) const {
    MinimapIcon->SetEnabled(isShown);
    MinimapIcon2->SetEnabled(isShown);
}

void PoliceMarks::UpdateColors() const {
    // Outside the alarm the marks stay blue. During it they are blue exactly while the minimap is
    // red, so the two alternate.
    bool isBlue = !Services::Get<PoliceSystem>().Alarmed() || UISystem::Get<UIMinimap>().IsPoliceRed();
    MinimapIcon->Tint = isBlue ? BlueIcon : RedIcon;
    MinimapIcon2->Tint = isBlue ? BlueIcon2 : RedIcon2;
}

void CrimeDetector::OnEnterStart(const Car& car, const Character& character, bool isPassenger) {
    // A chance of 1 skips the draw altogether. With 0.3, a draw of 0.5 lets the theft go
    // unnoticed.
    if (isPassenger || (RandomChance < 1 && GameRandom().Between(0, 1) > RandomChance)) return;
    // Taking an empty car is no crime here, so this has to be asked while the driver is still
    // seated.
    if (&character != &Services::Get<Player>() || !Services::Get<CharacterTransportService>().HasDriver(car) || !Sees(character)) return;
    // The delay keeps the alarm's handlers from running inside the entering event, while that
    // entry is still being processed.
    Services::Get<Delay>().AfterFrame(*this, [this] { TriggerAlarm(); });
}

bool CrimeDetector::Sees(const Character& character) const {
    constexpr float shortOfPlayer = 2; // m
    Vector3 player = character.Position(), position = GetObject().Position();
    return Distance(player, position) < _crimeDetectionRadius &&
           (IgnoreObstructions || !PoliceSystem::Obstructed(player, position, shortOfPlayer));
}

void CrimeDetector::TriggerAlarm() {
    Services::Get<PoliceSystem>().EnableAlarm();
    Detected.Raise();
}

// Policemen

bool Policeman::IsOnDuty() const { return IsActiveInTree() && !Services::Get<CharacterUnitService>().TryGetDeathContext(*this); }

void Policeman::OnCreated() {
    auto& police = Services::Get<PoliceSystem>();
    police.AlarmEnabled.Subscribe(*this, &Policeman::OnAlarmStart);
    police.AlarmDisabled.Subscribe(*this, &Policeman::OnAlarmEnd);
    Services::Get<CharacterUnitService>().Died.Subscribe(*this, [this](const Character& dead) {
        if (&dead == this) OnDeath();
    });
    Services::Get<CharacterTransportService>().CarEntering.Subscribe(*this, [this](const TransportEnterEventArgs& entry) {
        if (IsOnDuty()) _crimeDetector->OnEnterStart(entry.Car, entry.Character, entry.IsPassengerPlace);
    });
}

void Policeman::OnEnabled() { Services::Get<PoliceSystem>().Alarmed() ? OnAlarmStart() : OnAlarmEnd(); }

// The event also reaches policemen who are dead or disabled, and their marks must stay hidden.
void Policeman::OnAlarmStart() { _marks.SetShown(IsEnabled() && IsOnDuty()); }

// Their cars

void PoliceCar::OnCreated() {
    auto& police = Services::Get<PoliceSystem>();
    police.AlarmEnabled.Subscribe(*this, &PoliceCar::OnAlarmEnable);
    police.AlarmDisabled.Subscribe(*this, &PoliceCar::OnAlarmDisable);
}

void PoliceCar::OnEnabled() {
    if (Services::Get<PoliceSystem>().Alarmed()) OnAlarmEnable();
}

void PoliceCar::OnAlarmEnable() {
    // A police car that the player is driving keeps its lights off.
    if (_policeVFX && !IsPlayerInsideCar(&GetObject().Get<Car>())) _policeVFX->Play();
}

void PoliceCar::OnAlarmDisable() {
    if (_policeVFX) _policeVFX->Stop();
}

void PoliceCar::OnStarted() {
    GetObject().Get<Car>().CollisionEnter.Subscribe(*this, [this](Car& car, const Contact& contact) {
        constexpr float ramSpeed = 3; // m/s towards this car; slower ones only bump into it
        auto* other = dynamic_cast<Car*>(contact.FindOther<IUnitView>());
        if (!other || !TryGetPoliceman()) return;
        Vector3 toMe = Normalize(Flat(car.GetPosition() - other->GetPosition()));
        // The velocities from before the step are used because the impact has already changed the
        // current ones. `toMe` points at this car, so its own approach is negative along it and
        // gets negated.
        float theirs = Dot(other->BaseBody().VelocityBeforeStep(), toMe), mine = -Dot(car.BaseBody().VelocityBeforeStep(), toMe);
        // The faster approach is to blame, and only above the ramming speed. At 10 m/s against 4
        // the other car is at fault; at 2 m/s against 0 it is not.
        OnCollided(*other, theirs > std::max(mine, ramSpeed));
    });
}

void PoliceCar::OnCollided(const Car& other, bool otherIsReason) {
    if (otherIsReason && IsPlayerInsideCar(&other)) Services::Get<PoliceSystem>().EnableAlarm();
}

Policeman* PoliceCar::TryGetPoliceman() const {
    return dynamic_cast<Policeman*>(Services::Get<CharacterTransportService>().TryGetDriver(GetObject().Get<Car>()));
}

void PoliceCar::OnFrame() {
    // The driver can get in or out at any moment, so the marks are matched to the seat each frame
    // rather than to the alarm.
    bool isManned = TryGetPoliceman();
    _marks.SetShown(isManned);
    if (isManned) _marks.UpdateColors();
}

} // namespace Vantor
