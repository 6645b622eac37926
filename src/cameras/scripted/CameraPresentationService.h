#pragma once

#include "cameras/scripted/CameraPresentationObject.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

// Knows the presentations of all parts.
class CameraPresentationService final : public Owner, public IService, public ISceneReceiver {
public:
    void AddScene(Scene scene) override; // of two with one id, the first counts

    // An unknown id throws KeyNotFound.
    Routine PlayPresentationRoutine(const std::string& id) const { return _presentationObjects.Get(id)->PlayRoutine(); }

private:
    OrderedMap<std::string, Ref<CameraPresentationObject>> _presentationObjects;
};

} // namespace Vantor
