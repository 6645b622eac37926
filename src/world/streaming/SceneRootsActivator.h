#pragma once

#include "core/services/Services.h"
#include "platform/scene/Scenes.h"
#include "world/streaming/SceneRootsProvider.h"

#include <vector>

namespace Vantor {

// Switches the roots of one part on, some in every frame, and off again.
class SceneRootsActivator final : public Owner {
public:
    SceneRootsActivator(SceneRootsProvider& rootsProvider, bool isAlreadyCompleted)
        : _rootsProvider(rootsProvider), _processedRootCount(isAlreadyCompleted ? rootsProvider.GetRootCount() : 0) {}

    void Start();
    void Stop(); // switches off again what it had switched on
    void Complete(); // all the rest at once
    bool IsCompleted() const;

private:
    Routine ActivateRoutine();

    void ActivateNext() { _rootsProvider->SetActive(_processedRootCount++, true); }

    void SetProcessedActive(bool isActive);

    Ref<SceneRootsProvider> _rootsProvider;
    int _processedRootCount; // these are on
};

// Makes activators, and holds the times that they all keep to.
class SceneRootsActivatorFactory final : public Owner, public IService {
public:
    double TargetActivationDurationPerFrame = 0.05; // seconds
    double ActivationTimeLimit = 8; // seconds, for a whole part

    std::vector<Own<SceneRootsActivator>> Create(Scene scene, bool isAlreadyCompleted) const; // for each provider
    int GetActivationFrames() const;
};

} // namespace Vantor
