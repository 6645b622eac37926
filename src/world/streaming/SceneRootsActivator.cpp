/*
 * Activates a scene's roots in index order and counts how many are on, so that waking can pause,
 * finish at once or be undone from any point.
 */
#include "world/streaming/SceneRootsActivator.h"

#include <cmath>

namespace Vantor {

// With fewer roots than frames it activates one a frame.
void SceneRootsActivator::Advance(int frames) {
    if (IsCompleted()) return;
    auto count = static_cast<float>(_rootsProvider->GetRootCount());
    auto frameOf = [&](int root) { return static_cast<int>(static_cast<float>(root) / count * static_cast<float>(frames)); };
    // With 10 roots over 4 frames, the calls activate 3, 2, 3 and 2. With 0 frames all roots fall
    // into one share, and a single call activates them.
    for (int frame = frameOf(_processedRootCount); !IsCompleted() && frameOf(_processedRootCount) == frame;) ActivateNext();
}

void SceneRootsActivator::Complete() {
    while (!IsCompleted()) ActivateNext();
}

void SceneRootsActivator::Stop() {
    for (int i = 0; i < _processedRootCount; ++i) _rootsProvider->SetActive(i, false);
    _processedRootCount = 0;
}

bool SceneRootsActivator::IsCompleted() const { return !_rootsProvider || _processedRootCount >= _rootsProvider->GetRootCount(); }

SceneRootsActivator SceneRootsActivatorFactory::Create(Scene scene) const {
    for (Object* root : scene.Roots())
        if (auto* provider = root->Find<SceneRootsProvider>()) return SceneRootsActivator(provider);
    return SceneRootsActivator(nullptr);
}

int SceneRootsActivatorFactory::GetActivationFrames() const {
    // The defaults give 8 / 0.05 = 160 frames. A duration of zero gives no finite number, and the
    // result is 1.
    float frames = std::nearbyint(static_cast<float>(ActivationTimeLimit / TargetActivationDurationPerFrame));
    return frames >= 2 && std::isfinite(frames) ? static_cast<int>(frames) : 1;
}

} // namespace Vantor
