#pragma once

#include "core/geometry/BezierPoint.h"
#include "core/geometry/PotatoSpline.h"
#include "core/services/Services.h"
#include "platform/scene/Scenes.h"

#include <span>
#include <utility>
#include <vector>

namespace Vantor {

// A way through the points below it, for cars and pedestrians. A place on it is told by a number from 0 to 1, in which every segment takes
// the same share, however long it is.
class BezierSpline final : public Component {
public:
    enum class ConnectionType { None, Start, End }; // a set of flags

    void Refresh(); // before it is asked anything, and after its points have moved

    Vector3 GetPoint(float normalizedT) const { return _fakeSpline.GetPoint(normalizedT); }

    Vector3 GetPointExact(float normalizedT) const;
    Vector3 GetTangent(float normalizedT) const; // how far the curve would go there within one segment
    int GetCurrentPoint(float normalizedT) const; // the index of the one before that place

    // On by a distance, back by a negative one. The steps even out where the curve is drawn out or pressed together.
    void MoveAlongSpline(float& progress, float distance, int steps) const;

    Vector3 FindNearestPointTo(Vector3 position, float& normalizedT) const { return _fakeSpline.FindNearest(position, normalizedT); }

    // The same for something that was at `tBefore` a moment ago.
    Vector3 FindNearestPointFast(Vector3 position, float tBefore, float& normalizedT) const {
        return _fakeSpline.FindNearestAround(position, tBefore, normalizedT);
    }

    Vector3 FindNearestMyWay(Vector3 position, float& normalizedT) const; // the nearest of 100 coarse points

    float GetLengthApproximately(float startNormalizedT = 0, float endNormalizedT = 1, int accuracy = 100) const;
    Box Bounds() const; // at least a metre high

    // Lays the ends that say so onto other splines, and leads them out of or into their direction.
    void Connect();

    bool IsInMask(ConnectionType type) const { return static_cast<int>(type) & static_cast<int>(_connectionType); }

    std::span<const Ref<BezierPoint>> Points() const { return _points; }

    bool Loop() const { return _loop; }

    bool RoughTurn() const { return _roughTurn; } // has turns that cars must slow down for

    static void Describe(Describer<BezierSpline>& type) {
        type.Fields<&BezierSpline::_roughTurn, &BezierSpline::_loop, &BezierSpline::_connectionType,
            &BezierSpline::_startTangentCoefficient, &BezierSpline::_endTangentCoefficient>();
        type.Optional<&BezierSpline::_connectAtStart, &BezierSpline::_connectAtEnd>();
    }

private:
    struct Segment {
        Vector3 From, Following, Preceding, To;
    };

    std::pair<const Segment&, float> Locate(float normalizedT) const; // and how far into the segment
    static void Join(BezierPoint& end, const BezierSpline& other, float coefficient);

    bool _roughTurn = false, _loop = false;
    ConnectionType _connectionType = ConnectionType::None;
    Ref<BezierSpline> _connectAtStart, _connectAtEnd;
    float _startTangentCoefficient = 0.33f, _endTangentCoefficient = 0.33f;

    std::vector<Ref<BezierPoint>> _points;
    std::vector<Segment> _segments;
    PotatoSpline _fakeSpline;
};

} // namespace Vantor
