#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"
#include "platform/sound/Sound.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"

#include <vector>

namespace Vantor {

struct SecurityCameraConfig {
    Color CalmColor, DetectColor;
    float DetectDuration = 1, CalmDuration = 0.5f; // seconds; the progress starts halfway, so half of each is used
};

enum class SecurityCameraMoveType { PingPong, Loop };

// A camera under a heist building's ceiling, with the spot on the floor that it watches.
class SecurityCameraView final : public Component {
public:
    struct CameraPoint {
        Ref<Object> Point;
        float Delay = 0; // seconds of rest there
    };

    Ref<Object> Target;
    Ref<SpriteRenderer> CircleRenderer;
    Ref<MeshRenderer> ConeRenderer;
    Ref<ParticleEffect> DetectedEffect, AlarmedEffect;
    Ref<SoundSource> DetectedSound, AlarmedSound;
    float DetectRadius = 1, CameraSpeed = 2; // m; m/s
    SecurityCameraMoveType MoveType = SecurityCameraMoveType::PingPong;
    std::vector<CameraPoint> CameraPoints;

    void Show() { SetActive(true); }

    void Hide() { SetActive(false); }

    void SetWatching(bool isWatching); // switches only the cone and the circle
    void OnLateFrame() override;

    static void Describe(Describer<SecurityCameraView>& type) {
        using View = SecurityCameraView;
        type.Fields<&View::Target, &View::CircleRenderer, &View::ConeRenderer, &View::DetectedEffect, &View::AlarmedEffect,
            &View::DetectedSound, &View::AlarmedSound, &View::DetectRadius, &View::CameraSpeed, &View::MoveType, &View::CameraPoints,
            &View::_head>();
    }

private:
    Ref<Object> _head; // turns to the spot; the cone is its child, one metre long and wide
};

void Check(const SecurityCameraView& camera, Problems& problems);

// Sweeps a camera's spot along its points.
class SecurityCameraMoveByPoints {
public:
    explicit SecurityCameraMoveByPoints(const SecurityCameraView& camera) : _camera(camera) {}

    void MoveTargetByPoints(float deltaTime);

private:
    void UpdateNextPointAndMoveTime();

    const SecurityCameraView& _camera;
    int _currentPoint = 0, _direction = 1;
    float _moveTime = 0, _currentTime = 0; // seconds of the current leg
    Vector3 _startPosition, _nextPosition;
};

// Fills a progress while the target stands in a camera's circle, and colors circle and cone by it.
class SecurityCameraDetector {
public:
    SecurityCameraDetector(const SecurityCameraView& camera, const SecurityCameraConfig& config);

    bool UpdateDetection(const Object& target); // returns whether the target is inside the circle

    bool IsBusted() const { return _currentDetectProgress >= 1; }

private:
    void AnimateDetection(bool isInside);
    void SetColor(float progress);

    const SecurityCameraView& _camera;
    const SecurityCameraConfig& _config;
    float _initialScale, _currentDetectProgress = 0;
    double _lastDetectTime = 0;
    bool _wasDetected = false, _isEffectAlarmedPlayed = false;
};

// A camera that is switched on. Its spot stands still while it sees the target.
class SecurityCameraController {
public:
    SecurityCameraController(SecurityCameraView& camera, const SecurityCameraConfig& config)
        : _moveByPoints(camera), _detector(camera, config) {}

    void UpdateDetection(const Object& target) { _isDetected = _detector.UpdateDetection(target); }

    void TryMoveCamera(float deltaTime) {
        if (!_isDetected) _moveByPoints.MoveTargetByPoints(deltaTime);
    }

    bool IsBusted() const { return _detector.IsBusted(); }

private:
    SecurityCameraMoveByPoints _moveByPoints;
    SecurityCameraDetector _detector;
    bool _isDetected = false;
};

} // namespace Vantor
