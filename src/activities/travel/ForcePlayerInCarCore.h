#pragma once

#include "core/Core.h"
#include "navigation/guidance/NavigationLayer.h"
#include "quests/steps/Segment.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/feedback/NavigationType.h"

namespace Vantor {

Undo OutlineCar(const NavigationLayer& layer, NavigationType type, Car& car); // until the result is dropped

// Leads the player into one particular car. Its owner runs `RunQuestCarRoutine` and reads `ResultStatus`.
class BoardingCore : public Owner {
public:
    QuestStatus ResultStatus = QuestStatus::Standby;

    virtual Car* TryGetCar() const = 0;
    virtual bool ShouldFail(const Car* car) const; // the player is dead or the car is lost

    bool IsPlayerInsideCar() const { return Vantor::IsPlayerInsideCar(TryGetCar()); }

    bool IsPlayerAutoRunningToTransport(const Car* car) const;

    Routine RunQuestCarRoutine();
    Routine WaitToEnter(Ref<Car> targetCar); // also completes when a run to the car is given up
    void SetCarAttractionActive(bool active);

    void Stop() { SetCarAttractionActive(false); }

protected:
    BoardingCore(NavigationLayer layer, NavigationType type) : _navigationLayer(std::move(layer)), _navigationType(type) {}

    virtual bool IsCarExpected() const { return false; } // the car is missing now, but will be spawned

    virtual void ShowAttraction(bool isShown) = 0;

    NavigationLayer _navigationLayer;
    NavigationType _navigationType;

private:
    bool _isCarAttractionActive = false;
};

// Leads the player into a given car.
class ForcePlayerInCarCore final : public BoardingCore {
public:
    ForcePlayerInCarCore(Car& car, NavigationLayer layer, NavigationType type);

    Car* TryGetCar() const override { return _car.Get(); }

private:
    void ShowAttraction(bool isShown) override;

    Ref<Car> _car;
};

// Leads the player into the quest car of a spawn point. The car may not exist yet.
class ForcePlayerInQuestCarCore final : public BoardingCore {
public:
    ForcePlayerInQuestCarCore(std::string id, NavigationLayer layer, NavigationType type)
        : BoardingCore(std::move(layer), type), _id(std::move(id)) {}

    Car* TryGetCar() const override;
    bool ShouldFail(const Car* car) const override;

    bool IsPlayerInsideQuestCar() const { return IsPlayerInsideCar(); } // not used in this city

private:
    bool IsCarExpected() const override { return !TryGetCar(); }

    void ShowAttraction(bool isShown) override;

    std::string _id;
};

// Requests a quest car and waits until the player drives it. It never fails: its owner watches for death and loss.
class SitInQuestCarStep final : public Owner {
public:
    SitInQuestCarStep(NavigationLayer layer, NavigationType type) : _navigationLayer(std::move(layer)), _navigationType(type) {}

    Ref<Car> QuestCar; // set when the wait ends

    Routine WaitTillPlayerSitQuestCar(std::string carQuestPointId, bool needHack, bool isPassengerThrowAllowed);
    void Stop(const std::string& carQuestPointId); // the car stays requested

private:
    NavigationLayer _navigationLayer;
    NavigationType _navigationType;
};

} // namespace Vantor
