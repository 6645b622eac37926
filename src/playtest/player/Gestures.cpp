/*
 * Turns touches and key presses into calls of Input::Put that are spread over several frames. The
 * press comes first, then a wait of some frames, then the release, which sits in an Undo so that
 * it also happens when the routine is stopped halfway. Random gestures choose their ends either on
 * a control that can be touched or anywhere in the window, with dice from GameRandom.
 */
#include "playtest/player/Gestures.h"

#include "core/random/RandomExtensions.h"
#include "platform/device/Window.h"
#include "ui/widgets/TouchPlace.h"

namespace Vantor {

Routine DragFinger(Vector2 from, Vector2 to, int frames, int finger, int restingFrames) {
    Input::Put({finger, from, TouchPhase::Began});
    Undo lift([=] { Input::Put({finger, to, TouchPhase::Ended}); });
    for (int frame = 1; frame <= frames; ++frame) {
        co_await NextFrame();
        Input::Put({finger, from + (to - from) * (float(frame) / float(frames)), TouchPhase::Moved});
    }
    co_await Frames(restingFrames);
    lift.Now();
    co_await Frames(2);
}

static Vector2 RandomScreenPlace(float aimedShare) {
    RandomSource& dice = GameRandom();
    if (dice.Fraction() < aimedShare)
        if (std::vector<Control*> controls = FindTouchable(); !controls.empty()) return *FindTouchPlace(Next(dice, controls)->GetObject());
    // Also the fallback when a control was wanted but none can be touched.
    return Window::Current().PixelSize() * Vector2{NextFloat(dice), NextFloat(dice)};
}

Routine RandomGesture(int finger, float aimedShare) {
    constexpr float dragShare = 0.3f;
    Vector2 from = RandomScreenPlace(aimedShare);
    bool isDrag = GameRandom().Fraction() < dragShare;
    Vector2 to = isDrag ? RandomScreenPlace(aimedShare) : from;
    return DragFinger(from, to, 1 + GameRandom().Below(isDrag ? 20 : 3), finger);
}

Routine HoldKey(Key key, int frames) {
    Input::Put(key, true);
    Undo release([key] { Input::Put(key, false); });
    co_await Frames(frames);
    release.Now();
    co_await Frames(3);
}

bool Chance(float share) { return GameRandom().Fraction() < share; }

} // namespace Vantor
