/*
 * Plays a padlock's bursting and its return for both world sprites and canvas images, with small
 * overloads hiding how the two differ in scale and coloring. Unlocking runs in two awaited stages,
 * first the swelling lock and then the flying halves, and puts everything back so that the same
 * parts can be used again.
 */
#include "ui/widgets/LockView.h"

#include "core/utility/TintFading.h"
#include "platform/tweens/Movement.h"

namespace Vantor {

static constexpr Color White{1, 1, 1, 1};

// Overloads for the two kinds of picture.

static constexpr float UnitsOf(const SpriteRenderer&) { return 0.05f; } // metres

static constexpr float UnitsOf(const Image&) { return 1; }

static void SetColor(SpriteRenderer& picture, Color color) { picture.Tint = color; }

static void SetColor(Image& picture, Color color) { picture.SetColor(color); }

template <class T> void LockView<T>::Init(bool isActive) {
    _lock->SetActive(isActive);
    _splitPartsRoot->SetActive(false);
    _isLocked = true;
}

template <class T> Routine LockView<T>::UnlockRoutine() {
    _isLocked = false;
    return Burst();
}

template <class T> Routine LockView<T>::LockRoutine() {
    _isLocked = true;
    return FadeIn();
}

// The lock swells and is replaced by its halves, which fly apart. Afterwards all parts are reset and hidden.
template <class T> Routine LockView<T>::Burst() {
    // Saved before Fling moves the halves, as its moves are relative and leave no way back.
    Vector3 top = _splitPartTop->GetObject().Position(), bottom = _splitPartBottom->GetObject().Position();
    _splitPartsRoot->SetActive(true);
    co_await Sequence(*this)
        .Join(ScaleTo(*_lock, 1.3f, 0.25f).With(Ease::InBack))
        .Join(FadeTo(*_lock, 0, 0.3f))
        .Join(ScaleTo(*_splitPartsRoot, 1.3f, 0.3f).With(Ease::InBack))
        .On(TimeKind::Scaled);
    _lock->SetActive(false);
    _lock->GetObject().SetLocalScale(Vector3(1));
    SetColor(*_lock, White);

    co_await Sequence(*this).Join(Fling(*_splitPartTop, 1)).Join(Fling(*_splitPartBottom, -1)).On(TimeKind::Scaled);
    _splitPartsRoot->SetActive(false);
    // The scale must be reset before the positions: world positions set under a root scaled by 1.3
    // would shift once it shrank.
    _splitPartsRoot->SetLocalScale(Vector3(1));
    for (auto [part, position] : {std::pair(_splitPartTop, top), std::pair(_splitPartBottom, bottom)}) {
        part->GetObject().SetPosition(position);
        part->GetObject().SetLocalRotation({});
        SetColor(*part, White);
    }
}

template <class T> Tween LockView<T>::Fling(T& part, float side) {
    // The first half flies right and the second left, and both drop. In the world, 25 and 50 units
    // become 1.25 and 2.5 metres.
    float units = UnitsOf(part);
    return Sequence(part)
        .Join(MoveLocalTo(part, {side * 25 * units, 0, 0}, 0.4f, AxisX).With(Ease::OutSine).Relative())
        .Join(MoveLocalTo(part, {0, -50 * units, 0}, 0.3f, AxisY).With(Ease::InBack).Relative())
        .Join(TurnLocalTo(part, {0, 0, -120 * side}, 0.3f).With(Ease::OutSine))
        .Join(FadeTo(part, 0, 0.4f));
}

template <class T> Routine LockView<T>::FadeIn() {
    _lock->SetActive(true);
    SetColor(*_lock, White.WithAlpha(0));
    FadeTo(*_lock, 1, 0.6f).On(TimeKind::Scaled);
    co_await Seconds(0.6f);
}

// The template's bodies are visible only here, so each type of picture needs its instantiation.
template class LockView<SpriteRenderer>;
template class LockView<Image>;

} // namespace Vantor
