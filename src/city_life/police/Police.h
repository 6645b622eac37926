#pragma once

#include "platform/sound/Sound.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "units/character/Character.h"

// Policemen and their cars. Both need a PoliceSystem in the level.
namespace Vantor {

class Car;

// The two marks on the minimap. During the alarm they blink against the minimap's own flashing.
struct PoliceMarks {
    Ref<SpriteRenderer> MinimapIcon, MinimapIcon2;
    Color RedIcon, BlueIcon, RedIcon2, BlueIcon2;

    void SetShown(bool isShown) const;
    void UpdateColors() const;
};

// Turns the alarm on when the player throws a driver out of a car in sight of it.
class CrimeDetector final : public Component {
public:
    Event<> Detected;
    float RandomChance = 1; // the chance that a theft is noticed
    bool IgnoreObstructions = false;

    void OnEnterStart(const Car& car, const Character& character, bool isPassenger); // watches the car if the player is robbing its driver
    void OnEntered(const Car& car, const Character& character); // raises the alarm if the theft was in sight when it began or ended
    void TriggerAlarm();

    static void Describe(Describer<CrimeDetector>& type) {
        type.Fields<&CrimeDetector::_crimeDetectionRadius, &CrimeDetector::RandomChance, &CrimeDetector::IgnoreObstructions>();
    }

private:
    bool Sees(const Character& character) const;

    float _crimeDetectionRadius = 0; // m
    Ref<const Car> _watchedCar;
    bool _hasSeenPlayer = false; // when the player began to rob it
};

// A character who notices car thefts, and shows on the minimap during the alarm.
class Policeman final : public Character {
public:
    CrimeDetector& Detector() const { return *_crimeDetector; }

    bool IsOnDuty() const; // on the street or in a car, and alive

    void Shout(std::string_view words); // with a whistle

    void OnAlarmStart();

    void OnAlarmEnd() { _marks.SetShown(false); }

    void OnDeath() { _marks.SetShown(false); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override; // also at the wheel: the car has marks of its own

    void OnFrame() override { _marks.UpdateColors(); }

    static void Describe(Describer<Policeman>& type) {
        type.Base<Character>().Fields<&Policeman::_crimeDetector, &Policeman::_marks, &Policeman::_whistle>();
    }

private:
    Routine ShoutRoutine(std::string words);

    Ref<CrimeDetector> _crimeDetector;
    PoliceMarks _marks;
    Ref<SoundSource> _whistle;
    RoutineHandle _shout;
};

// Makes the Car on the same object a police car: marked on the minimap while a policeman drives it, with lights for the alarm.
class PoliceCar final : public Component {
public:
    void OnCollided(const Car& other, bool otherIsReason);

    void OnStarted() override;
    void OnFrame() override;

    void OnDisabled() override { SetSignalling(false); }

    static void Describe(Describer<PoliceCar>& type) {
        type.Fields<&PoliceCar::_marks>().Optional<&PoliceCar::_policeVFX, &PoliceCar::_siren>();
    }

private:
    Policeman* TryGetPoliceman() const; // at the wheel
    void SetSignalling(bool isSignalling);

    PoliceMarks _marks;
    Ref<ParticleEffect> _policeVFX;
    Ref<SoundSource> _siren;
    bool _isSignalling = false;
};

} // namespace Vantor
