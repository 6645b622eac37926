#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

#include <functional>

namespace Vantor {

// A progress ring that floats in the world.
class CircleProgressBar final : public Component {
public:
    void SetRoot(Object& root) { _root = root; } // the object that it follows; not used in this city

    void SetProgressColor(Color color) { _progress->Tint = color; } // not used in this city

    void SetProgress(float progress) { _progress->Filled = Clamp01(progress); }

    void Appear();
    void Disappear();

    void Deactivate() { SetActive(false); }

    void AnimateProgress(float time, Function<void()> onComplete); // appears, fills over that time, and disappears; not used in this city

    void OnPrepared() override;
    void OnLateFrame() override;

    static void Describe(Describer<CircleProgressBar>& type) {
        type.Fields<&CircleProgressBar::_progress, &CircleProgressBar::_appearDelay, &CircleProgressBar::_isHidden>();
        type.Optional<&CircleProgressBar::_root>();
    }

private:
    Routine ProgressRoutine(float time, Function<void()> onComplete);

    Ref<SpriteRenderer> _progress;
    Ref<Object> _root;
    float _appearDelay = 0; // s
    bool _isHidden = false; // starts invisible

    std::optional<Vector3> _offset; // from the root
    bool _isActive = false;
};

} // namespace Vantor
