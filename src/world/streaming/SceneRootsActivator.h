#pragma once

#include "core/services/Services.h"
#include "platform/scene/Scenes.h"
#include "world/streaming/SceneRootsProvider.h"

#include <vector>

namespace Vantor {

// Activates the root objects of one part over several frames, and deactivates them again.
class SceneRootsActivator final : public Owner {
public:
    SceneRootsActivator(SceneRootsProvider& rootsProvider, bool isAlreadyCompleted)
        : _rootsProvider(rootsProvider), _processedRootCount(isAlreadyCompleted ? rootsProvider.GetRootCount() : 0) {}

    void Start();
    void Stop(); // deactivates the roots that it has activated
    void Complete(); // activates all remaining roots at once
    bool IsCompleted() const;

private:
    Routine ActivateRoutine();

    void ActivateNext() { _rootsProvider->SetActive(_processedRootCount++, true); }

    void SetProcessedActive(bool isActive);

    Ref<SceneRootsProvider> _rootsProvider;
    int _processedRootCount; // this many roots are active
};

// Creates activators, and holds their common time budget.
class SceneRootsActivatorFactory final : public Owner, public IService {
public:
    double TargetActivationDurationPerFrame = 0.05; // seconds
    double ActivationTimeLimit = 8; // seconds, for a whole part

    std::vector<Own<SceneRootsActivator>> Create(Scene scene, bool isAlreadyCompleted) const; // one for each SceneRootsProvider
    int GetActivationFrames() const;
};

} // namespace Vantor
