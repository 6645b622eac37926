/*
 * Switches between three effects so that one is active at a time, led by a routine until Hide
 * takes over.
 */
#include "navigation/guidance/AttractionFx.h"

namespace Vantor {

void AttractionFx::OnCreated() { StartRoutine(ShowRoutine()); }

Routine AttractionFx::ShowRoutine() {
    PlayOnly(_inFx);
    co_await Seconds(_inDuration);
    PlayOnly(_loopFx);
}

void AttractionFx::Hide() {
    // Otherwise a Hide during the first burst would let the routine start the loop over the last
    // one.
    StopRoutines();
    PlayOnly(_outFx);
    GetObject().Destroy(_outDuration);
}

void AttractionFx::PlayOnly(const Ref<ParticleEffect>& played) {
    for (const Ref<ParticleEffect>& effect : {_inFx, _loopFx, _outFx}) effect->GetObject().SetActive(effect == played);
    played->Play();
}

} // namespace Vantor
