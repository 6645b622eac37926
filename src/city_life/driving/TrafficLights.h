#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// One signal: its two lamps, and the box in which it stops the cars that head its way.
class TrafficLightLogic {
public:
    bool CanMove() const { return _canMove; }

    void SetCanMove(bool canMove);
    bool IsInStopBox(Vector3 position) const;
    bool IsMoveProhibited(Vector3 position, Vector3 direction) const;

    const Object& Point() const { return *_point; }

    static void Describe(Describer<TrafficLightLogic>& type) {
        type.Fields<&TrafficLightLogic::_redLight, &TrafficLightLogic::_greenLight, &TrafficLightLogic::_point>();
    }

private:
    Ref<Object> _redLight, _greenLight;
    Ref<Object> _point; // the box's middle. Its scale is half the size along the world's x and z, its forward the governed direction
    bool _canMove = false;
};

// What both kinds of light share: a cycle that TrafficLightService starts, and that goes on when the light is switched on again.
class TrafficLight : public Component {
public:
    void Init();
    void OnEnabled() override;

    virtual void AddLogics(std::vector<const TrafficLightLogic*>& logics) const = 0;

protected:
    virtual Routine Cycle() = 0;

private:
    RoutineHandle _cycle;
    bool _isInitted = false;
};

// Alternates between green and red.
class TrafficLightSingle final : public TrafficLight {
public:
    void AddLogics(std::vector<const TrafficLightLogic*>& logics) const override { logics.push_back(&_lightLogic); }

    static void Describe(Describer<TrafficLightSingle>& type) {
        type.Fields<&TrafficLightSingle::_redTime, &TrafficLightSingle::_greenTime, &TrafficLightSingle::_lightLogic>();
    }

private:
    Routine Cycle() override;

    float _redTime = 0, _greenTime = 0; // s
    TrafficLightLogic _lightLogic;
};

// Gives green to one direction of a crossing at a time, with a pause in which all are red.
class TrafficLightCross final : public TrafficLight {
public:
    struct TrafficDirection {
        std::vector<TrafficLightLogic> TrafficLightLogics;
        float ActiveSeconds = 0;
    };

    void AddLogics(std::vector<const TrafficLightLogic*>& logics) const override;

    static void Describe(Describer<TrafficLightCross>& type) {
        type.Fields<&TrafficLightCross::_trafficDirections, &TrafficLightCross::_pauseTime>();
    }

private:
    Routine Cycle() override;
    void SwitchDirection(const TrafficDirection* green); // none: all red

    std::vector<TrafficDirection> _trafficDirections;
    float _pauseTime = 0; // s
    size_t _currentDirection = 0;
};

} // namespace Vantor
