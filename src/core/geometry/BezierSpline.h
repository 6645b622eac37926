#pragma once

#include "core/geometry/BezierPoint.h"
#include "core/geometry/PotatoSpline.h"
#include "core/services/Services.h"
#include "platform/scene/Scenes.h"

#include <span>
#include <utility>
#include <vector>

namespace Vantor {

// A path for cars and pedestrians through the BezierPoints among its children. A position on it is a number from 0 to 1, of which every
// segment takes an equal share, whatever its length.
class BezierSpline final : public Component {
public:
    enum class ConnectionType { None, Start, End }; // a set of flags

    void Refresh(); // call it before the first query, and after the points have moved

    Vector3 GetPoint(float normalizedT) const { return _fakeSpline.GetPoint(normalizedT); }

    Vector3 GetPointExact(float normalizedT) const;
    Vector3 GetTangent(float normalizedT) const; // not normalized: the derivative within the segment
    int GetCurrentPoint(float normalizedT) const; // the index of the point before that position

    // Advances the progress by a distance, backwards if it is negative. More steps make up better for the curve's uneven speed.
    void MoveAlongSpline(float& progress, float distance, int steps) const;

    Vector3 FindNearestPointTo(Vector3 position, float& normalizedT) const { return _fakeSpline.FindNearest(position, normalizedT); }

    // A cheaper search near the previous result, `tBefore`.
    Vector3 FindNearestPointFast(Vector3 position, float tBefore, float& normalizedT) const {
        return _fakeSpline.FindNearestAround(position, tBefore, normalizedT);
    }

    Vector3 FindNearestMyWay(Vector3 position, float& normalizedT) const; // the nearest of 100 coarse points

    float GetLengthApproximately(float startNormalizedT = 0, float endNormalizedT = 1, int accuracy = 100) const;
    Box Bounds() const; // at least a metre high; not used in this city

    // Snaps the ends named by the connection type onto other splines, and aligns their tangents with them.
    void Connect(); // not used in this city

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

    std::pair<const Segment&, float> Locate(float normalizedT) const; // the segment, and the fraction within it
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
