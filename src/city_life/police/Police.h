#pragma once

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

// Turns the alarm on when the player begins to throw a driver out of a car in sight of it.
class CrimeDetector final : public Component {
public:
    Event<> Detected;
    float RandomChance = 1; // the chance that a theft is noticed
    bool IgnoreObstructions = false;

    void OnEnterStart(const Car& car, const Character& character, bool isPassenger);
    void TriggerAlarm();

    static void Describe(Describer<CrimeDetector>& type) {
        type.Fields<&CrimeDetector::_crimeDetectionRadius, &CrimeDetector::RandomChance, &CrimeDetector::IgnoreObstructions>();
    }

private:
    bool Sees(const Character& character) const;

    float _crimeDetectionRadius = 0; // m
};

// A character who notices car thefts, and shows on the minimap during the alarm.
class Policeman final : public Character {
public:
    CrimeDetector& Detector() const { return *_crimeDetector; }

    bool IsOnDuty() const; // on the street or in a car, and alive

    void OnAlarmStart();

    void OnAlarmEnd() { _marks.SetShown(false); }

    void OnDeath() { _marks.SetShown(false); }

    void OnCreated() override;
    void OnEnabled() override;

    void OnDisabled() override { OnAlarmEnd(); } // also at the wheel: the car has marks of its own

    void OnFrame() override { _marks.UpdateColors(); }

    static void Describe(Describer<Policeman>& type) { type.Base<Character>().Fields<&Policeman::_crimeDetector, &Policeman::_marks>(); }

private:
    Ref<CrimeDetector> _crimeDetector;
    PoliceMarks _marks;
};

// Makes the Car on the same object a police car: marked on the minimap while a policeman drives it, with lights for the alarm.
class PoliceCar final : public Component {
public:
    void OnCollided(const Car& other, bool otherIsReason);

    void OnAlarmEnable();
    void OnAlarmDisable();

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnEnabled() override;

    void OnDisabled() override { OnAlarmDisable(); }

    static void Describe(Describer<PoliceCar>& type) { type.Fields<&PoliceCar::_marks>().Optional<&PoliceCar::_policeVFX>(); }

private:
    Policeman* TryGetPoliceman() const; // at the wheel

    PoliceMarks _marks;
    Ref<ParticleEffect> _policeVFX;
};

} // namespace Vantor
