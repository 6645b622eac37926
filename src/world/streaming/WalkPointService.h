#pragma once

#include "core/geometry/IPoint.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "world/streaming/SceneReceivers.h"

#include <span>
#include <vector>

namespace Vantor {

// One stop of a route. A route is the walk points below one parent, in their order there.
class WalkPoint final : public Component, public IPoint {
public:
    Vector3 Position() const override { return GetObject().Position(); }

    Quaternion Rotation() const override { return GetObject().Rotation(); }

    float EnoughRadius() const { return _enoughRadius; }

    float PauseTime() const { return _pauseTime; }

    bool Loop() const { return _loop; }

    static void Describe(Describer<WalkPoint>& type) {
        type.Fields<&WalkPoint::_enoughRadius, &WalkPoint::_pauseTime, &WalkPoint::_loop>();
    }

private:
    float _enoughRadius = 0.7f; // m
    float _pauseTime = 0; // s
    bool _loop = false; // on an end of the route: walk on to the other end instead of turning back
};

// Knows the routes of the loaded parts. A spawn point belongs to the route whose walk points are its siblings.
class WalkPointService final : public Owner, public IService, public ISceneReceiver {
public:
    void AddScene(Scene scene) override;

    std::span<const Ref<WalkPoint>> GetPoints(const Object& sibling) const;
    int GetClosestPointIndex(const Object& sibling) const; // not used in this city

    bool HasPoints(const Object& sibling) const { return !GetPoints(sibling).empty(); } // not used in this city

    static std::span<const Ref<WalkPoint>> GetPointsStatic(const Object& sibling); // empty without the service

private:
    OrderedMap<Ref<Object>, std::vector<Ref<WalkPoint>>> _transformPoints; // by the route's parent
};

} // namespace Vantor
