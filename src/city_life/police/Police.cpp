#include "city_life/police/Police.h"

#include "city_life/police/PoliceSystem.h"
#include "core/random/RandomExtensions.h"
#include "core/utility/LayerMasks.h"
#include "hud/minimap/UIMinimap.h"
#include "platform/physics/Physics.h"
#include "player/hub/Player.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "vehicles/body/Car.h"

namespace Vantor {

bool PoliceSystem::Obstructed(Vector3 positionTo, Vector3 positionFrom, float shortBy) {
    float length = Distance(positionTo, positionFrom) - shortBy;
    return length > 0 && Physics::CastRay({positionFrom, positionTo - positionFrom}, length, LayerMasks::Obstacles);
}

void PoliceMarks::SetShown(bool isShown) const {
    MinimapIcon->SetEnabled(isShown);
    MinimapIcon2->SetEnabled(isShown);
}

void PoliceMarks::UpdateColors() const {
    bool isBlue = !Services::Get<PoliceSystem>().Alarmed() || UISystem::Get<UIMinimap>().IsPoliceRed();
    MinimapIcon->Tint = isBlue ? BlueIcon : RedIcon;
    MinimapIcon2->Tint = isBlue ? BlueIcon2 : RedIcon2;
}

void CrimeDetector::OnAddCar(Car& car) {
    Services::Get<CharacterTransportService>().CarEntering.Subscribe(
        *this, [this, watched = Ref(car)](const TransportEnterEventArgs& entry) {
            if (&entry.Car == watched.Get()) OnEnterStart(entry.Car, entry.Character, entry.IsPassengerPlace);
        });
}

void CrimeDetector::OnEnterStart(const Car& car, const Character& character, bool isPassenger) {
    constexpr float shortOfPlayer = 2; // m
    if (isPassenger || (RandomChance < 1 && GameRandom().Between(0, 1) > RandomChance)) return;
    if (&character != &Services::Get<Player>() || !Services::Get<CharacterTransportService>().HasDriver(car)) return;
    Vector3 position = GetObject().Position();
    if (Distance(character.Position(), position) >= _crimeDetectionRadius) return;
    if (!IgnoreObstructions && PoliceSystem::Obstructed(character.Position(), position, shortOfPlayer)) return;
    StartRoutine([this]() -> Routine {
        co_await NextFrame();
        TriggerAlarm();
    });
}

void CrimeDetector::TriggerAlarm() {
    Services::Get<PoliceSystem>().EnableAlarm();
    Detected.Raise();
}

void Policeman::OnCreated() {
    Services::Get<PoliceSystem>().AlarmEnabled.Subscribe(*this, [this] { _marks.SetShown(true); });
}

void Policeman::OnEnabled() { _marks.SetShown(Services::Get<PoliceSystem>().Alarmed()); }

void PoliceCar::OnStarted() {
    auto& police = Services::Get<PoliceSystem>();
    police.AlarmEnabled.Subscribe(*this, &PoliceCar::OnAlarmEnable);
    if (police.Alarmed()) OnAlarmEnable();
}

void PoliceCar::OnAlarmEnable() {
    if (Services::Get<CharacterTransportService>().TryGetPlayerCar() == &GetObject().Get<Car>()) return;
    if (_policeVFX) _policeVFX->Play();
    if (_siren) _siren->Play();
}

void PoliceCar::OnFrame() {
    bool isManned = dynamic_cast<Policeman*>(Services::Get<CharacterTransportService>().TryGetDriver(GetObject().Get<Car>()));
    _marks.SetShown(isManned);
    if (isManned) _marks.UpdateColors();
}

void PoliceCar::OnCollided(const Car& other, bool otherIsReason) {
    if (otherIsReason && Services::Get<CharacterTransportService>().TryGetPlayerCar() == &other)
        Services::Get<PoliceSystem>().EnableAlarm();
}

} // namespace Vantor
