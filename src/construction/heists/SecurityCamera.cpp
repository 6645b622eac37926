/*
 * Sweeps a camera's spot along its points, aims the head and cone at it, and turns the time a
 * target spends inside the circle into a progress from calm to busted. The mover and the detector
 * meet only in the view's Target object: the first writes its position, the second measures from
 * it. SecurityCameraController joins them and skips the move while its last detection result was
 * inside. The view itself follows Target late in the frame, and only while its cone is on.
 */
#include "construction/heists/SecurityCamera.h"

#include "platform/content/Content.h"
#include "platform/time/Clock.h"
#include "platform/tweens/Tween.h"
#include "world/rendering/ShaderProperties.h"

namespace Vantor {

void SecurityCameraView::SetWatching(bool isWatching) {
    // A running pulse would go on writing the scale that the next line sets.
    KillTweens(CircleRenderer->GetObject());
    // The scale is the diameter, so a radius of 1 gives 2. SecurityCameraDetector reads it back as
    // its resting size, so this has to run before a detector is made.
    CircleRenderer->GetObject().SetLocalScale(Vector3(2 * DetectRadius));
    CircleRenderer->SetActive(isWatching);
    ConeRenderer->SetActive(isWatching);
    if (!isWatching) DetectedEffect->Stop();
}

void SecurityCameraView::OnLateFrame() {
    if (!ConeRenderer->IsActiveSelf()) return;
    _head->LookAt(Target->Position());
    // The cone stretches along its depth to reach the spot: with a radius of 1 and the spot 4 m
    // away the scale is (2, 1, 4).
    ConeRenderer->GetObject().SetLocalScale({2 * DetectRadius, DetectRadius, Distance(_head->Position(), Target->Position())});
}

// Guards what the mover relies on: it divides by CameraSpeed, and it indexes CameraPoints and
// takes a remainder by their count.
void Check(const SecurityCameraView& camera, Problems& problems) {
    if (camera.CameraSpeed <= 0) problems.Add("CameraSpeed", "must be above 0");
    if (camera.CameraPoints.empty()) problems.Add("CameraPoints", "needs a point");
}

// A _currentTime of 0 marks the start of a leg and makes the call pick the next point. A leg of 4
// m at 2 m/s moves for 2 s; with a Delay of 1 the time returns to 0 once it has reached 3 s.
void SecurityCameraMoveByPoints::MoveTargetByPoints(float deltaTime) {
    if (_currentTime <= 0) UpdateNextPointAndMoveTime();
    bool isMoving = _currentTime < _moveTime;
    // A leg of no length has a _moveTime of 0 and counts as not moving, which also avoids dividing
    // by it.
    _camera.Target->SetPosition(isMoving ? Lerp(_startPosition, _nextPosition, _currentTime / _moveTime) : _nextPosition);
    // _currentPoint already names the destination here, so the Delay is that of the point just
    // reached.
    bool hasRested = !isMoving && _currentTime >= _moveTime + _camera.CameraPoints[size_t(_currentPoint)].Delay;
    _currentTime = hasRested ? 0 : _currentTime + deltaTime;
}

void SecurityCameraMoveByPoints::UpdateNextPointAndMoveTime() {
    int count = int(_camera.CameraPoints.size());
    // Read before the index advances, since the old point is where the leg starts. The first leg
    // therefore runs from point 0.
    _startPosition = _camera.CameraPoints[size_t(_currentPoint)].Point->Position();
    if (_camera.MoveType == SecurityCameraMoveType::Loop) {
        _currentPoint = (_currentPoint + 1) % count;
    } else {
        // The direction flips at either end: three points give 0, 1, 2, 1, 0. With a single point
        // both directions lead outside, and the clamp below holds the index at 0.
        if (_currentPoint + _direction == count || _currentPoint + _direction == -1) _direction = -_direction;
        _currentPoint = std::clamp(_currentPoint + _direction, 0, count - 1);
    }
    _nextPosition = _camera.CameraPoints[size_t(_currentPoint)].Point->Position();
    _moveTime = Distance(_startPosition, _nextPosition) / _camera.CameraSpeed;
}

SecurityCameraDetector::SecurityCameraDetector(const SecurityCameraView& camera, const SecurityCameraConfig& config)
    : _camera(camera), _config(config), _initialScale(camera.CircleRenderer->GetObject().LocalScale().x) {}

// Progress is computed from the time since the last crossing of the circle's edge, not summed per
// frame. Entering starts it at a half and lets it rise; leaving puts it back to a half and lets it
// fall. With a DetectDuration of 1 it reaches 1 after 0.5 s inside.
bool SecurityCameraDetector::UpdateDetection(const Object& target) {
    constexpr float halfway = 0.5f;
    double now = Clock::LevelTime();
    bool isInside = Distance(_camera.Target->Position(), target.Position()) < _camera.DetectRadius;
    if (isInside != _wasDetected) {
        AnimateDetection(isInside);
        if (!isInside || _currentDetectProgress <= halfway) _lastDetectTime = now;
        _wasDetected = isInside;
        _isEffectAlarmedPlayed = false;
    }
    _currentDetectProgress = halfway + float(now - _lastDetectTime) / (isInside ? _config.DetectDuration : -_config.CalmDuration);
    // Holds a calm camera at exactly 0, as the formula goes on falling below it for as long as the
    // target stays away.
    if (!isInside && _currentDetectProgress <= 0.01f) _currentDetectProgress = 0;
    SetColor(_currentDetectProgress);
    // The flag is set only once the threshold is passed and is cleared at each crossing, so the
    // alarm plays once per stay in the circle.
    if (_currentDetectProgress > 0.99f && !std::exchange(_isEffectAlarmedPlayed, true)) {
        _camera.AlarmedEffect->Play();
        _camera.AlarmedSound->Play();
    }
    return isInside;
}

void SecurityCameraDetector::AnimateDetection(bool isInside) {
    Object& circle = _camera.CircleRenderer->GetObject();
    // Ends the previous pulse or return, so that two tweens don't write the same scale.
    KillTweens(circle);
    if (isInside) {
        ScaleTo(circle, 1.2f * _initialScale, 0.2f).Looped(2, Loop::BackAndForth);
        _camera.DetectedEffect->Play();
        _camera.DetectedSound->Play();
    } else {
        // A pulse cut short can leave the circle at an in-between size, so leaving eases it back
        // to rest.
        ScaleTo(circle, _initialScale, 0.15f);
        _camera.DetectedEffect->Stop();
    }
}

void SecurityCameraDetector::SetColor(float progress) {
    constexpr float coneOpacity = 0.3f; // of the circle's, so that the room shows through the cone
    // Clamped because progress keeps growing past 1 while the target stays inside.
    Color color = Lerp(_config.CalmColor, _config.DetectColor, Clamp01(progress));
    _camera.CircleRenderer->Tint = color;
    color.a *= coneOpacity;
    _camera.ConeRenderer->Overrides().Set(ShaderProperties::ColorId, color);
}

} // namespace Vantor
