/*
 * Fills the table that PlayPresentationRoutine reads, one scene at a time; an id already there is
 * left as it is.
 */
#include "cameras/scripted/CameraPresentationService.h"

#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

void CameraPresentationService::AddScene(Scene scene) {
    for (CameraPresentationObject* found : FindAllPlaced<CameraPresentationObject>(scene))
        if (!_presentationObjects.Contains(found->Id())) _presentationObjects.Add(found->Id(), found);
}

} // namespace Vantor
