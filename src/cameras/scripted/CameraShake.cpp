/*
 * Builds one tween sequence from the config entry of the wanted type: the rotation and the
 * optional position shake run together, then both return to local zero.
 */
#include "cameras/scripted/CameraShake.h"

#include "platform/content/Content.h"

namespace Vantor {

void CameraShake::ShakeCamera(CameraShakeParameters::Type type) {
    const CameraShakeParameters* shake = FindBy(Content::Only<CameraShakeConfig>().ShakeParameters, type, &CameraShakeParameters::MyType);
    if (!_enabled || !shake) return;
    constexpr float anyDirection = 90;
    Object& camera = *_cameraTransform;
    // A shake cut short may leave the camera askew; the return at the end of the new sequence
    // clears that too. A disabled or unlisted shake has left above, so the running one goes on.
    _sequence.Kill();
    Sequence sequence(camera);
    sequence.Append(ShakeRotation(camera, Vector3(shake->RotationStrength), shake->RotationTime, shake->RotationVibrato, anyDirection));
    if (shake->WithPositionShake) {
        auto vibrato = static_cast<float>(shake->PositionVibrato);
        sequence.Join(ShakePosition(camera, Vector3(shake->PositionStrength), shake->PositionTime, shake->PositionVibrato, vibrato));
    }
    sequence.Append(TurnLocalTo(camera, {}, shake->RotationReturnTime));
    sequence.Join(MoveLocalTo(camera, {}, shake->PositionReturnTime));
    _sequence = sequence;
}

} // namespace Vantor
