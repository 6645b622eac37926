/*
 * Passes the player's ground position to the streaming service once a frame, then shows or hides
 * the fake objects by the service's answer. While a level starts, LoadInitPartsRoutine makes the
 * same calls with a fixed position until the near parts are awake.
 */
#include "world/streaming/LevelStreamingDirector.h"

#include "core/geometry/VectorExtensions.h"
#include "world/streaming/OtherSceneFakeObject.h"

namespace Vantor {

void LevelStreamingDirector::Update(std::optional<Vector3> playerPosition) {
    _streamingService->Update(playerPosition ? std::optional(ToXZ(*playerPosition)) : std::nullopt);
    bool areFakesNeeded = !_streamingService->InBetween() && !_streamingService->AreAllPartsLoaded();
    // Only a change restarts the routine. A restart in every frame would begin the five seconds
    // anew, and they would never run out.
    if (std::exchange(_areFakesNeeded, areFakesNeeded) == areFakesNeeded) return;
    _fakeObjects.Stop();
    _fakeObjects = StartRoutine(ShowFakeObjectsRoutine(areFakesNeeded));
}

Routine LevelStreamingDirector::LoadInitPartsRoutine(Vector3 initPlayerPosition) {
    for (bool isLoaded = false; !isLoaded;) {
        Update(initPlayerPosition);
        isLoaded = _streamingService->AreNearProximityPartsLoaded(ToXZ(initPlayerPosition));
        co_await NextFrame();
    }
}

// Fake objects hide at once, and reappear after a delay.
Routine LevelStreamingDirector::ShowFakeObjectsRoutine(bool isShown) {
    if (isShown) co_await Seconds(5);
    std::vector<OtherSceneFakeObject*> fakes;
    Scenes::FindAll(fakes, Inactive::Skip);
    for (OtherSceneFakeObject* fake : fakes) {
        for (const Ref<Renderer>& renderer : fake->Renderers) renderer->SetEnabled(isShown);
    }
}

} // namespace Vantor
