#pragma once

#include "core/Core.h"
#include "platform/animation/Animator.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Graphic.h"

#include <vector>

namespace Vantor {

// A row of segments that fill up towards a reward chest, and shrink away when it is unlocked. An index outside the row throws.
// Not used in this city.
class UILocalQuestChestProgressView final : public Component {
public:
    struct Segment {
        Ref<Object> Root;
        Ref<Rectangle> Fill; // its right anchor is the filled share
        Ref<Image> FillImage;
    };

    float GetFill(int index) const;
    void SetFill(int index, float value);
    void SetCurrentChestPointCount(int count);
    void SetTargetChestPointCount(int count);
    void SetUnlockState();
    Routine SetUnlockStateRoutine();
    Tween TweenProgressFill(int index, float duration);
    void FillWhiteColor(int index);

    void Animator_Internal_OnShrinkCompleted() { _isShrinkCompleted = true; }

    static void Describe(Describer<UILocalQuestChestProgressView>& type) {
        using View = UILocalQuestChestProgressView;
        type.Fields<&View::_segments>().Optional<&View::_animator>().Methods<&View::Animator_Internal_OnShrinkCompleted>();
    }

private:
    Ref<Animator> _animator;
    std::vector<Segment> _segments;
    bool _isShrinkCompleted = false;
};

} // namespace Vantor
