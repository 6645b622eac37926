#pragma once

#include "cameras/scripted/CameraPresentationObject.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

// Registers the camera presentations of all parts, and plays them by id.
class CameraPresentationService final : public Owner, public IService, public ISceneReceiver {
public:
    void AddScene(Scene scene) override; // the first one wins if two share an id

    // An unknown id throws KeyNotFound.
    Routine PlayPresentationRoutine(const std::string& id) const { return _presentationObjects.Get(id)->PlayRoutine(); }

    Undo HiddenStick, HiddenHud, PausedTheme; // each from one command of a presentation to a later one

private:
    OrderedMap<std::string, Ref<CameraPresentationObject>> _presentationObjects;
};

} // namespace Vantor
