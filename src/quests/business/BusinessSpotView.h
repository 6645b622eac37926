#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"
#include "world/streaming/BusinessId.h"

namespace Vantor {

// A place of a business, which the camera visits when the business is unlocked. It looks the same before and after.
class BusinessSpotView final : public Component {
public:
    Vantor::BusinessId BusinessId() const { return {_businessIdValue}; }

    Pose GetUnlockCameraPlacement() const { return _unlockCameraPositionAnchor->GetPose(); }

    Vector3 GetUnlockCameraRotationPivot() const { return _unlockCameraRotationAnchor->Position(); }

    static void Describe(Describer<BusinessSpotView>& type) {
        using View = BusinessSpotView;
        type.Fields<&View::_businessIdValue, &View::_unlockCameraPositionAnchor, &View::_unlockCameraRotationAnchor>();
    }

private:
    std::string _businessIdValue;
    Ref<Object> _unlockCameraPositionAnchor, _unlockCameraRotationAnchor;
};

} // namespace Vantor
