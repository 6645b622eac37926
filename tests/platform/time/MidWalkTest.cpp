/*
 * Combines each way of being called, listed in walks, with each destructive act, listed in deeds,
 * and counts who still gets a turn. For a pair, five components are registered through
 * Walk::Begin, then a raise of the event or a frame calls them, and Cast::Turns is compared with
 * the expected number. One pair is skipped.
 */
#include "platform/base/Event.h"
#include "platform/base/Log.h"
#include "platform/frame/Frame.h"
#include "platform/tweens/Tween.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {

namespace {

// In each kind of iteration, the middle participant does something destructive. All others must still run in that frame.
struct Actor : Owner {
    Event<> Signal;
};

struct Extra : Component {
    // Called by the frame hook whatever the walk, so it must hold something: an empty
    // std::function throws when called. The test therefore first fills it with a function that
    // does nothing.
    std::function<void()> Act;

    void OnFrame() override { Act(); }
};

struct Cast {
    // Owned apart from the components, so a deed can end the holder of the event while they live
    // on.
    Own<Actor> Held = Make<Actor>();
    Extra* Self = nullptr;
    Extra* Neighbour = nullptr;
    int Turns = 0;
};

using Deed = std::function<void(Cast&)>;

// One way of iterating five participants. The third does the deed; the fourth is its neighbour.
struct Walk {
    // Compared as text in the test to choose the expected count, so renaming an entry changes what
    // is expected.
    const char* Name;
    std::function<void(Cast&, std::function<void()> act, Extra& who)> Begin;
};

const Walk walks[] = {
    {"hooks", [](Cast&, std::function<void()> act, Extra& who) { who.Act = std::move(act); }},
    {"routines",
        [](Cast&, std::function<void()> act, Extra& who) {
            // Captured by copy, because the routine runs on after Begin has returned.
            who.StartRoutine([act]() -> Routine {
                co_await NextFrame();
                act();
            });
        }},
    {"tween calls", [](Cast&, std::function<void()> act, Extra& who) { After(who, 0, std::move(act)); }},
    {"handlers", [](Cast& cast, std::function<void()> act, Extra& who) { cast.Held->Signal.Subscribe(who, std::move(act)); }},
};

const std::pair<const char*, Deed> deeds[] = {
    {"destroys himself", [](Cast& cast) { cast.Self->GetObject().Destroy(); }},
    {"removes himself", [](Cast& cast) { cast.Self->RemoveNow(); }},
    {"destroys his neighbour", [](Cast& cast) { cast.Neighbour->GetObject().Destroy(); }},
    {"ends what holds the event", [](Cast& cast) { cast.Held.reset(); }},
    {"throws", [](Cast&) { throw InvalidData("on purpose"); }},
};

TEST(MidWalkTest, WhateverOneDoesTheOthersHaveTheirTurn) {
    for (const Walk& walk : walks) {
        for (const auto& [name, deed] : deeds) {
            bool raises = std::string_view(walk.Name) == "handlers";
            if (raises && std::string_view(name) == "ends what holds the event") continue; // covered by the event tests
            SCOPED_TRACE(std::string(walk.Name) + ", one " + name);
            Cast cast;
            // Some of the components are gone by the time of the cleanup, and a Ref can be asked
            // about that where a plain pointer could not.
            std::vector<Ref<Extra>> extras;
            for (int i = 0; i < 5; ++i) {
                Extra& extra = Object::Create("Extra").Add<Extra>();
                extra.Act = [] {};
                extras.push_back(extra);
            }
            cast.Self = extras[2].Get();
            cast.Neighbour = extras[3].Get();
            for (int i = 0; i < 5; ++i) {
                auto act = [&cast, &deed, i] {
                    ++cast.Turns;
                    if (i == 2) deed(cast);
                };
                walk.Begin(cast, act, *extras[i]);
            }
            // The raise happens outside a frame, so an exception from the throwing deed has to be
            // caught here for the test to go on.
            if (raises) Guarded("The event", [&] { cast.Held->Signal.Raise(); });
            App::RunFrame();

            bool isOneLess = std::string_view(name) == "destroys his neighbour";
            bool leavesTheRaise = raises && std::string_view(name) == "throws";
            // A throw leaves the raise at the third handler, so 3 had their turn. A destroyed
            // neighbour loses his own, which makes 4. In the other walks a throw ends just the one
            // call, and all 5 are counted.
            int expected = leavesTheRaise ? 3 : isOneLess ? 4 : 5;
            EXPECT_EQ(cast.Turns, expected);
            for (const Ref<Extra>& extra : extras) {
                if (extra) extra->GetObject().Destroy();
            }
            // Lets the destroyed components go while cast, which their acts hold by reference,
            // still exists.
            App::RunFrame();
        }
    }
}

} // namespace

} // namespace Vantor::Platform
