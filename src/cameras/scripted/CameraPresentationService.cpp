#include "cameras/scripted/CameraPresentationService.h"

namespace Vantor {

void CameraPresentationService::AddScene(Scene scene) {
    for (CameraPresentationObject* found : scene.Components<CameraPresentationObject>(Inactive::Include))
        if (!_presentationObjects.Contains(found->Id())) _presentationObjects.Add(found->Id(), found);
}

} // namespace Vantor
