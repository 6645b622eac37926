/*
 * Checks in which order and how often components get their hooks. The tests build objects with a
 * Probe, run frames or flip switches, and compare the list that Probe::Take returns. Take also
 * empties the record, so a bare call to it throws away the calls of the preparation. Where
 * something must happen in the middle of a hook, the test puts an action into Probe::Then and
 * clears it afterwards.
 */
#include "Probe.h"
#include "platform/base/Event.h"
#include "platform/base/Log.h"
#include "platform/data/Describe.h"
#include "platform/frame/Frame.h"
#include "platform/scene/Scenes.h"
#include "platform/tweens/Tween.h"

#include <gmock/gmock.h>

using namespace Vantor::Platform;
using testing::IsEmpty;

namespace {

using LifecycleTest = SceneTest;

// Making an object calls the first three hooks at once, while the start waits for the next frame.
// Destroy works the same way in reverse: disabled comes at once and destroyed in the next frame,
// with no frame or late call in between.
TEST_F(LifecycleTest, EachHookHasItsPlaceInTheFrame) {
    Object& car = Probe::Make("car").GetObject();
    EXPECT_EQ(Probe::Take(), (Calls{"car.prepared", "car.created", "car.enabled"}));
    for (int i = 0; i < 2; ++i) App::RunFrame(); // the first physics step is due in the second
    EXPECT_EQ(Probe::Take(), (Calls{"car.started", "car.frame", "car.late", "car.step", "car.frame", "car.late"}));
    // Pausing calls the hook directly, so no frame is needed here.
    App::Pause(true);
    App::Pause(false);
    EXPECT_EQ(Probe::Take(), (Calls{"car.pause", "car.resume"}));

    car.Destroy();
    EXPECT_EQ(Probe::Take(), (Calls{"car.disabled"}));
    App::RunFrame();
    EXPECT_EQ(Probe::Take(), (Calls{"car.destroyed"}));
}

// A component is on only if its own switch, its object's switch and those of all parents are on.
// The hooks report changes of that sum and not of a single switch.
TEST_F(LifecycleTest, OnAndOffComeInPairs) {
    Object& house = Object::Create("house");
    Probe& door = Probe::Make("door", &house);
    App::RunFrame();
    Probe::Take();

    house.SetActive(false);
    // Already off through the house, so this call is silent, and so is the house coming back on.
    // Only enabling the door again gives "door.enabled".
    door.SetEnabled(false);
    house.SetActive(true);
    EXPECT_TRUE(door.IsActiveSelf());
    door.SetEnabled(true);
    door.GetObject().SetActive(false);
    // The door's own object is off by now, so switching the house makes no difference to it.
    house.SetActive(false);
    house.SetActive(true);
    EXPECT_FALSE(door.GetObject().IsActiveInTree());
    App::RunFrame();
    EXPECT_EQ(Probe::Take(), (Calls{"door.disabled", "door.enabled", "door.disabled"}));

    door.SetActive(true);
    App::RunFrame();
    // No second "door.started": a component starts once, however often it is switched.
    EXPECT_EQ(Probe::Take(), (Calls{"door.enabled", "door.step", "door.frame", "door.late"}));
    // Both hooks come within the call, without waiting for a frame.
    door.RemoveNow();
    EXPECT_EQ(Probe::Take(), (Calls{"door.disabled", "door.destroyed"}));
    EXPECT_EQ(house.FindDown<Probe>(Inactive::Include), nullptr);
    // Only the component was removed. Its object still stands under the house, and a new probe on
    // it begins from the first hook.
    house.Children().front()->Add<Probe>();
    EXPECT_EQ(Probe::Take(), (Calls{"door.prepared", "door.created", "door.enabled"}));
}

// Disabling the component leaves its routine running. Switching off the object ends it for good,
// and switching it on again does not bring it back.
TEST_F(LifecycleTest, RoutinesEndWhenTheirObjectIsSwitchedOffAndOutliveADisabledHost) {
    Probe& prop = Probe::Make("prop");
    auto loop = []() -> Routine {
        // Never ends by itself, so a routine that has stopped was stopped from outside.
        for (;;) co_await NextFrame();
    };
    RoutineHandle routine = prop.StartRoutine(loop);
    prop.SetEnabled(false);
    App::RunFrame();
    EXPECT_TRUE(routine.IsRunning());
    prop.SetActive(false);
    EXPECT_FALSE(routine.IsRunning());
    prop.SetActive(true);
    App::RunFrame();
    EXPECT_FALSE(routine.IsRunning());
}

TEST_F(LifecycleTest, OneSwitchedOffAndOnBeforeItsTurnIsStillCalled) {
    Probe::Make("a");
    Probe& b = Probe::Make("b");
    App::RunFrame();
    Probe::Take();
    // Runs inside the frame pass, after a's turn and before b's. Although b leaves and returns in
    // that moment, it keeps its place and gets exactly one frame call.
    Probe::Then = [&](Probe&, const std::string& call) {
        if (call != "a.frame") return;
        b.SetActive(false);
        b.SetActive(true);
    };
    App::RunFrame();
    Probe::Then = nullptr;
    EXPECT_EQ(Probe::Take(), (Calls{"a.step", "b.step", "a.frame", "b.disabled", "b.enabled", "b.frame", "a.late", "b.late"}));
}

// What is made during the frame pass gets its start before the late pass, and so does what is made
// in that start. Neither widget nor icon has a frame call in this frame, but both have a late one.
TEST_F(LifecycleTest, WhatAFrameMakesStartsBeforeItIsDrawn) {
    Probe::Make("maker");
    Probe::Then = [](Probe&, const std::string& call) {
        if (call == "maker.frame") Probe::Make("widget");
        if (call == "widget.started") Probe::Make("icon");
    };
    App::RunFrame();
    Probe::Then = nullptr;
    EXPECT_EQ(Probe::Take(), (Calls{"maker.prepared", "maker.created", "maker.enabled", "maker.started", "maker.frame", "widget.prepared",
                                 "widget.created", "widget.enabled", "widget.started", "icon.prepared", "icon.created", "icon.enabled",
                                 "icon.started", "maker.late", "widget.late", "icon.late"}));
}

// A component with a reference into its own template.
class Pointer : public Component {
public:
    Ref<Object> Inside, Outside;
    Ref<Probe> Part;
    std::vector<Ref<Object>> List;
    int Value = 1;
    // Not named in Describe, so a clone does not take it over: the copy has 0 although the
    // original has 9.
    int RunTime = 0;

