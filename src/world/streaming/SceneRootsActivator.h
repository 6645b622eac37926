#pragma once

#include "core/services/Services.h"
#include "platform/scene/Scenes.h"
#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

// Switches the root objects of one part on over several frames, and off again. Its holder calls it once a frame.
class SceneRootsActivator {
public:
    explicit SceneRootsActivator(SceneRootsProvider* rootsProvider) : _rootsProvider(rootsProvider) {} // null: nothing to switch

    void Advance(int frames); // activates one frame's share, so that the whole part takes so many frames
    void Complete(); // activates all remaining roots at once
    void Stop(); // deactivates the roots that it has activated
    bool IsCompleted() const;

private:
    void ActivateNext() { _rootsProvider->SetActive(_processedRootCount++, true); }

    Ref<SceneRootsProvider> _rootsProvider;
    int _processedRootCount = 0; // this many roots are active
};

// Creates activators, and sets the pace at which the parts of a level wake.
class SceneRootsActivatorFactory final : public Owner, public IService {
public:
    double TargetActivationDurationPerFrame = 0.05; // seconds
    double ActivationTimeLimit = 8; // seconds, for a whole part

    SceneRootsActivator Create(Scene scene) const;
    int GetActivationFrames() const; // that the time budget allows for a whole part

    // The frames in which a part wakes near the player. A fast car that comes into reach is at the part's edge after two seconds, which are
    // 60 frames on a weak phone. By then two parts must be there, or a market stall appears around the car.
    int GetWakingFrames() const { return GetActivationFrames() / 8; }
};

} // namespace Vantor
