#pragma once

#include "core/Core.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Graphic.h"
#include "platform/view/Renderers.h"

namespace Vantor {

// A padlock that bursts when unlocked, and fades in when locked again. T is the component that draws it.
template <class T> class LockView : public Component {
public:
    void Init(bool isActive);

    // Shows or hides the lock without changing IsLocked. Not used in this city.
    void SetActivity(bool isActive) { _lock->SetActive(isActive); }

    bool IsLocked() const { return _isLocked; } // changes as soon as a routine is created

    Routine UnlockRoutine();
    Routine LockRoutine(); // not used in this city

protected:
    Ref<T> _lock; // the unbroken lock
    Ref<Object> _splitPartsRoot;
    Ref<T> _splitPartTop, _splitPartBottom;

private:
    Routine Burst();
    Routine FadeIn();
    Tween Fling(T& part, float side);

    bool _isLocked = true;
};

// The padlock for objects in the world.
class SpriteLockView final : public LockView<SpriteRenderer> {
public:
    static void Describe(Describer<SpriteLockView>& type) {
        type.Fields<&SpriteLockView::_lock, &SpriteLockView::_splitPartsRoot, &SpriteLockView::_splitPartTop,
            &SpriteLockView::_splitPartBottom>();
    }
};

// The padlock for screens. Not used in this city.
class UILockView final : public LockView<Image> {
public:
    void Unlock() { StartRoutine(UnlockRoutine()); }

    static void Describe(Describer<UILockView>& type) {
        type.Fields<&UILockView::_lock, &UILockView::_splitPartsRoot, &UILockView::_splitPartTop, &UILockView::_splitPartBottom>();
    }
};

} // namespace Vantor
