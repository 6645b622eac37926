/*
 * Checks who is called when an event is raised, above all when subscriptions, owners or the event
 * itself change during the raise. A subscription belongs to an owner and ends with it. The
 * handlers note their calls in order, and the tests compare that list.
 */
#include "platform/base/Event.h"

#include "platform/base/Log.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <memory>
#include <vector>

using namespace Vantor::Platform;
using testing::ElementsAre;

namespace {

struct Listening : Owner {
    std::vector<int> Heard;

    void Hear(int value) { Heard.push_back(value); }

    void HearNothing() { Heard.push_back(-1); }
};

struct EventTest : testing::Test {
    Event<int> event;
    std::vector<std::string> calls;
    Own<Listening> first = Make<Listening>(), second = Make<Listening>(), third = Make<Listening>();

    // The handler takes no arguments, which an Event<int> accepts as well.
    auto Note(std::string name) {
        return [this, name] { calls.push_back(name); };
    }

    void TearDown() override { Slots::FreeEnded(); }
};

// An event takes the room of one pointer whatever its arguments are, so an object can have many of
// them cheaply.
static_assert(sizeof(Event<int, float>) == sizeof(void*));

TEST_F(EventTest, TakesMethodsAndFunctionsWithOrWithoutTheArguments) {
    event.Subscribe(*first, &Listening::Hear);
    event.Subscribe(*first, &Listening::HearNothing);
    event.Subscribe(*first, [this](int value) { first->Heard.push_back(value * 2); });
    event.Subscribe(*first, &Listening::Hear);
    event.Raise(4);
    EXPECT_THAT(first->Heard, ElementsAre(4, -1, 8, 4));

    // This ends all four subscriptions of the owner at once, the method subscribed twice included.
    event.Unsubscribe(*first);
    EXPECT_FALSE(event.HasListeners());
    event.Raise(5);
    EXPECT_EQ(first->Heard.size(), 4u);
}

TEST_F(EventTest, AListenerGoesWithItsOwner) {
    for (int i = 0; i < 100; ++i) {
        auto passing = Make<Listening>();
        event.Subscribe(*passing, Note("gone"));
    }
    EXPECT_FALSE(event.HasListeners());
    event.Subscribe(*first, Note("first"));
    event.Raise(1);
    EXPECT_THAT(calls, ElementsAre("first"));
}

TEST_F(EventTest, ARaiseWalksThoseWhoWerePresentAndStillAre) {
    // With depth 1 the handler adds one listener, removes another and ends the owner of a third.
    // The inner raise then calls first and late; its depth of 0 stops it from going deeper. The
    // outer raise skips the two that are gone and also late, which came after it began.
    event.Subscribe(*first, [this](int depth) {
        calls.push_back("first");
        if (depth > 0) {
            event.Subscribe(*first, Note("late"));
            event.Unsubscribe(*second);
            third.reset();
            event.Raise(0); // the new listener gets this one
        }
    });
    event.Subscribe(*second, Note("second"));
    event.Subscribe(*third, Note("third"));
    event.Raise(1);
    EXPECT_THAT(calls, ElementsAre("first", "first", "late"));
    event.Raise(0);
    EXPECT_THAT(calls, ElementsAre("first", "first", "late", "first", "late"));
}

TEST_F(EventTest, AHandlerMayDestroyTheEventTheSenderAndItself) {
    auto sent = std::make_unique<Event<int>>();
    std::string kept = "a text too long to lie inside the handler itself";
    // The handler ends its owner and the event while it runs and then still uses its captured
    // text, so its captures must live until it returns. The second listener is no longer called.
    sent->Subscribe(*first, [this, &sent, kept](int) {
        first.reset();
        sent->Clear();
        sent.reset();
        calls.push_back(kept);
    });
    sent->Subscribe(*second, Note("second"));
    sent->Raise(1);
    EXPECT_THAT(calls, ElementsAre(kept));
}

TEST_F(EventTest, AnErrorLeavesTheRaiseAndTheNextOneWorks) {
    bool fails = true;
    event.Subscribe(*first, [&] {
        if (fails) throw InvalidOperation("no");
    });
    event.Subscribe(*second, Note("second"));
    // The error passes through Raise to the caller and second is not reached. The later raise
    // shows that the event is not left in the middle of a walk.
    EXPECT_THROW(event.Raise(1), InvalidOperation);
    EXPECT_TRUE(calls.empty());
    fails = false;
    event.Unsubscribe(*first);
    event.Raise(1);
    EXPECT_THAT(calls, ElementsAre("second"));
}

} // namespace
