#include "world/streaming/SceneRootsActivator.h"

#include <cmath>

namespace Vantor {

void SceneRootsActivator::Start() {
    SetProcessedActive(true);
    StartRoutine(ActivateRoutine());
}

void SceneRootsActivator::Stop() {
    StopRoutines();
    SetProcessedActive(false);
    _processedRootCount = 0;
}

void SceneRootsActivator::Complete() {
    StopRoutines();
    while (!IsCompleted()) ActivateNext();
}

bool SceneRootsActivator::IsCompleted() const { return !_rootsProvider || _processedRootCount >= _rootsProvider->GetRootCount(); }

void SceneRootsActivator::SetProcessedActive(bool isActive) {
    for (int i = 0; _rootsProvider && i < _processedRootCount; ++i) _rootsProvider->SetActive(i, isActive);
}

// Spreads the roots evenly over the available frames. With fewer roots than frames it activates one a frame.
Routine SceneRootsActivator::ActivateRoutine() {
    auto frames = static_cast<float>(Services::Get<SceneRootsActivatorFactory>().GetActivationFrames());
    auto count = static_cast<float>(_rootsProvider->GetRootCount());
    auto frameOf = [=](int root) { return static_cast<int>(static_cast<float>(root) / count * frames); };
    while (!IsCompleted()) {
        int frame = frameOf(_processedRootCount);
        ActivateNext();
        if (frameOf(_processedRootCount) != frame) co_await NextFrame();
    }
}

std::vector<Own<SceneRootsActivator>> SceneRootsActivatorFactory::Create(Scene scene, bool isAlreadyCompleted) const {
    std::vector<Own<SceneRootsActivator>> activators;
    for (Object* root : scene.Roots()) {
        if (auto* provider = root->Find<SceneRootsProvider>())
            activators.push_back(Make<SceneRootsActivator>(*provider, isAlreadyCompleted));
    }
    return activators;
}

int SceneRootsActivatorFactory::GetActivationFrames() const {
    float frames = std::nearbyint(static_cast<float>(ActivationTimeLimit / TargetActivationDurationPerFrame));
    return frames >= 2 && std::isfinite(frames) ? static_cast<int>(frames) : 1;
}

} // namespace Vantor
