#pragma once

#include "platform/data/Type.h"
#include "platform/physics/Physics.h"
#include "vehicles/body/TransformBackup.h"

#include <optional>

namespace Vantor {

// One wheel of a car. It neither carries nor drives the car: it only probes the ground and turns visibly. In full physics the visible wheel
// is a child of the physics wheel, which follows the ground; in simplified physics it is fixed to the car.
class Wheel final : public Component {
public:
    enum class PositionType { Forward, Back };
    enum class AlignType { Right, Left };

    static constexpr float RaycastCheckDistance = 0.3f; // metres below the tyre

    void Init();
    void EnablePhysics();
    void DisablePhysics(Object& visualParent);
    void RestoreDefaultState();

    std::optional<Hit> RaycastGround(Vector3 direction, float wheelRadius) const;
    float SuspensionTravel() const; // metres above its authored place
    void SetSuspensionTravel(float travel);

    PositionType GetPositionType() const { return _positionType; }

    AlignType Align() const { return _alignType; }

    Vector3 GetCenterPosition() const { return _visualTransform->Position(); }

    Object& EffectParent() const { return *_visualTransform; } // not used in this city

    void SetVisualLocalRotation(Quaternion rotation) { _visualTransform->SetLocalRotation(rotation); }

    static void Describe(Describer<Wheel>& type) {
        type.Fields<&Wheel::_positionType, &Wheel::_alignType, &Wheel::_physicsTransform, &Wheel::_visualTransform>();
    }

private:
    PositionType _positionType = PositionType::Forward;
    AlignType _alignType = AlignType::Right;
    Ref<Object> _physicsTransform, _visualTransform;

    TransformBackup _physicsBackup, _visualBackup;
};

} // namespace Vantor
