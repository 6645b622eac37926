/*
 * Feeds raw pointer and key events into Input and reads back what each snapshot makes of them. Put
 * merely queues an event; TakeSnapshot turns the queue into the state that the queries report
 * until the next one. So a test stands for a frame with each snapshot it takes, and no window or
 * canvas is needed.
 */
#include "platform/device/Input.h"

#include <gtest/gtest.h>

using namespace Vantor::Platform;

namespace {

using enum TouchPhase;

TEST(InputTest, APressShorterThanAFrameTakesTwo) {
    Input::Put({0, {10, 20}, Began});
    Input::Put({0, {30, 20}, Moved});
    // Down and up arrive before one snapshot. They are spread over two, so that a reader looking
    // once a frame sees both: first Began at (10, 20), then Ended at (30, 20). The second tap has
    // to wait for the third.
    Input::Put({0, {30, 20}, Ended});
    Input::Put({0, {50, 50}, Began}); // the second tap of a quick pair
    Input::Put(Key::J, true);
    // Keys are spread out in the same way: held in the first snapshot, released in the second.
    Input::Put(Key::J, false);
    EXPECT_FALSE(Input::WentDown()); // nothing before the snapshot

    Input::TakeSnapshot();
    EXPECT_TRUE(Input::WentDown());
    EXPECT_EQ(Input::Pointer(), Vector2(10, 20));
    EXPECT_TRUE(Input::KeyWentDown(Key::J) && Input::IsKeyHeld(Key::J));

    Input::TakeSnapshot();
    EXPECT_FALSE(Input::WentDown());
    EXPECT_EQ(Input::Pointers().front().Phase, Ended);
    EXPECT_EQ(Input::Pointer(), Vector2(30, 20));
    EXPECT_FALSE(Input::KeyWentDown(Key::J) || Input::IsKeyHeld(Key::J));

    Input::TakeSnapshot();
    EXPECT_TRUE(Input::WentDown());
    EXPECT_EQ(Input::Pointer(), Vector2(50, 50));
}

TEST(InputTest, ThePrimaryPointerIsWhoCameFirstAndKeepsItsLastPlace) {
    Input::Put({7, {100, 100}, Began}); // keys that steer put a finger
    Input::TakeSnapshot();
    Input::Put({Input::LeftButton, {500, 500}, Began}); // the mouse clicks a button meanwhile
    Input::TakeSnapshot();
    // Finger 7 came first and stays the primary pointer. The mouse counts among the pointers but
    // not among the touches.
    EXPECT_EQ(Input::Pointer(), Vector2(100, 100));
    EXPECT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Pointers().size(), 2u);

    Input::Put({7, {120, 90}, Ended});
    Input::TakeSnapshot();
    EXPECT_EQ(Input::Touches().front().Phase, Ended);
    // Ended is reported for one snapshot, then the touch is gone. The primary pointer stays at its
    // last place, (120, 90), and does not jump to the mouse, which is still down at (500, 500).
    Input::TakeSnapshot();
    EXPECT_TRUE(Input::Touches().empty());
    EXPECT_EQ(Input::Pointer(), Vector2(120, 90));
}

TEST(InputTest, WithoutMultiTouchOnlyTheFirstFingerExists) {
    for (bool multiTouch : {true, false}) {
        Input::MultiTouch = multiTouch;
        for (int id = 0; id < 5; ++id) Input::Put({id, {float(id), 0}, Began});
        Input::TakeSnapshot();
        EXPECT_EQ(Input::Touches().size(), multiTouch ? 5u : 1u);
        // Lifts the ignored fingers too; they must not turn up as touches now.
        for (int id = 0; id < 5; ++id) Input::Put({id, {float(id), 0}, Ended});
        Input::TakeSnapshot();
        // The first snapshot reports the end, the second drops the touches, so the next round
        // begins with none.
        Input::TakeSnapshot();
        EXPECT_TRUE(Input::Touches().empty());
    }
}

} // namespace