    static void Describe(Describer<Pointer>& type) {
        // The fields a clone copies. A reference to something within the template is turned to its
        // counterpart in the copy, and one to something outside keeps its target.
        type.Fields<&Pointer::Inside, &Pointer::Outside, &Pointer::Part, &Pointer::List, &Pointer::Value>();
    }
};

// Clones the template while it is on, while it or its child is off, under a parent that is off,
// and with a hook that switches the copy off. The hooks that come at once differ each time, and
// the rest follow when the copy is first switched on.
TEST_F(LifecycleTest, OneTemplateClonedFourWays) {
    AddKinds<Component, Pointer>();
    Object& elsewhere = Object::Create("elsewhere");
    Object& original = Object::CreateOutside("view");
    auto& pointer = original.Add<Pointer>();
    Probe& probe = original.Add<Probe>();
    Object& child = Object::Create("child", &original);
    Probe& part = child.Add<Probe>();
    child.SetLocalPosition({1, 2, 3});
    pointer.Inside = child;
    pointer.Outside = elsewhere;
    pointer.Part = part;
    pointer.List = {child, elsewhere};
    pointer.Value = pointer.RunTime = 9;
    // The template stands in no scene, so its probes have heard nothing, not even "prepared".
    EXPECT_THAT(Probe::Take(), IsEmpty());
    EXPECT_TRUE(original.GetScene() == Scene());

    Object& active = Clone(original);
    // Each pass covers the whole tree before the next begins, parents first. In its created hook a
    // component can thus count on its children being prepared.
    EXPECT_EQ(Probe::Take(), (Calls{"view.prepared", "child.prepared", "view.created", "child.created", "view.enabled", "child.enabled"}));
    auto& copied = active.Get<Pointer>();
    EXPECT_EQ(copied.Inside.Get(), active.Children().front());
    EXPECT_EQ(copied.Outside.Get(), &elsewhere);
    EXPECT_EQ(copied.Part.Get(), &active.Children().front()->Get<Probe>());
    EXPECT_EQ(copied.List[0], copied.Inside);
    EXPECT_EQ(copied.List[1], copied.Outside);
    EXPECT_EQ(copied.Value, 9);
    EXPECT_EQ(copied.RunTime, 0);
    EXPECT_EQ(copied.Inside->LocalPosition(), Vector3(1, 2, 3));

    original.SetActive(false);
    // Cloning a component clones its whole object and returns the matching component of the copy.
    Probe& inactive = Clone(probe);
    // A copy that is off is only prepared. A frame does not change that; created and enabled come
    // with the first switching on.
    EXPECT_EQ(Probe::Take(), (Calls{"view.prepared", "child.prepared"}));
    App::RunFrame();
    Probe::Take();
    inactive.SetActive(true);
    EXPECT_EQ(Probe::Take(), (Calls{"view.created", "child.created", "view.enabled", "child.enabled"}));
    original.SetActive(true);
    original.Children().front()->SetActive(false);
    EXPECT_FALSE(Clone(original).Children().front()->IsActiveInTree());
    // The child is off within a copy that is on, so it stops after "prepared" while its parent
    // goes on.
    EXPECT_EQ(Probe::Take(), (Calls{"view.prepared", "child.prepared", "view.created", "view.enabled"}));
    original.Children().front()->SetActive(true);
    Probe::Take();

    Object& window = Object::Create("window");
    window.SetActive(false);
    Object& cell = Clone(original, &window);
    EXPECT_EQ(Probe::Take(), (Calls{"view.prepared", "child.prepared"}));
    // The copy's own switch is on and only the window holds it back, so opening the window is
    // enough to create it.
    EXPECT_TRUE(cell.IsActiveSelf());
    window.SetActive(true);
    EXPECT_EQ(Probe::Take(), (Calls{"view.created", "child.created", "view.enabled", "child.enabled"}));

    Probe::Then = [](Probe& self, const std::string& call) {
        if (call == "view.created") self.SetActive(false);
    };
    Object& hidden = Clone(original, Pose{{5, 0, 0}, {}}, &window);
    // The created pass still reaches the child after its parent has switched the copy off. Then
    // neither is enabled, and since neither was on, no disabled call comes.
    EXPECT_EQ(Probe::Take(), (Calls{"view.prepared", "child.prepared", "view.created", "child.created"}));
    EXPECT_EQ(hidden.Position(), Vector3(5, 0, 0));
    Probe::Then = nullptr;
    hidden.SetActive(true);
    EXPECT_EQ(Probe::Take(), (Calls{"view.enabled", "child.enabled"}));

    // A changed template gives changed copies. Objects in a scene can be copied too.
    Object::Create("more", &child);
    EXPECT_TRUE(Clone(original).FindChild("child/more"));
    // This copy was made before "more" was added, and it has no tie to the template afterwards.
    EXPECT_FALSE(Clone(active).FindChild("child/more"));
    std::vector<Probe*> all;
    Scenes::FindAll(all, Inactive::Include);
    // Even a search that includes the inactive leaves out the template, as it belongs to no scene.
    EXPECT_THAT(all, testing::Not(testing::Contains(&probe)));
}

// A hook may destroy its own component, its neighbours and its parent. A hook that throws does not stop the others.
TEST_F(LifecycleTest, HooksMayDestroyAnythingInMidWalk) {
    // Owns the event, the tween and the routine, so that resetting it takes away the very thing
    // that may be calling at that moment.
    struct Ways : Owner {
        Event<> Clicked;
    };

    for (std::string way : {"frame", "step", "late", "started", "event", "tween", "routine"}) {
        for (bool throws : {false, true}) {
            SCOPED_TRACE(way);
            Probe& first = Probe::Make("first");
            Probe& acting = Probe::Make("acting");
            Probe& neighbour = Probe::Make("neighbour", &acting.GetObject());
            Probe& last = Probe::Make("last");
            Own<Ways> ways = Make<Ways>();
            // Destroys in the middle of the call: first the owner of event, tween and routine,
            // then an object earlier in the walk, the acting one itself, and its child's
            // component. The child is already going with its parent, yet it must be destroyed only
            // once.
            auto act = [&] {
                ways.reset();
                first.GetObject().Destroy();
                acting.GetObject().Destroy();
                neighbour.Remove();
                EXPECT_TRUE(acting.IsGone() && neighbour.IsGone() && first.IsGone());
                EXPECT_EQ(acting.GetObject().Name(), "acting"); // still readable
                if (throws) throw InvalidOperation("on purpose");
            };
            ways->Clicked.Subscribe(acting, act);
            // Subscribed after the acting probe, so its turn would come after act has removed it.
            // It must not be called then.
            ways->Clicked.Subscribe(neighbour, [] { ADD_FAILURE(); });
            if (way == "tween") After(*ways, 0, act);
            if (way == "routine") {
                ways->StartRoutine([&]() -> Routine {
                    co_await NextFrame();
                    act();
                });
            }
            Probe::Then = [&](Probe&, const std::string& call) {
                if (call == "acting." + way) act();
                // No hook is called "event", so the acting probe's frame raises it. This happens
                // once, since the probe is gone afterwards, and so ways is not used after its
                // reset.
                if (call == "acting.frame" && way == "event") ways->Clicked.Raise();
            };
            // One frame would not do, since the first physics step is due in the second and the
            // routine also waits for a frame.
            for (int i = 0; i < 3; ++i) App::RunFrame();
            Probe::Then = nullptr;
            Calls heard = Probe::Take();
            EXPECT_FALSE(ways);
            EXPECT_EQ(std::ranges::count(heard, "first.destroyed"), 1);
            EXPECT_EQ(std::ranges::count(heard, "acting.destroyed"), 1);
            EXPECT_EQ(std::ranges::count(heard, "neighbour.destroyed"), 1);
            // The last probe comes after the acting one in each pass. Three calls in three frames
            // show that no throw cut a pass short.
            EXPECT_EQ(std::ranges::count(heard, "last.frame"), 3);
            EXPECT_EQ(std::ranges::count(heard, "last.late"), 3);
            // Removed at once, so that the next round does not hear a second "last".
            last.GetObject().DestroyNow();
            Probe::Take();
        }
    }
}

TEST_F(LifecycleTest, QuitEndsTheLevelBeforeWhatIsKept) {
    Probe::Make("app").GetObject().SurviveSceneChanges();
    Probe::Make("level");
    App::RunFrame();
    Probe::Take();
    App::Quit();
    // Everybody hears of the quit before anything is taken down.
    EXPECT_EQ(Probe::Take(), (Calls{"app.quit", "level.quit", "level.disabled", "level.destroyed", "app.disabled", "app.destroyed"}));
}

} // namespace
