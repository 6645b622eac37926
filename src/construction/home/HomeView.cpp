/*
 * Applies looks and effects to a home's placed objects by switching them on or off. RoomView
 * handles one room, and HomeView passes a build state on to all its rooms. Neither remembers the
 * state, so callers that need it must keep it.
 */
#include "construction/home/HomeView.h"

#include "world/sound/SoundService.h"

namespace Vantor {

void RoomView::SetBuildState(bool isBuild) {
    for (const Ref<Object>& object : _brokenStateObjects) object->SetActive(!isBuild);
    for (const Ref<Object>& object : _buildStateObjects) object->SetActive(isBuild);
}

void RoomView::SetActiveEnterFx(bool isActive) {
    // The effect is optional in Describe, hence the null test.
    if (_enterFx) _enterFx->SetActive(isActive);
}

void RoomView::SetRoofVisibility(bool isVisible) {
    for (const Ref<Object>& part : _roofBuildingParts) part->SetActive(isVisible);
}

void HomeView::SetBuild(bool isBuild, bool isActiveEnterFx) {
    for (const Ref<RoomView>& room : _roomViews) {
        room->SetBuildState(isBuild);
        room->SetActiveEnterFx(isActiveEnterFx);
    }
}

void HomeView::SetActiveFx(bool isActive) {
    for (const Ref<ParticleEffect>& effect : _particleSystems) isActive ? effect->Play() : effect->Stop();
    // The sound plays on starting only; switching the effects off doesn't stop it here.
    if (isActive) Services::Get<SoundService>().PlayAudioClip(GetObject().Position(), _fxSound);
}

} // namespace Vantor
