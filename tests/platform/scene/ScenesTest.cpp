/*
 * Checks how scenes are loaded, activated and unloaded across frames. TestSource stands in for
 * stored scenes: it answers by path and builds objects with a Probe, so the tests can follow a
 * scene by its hook calls. A load or unload is only asked for; App::RunFrame carries it out, and
 * the SceneOperation tells how far it is. The fixture registers the source before the test begins.
 */
#include "platform/scene/Scenes.h"

#include "Probe.h"
#include "platform/base/Log.h"
#include "platform/base/Reset.h"
#include "platform/data/Describe.h"
#include "platform/frame/Frame.h"
#include "platform/scene/SceneSource.h"
#include "platform/time/Routine.h"

#include <gmock/gmock.h>

#include <atomic>
#include <chrono>
#include <future>
#include <map>

using namespace Vantor::Platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Stands for a level's services initter: first in each pass, and the first to be destroyed.
class Initter : public Probe {
public:
    // The rank brings it before plain probes, although its object is built last in the level.
    static void Describe(Describer<Initter>& type) { type.Rank(2); }
};

// Scenes written in code: each has so many objects with a probe.
class TestSource : public SceneSource {
public:
    struct Draft : SceneDraft {
        Draft(std::string name, int count) : Name(std::move(name)), All(count) {}

        int Count() const override { return All; }

        // Makes at most the given number of objects and returns true while some are left. For
        // "part" with 2 objects and a budget of 1, the first call makes part0 and returns true,
        // the second makes part1 and returns false.
        bool Build(int objects) override {
            for (; objects > 0 && Made < All; --objects, ++Made) {
                Object& object = Object::CreateOutside(Name + std::to_string(Made));
                object.Add<Probe>();
                Roots.push_back(&object);
            }
            // One object more than Count tells. It comes with the call that completes the level,
            // so Build must not be called again after it has returned false.
            if (Name == "level" && Made == All) {
                Object& last = Object::CreateOutside("initter");
                last.Add<Initter>();
                Roots.push_back(&last);
            }
            return Made < All;
        }

        std::string Name;
        int All, Made = 0;
    };

    bool Has(std::string_view path) const override { return Sizes.contains(path); }

    std::unique_ptr<SceneDraft> Read(const std::string& path) const override {
        // Listed in Sizes, so the failure comes in reading and not in looking up the path.
        if (path == "broken") throw InvalidData("broken: line 3");
        if (path == "slow") {
            // Gate must hold a valid future before "slow" is loaded. The time limit keeps a
            // forgotten gate from blocking the thread forever.
            Gate.wait_for(std::chrono::seconds(10));
            HasRead = true;
        }
        // The path is not checked here: it must be one of those for which Has is true.
        return std::make_unique<Draft>(path, Sizes.find(path)->second);
    }

    // The comparison with less<> lets Has look up a string_view without making a string of it.
    std::map<std::string, int, std::less<>> Sizes{
        {"boot", 1}, {"level", 1}, {"part", 2}, {"other", 1}, {"big", 3000}, {"broken", 1}, {"slow", 1}};
    std::future<void> Gate;
    // Atomic because the reading thread may set it while the test looks, and mutable because Read
    // is const.
    mutable std::atomic<bool> HasRead = false;
};

class ScenesTest : public SceneTest {
protected:
    ScenesTest() {
        AddKinds<Component, Initter>();
        SceneSource::Use(&_source);
    }

    // Returns how many frames it took, 0 if the operation was done already. The limit keeps a
    // stuck operation from hanging the test.
    static int FramesUntil(const SceneOperation& operation) {
        int frames = 0;
        for (; !operation.IsDone() && frames < 1000; ++frames) App::RunFrame();
        return frames;
    }

    static void Open(std::string path) { FramesUntil(Scenes::Load({.Path = path})); }

    static size_t CountProbes() {
        std::vector<Probe*> all;
        Scenes::FindAll(all, Inactive::Include);
        return all.size();
    }

    TestSource _source;
};

// A load asked for in a hook opens in the next frame, ahead of the hooks of that frame.
TEST_F(ScenesTest, NothingOpensInsideItsOwnCallOrAHook) {
    Probe::Make("runner");
    Probe::Then = [](Probe&, const std::string& call) {
        if (call == "runner.frame") Scenes::Load({.Path = "boot"});
    };
    std::vector<std::string> loaded;
    Scenes::Loaded.Subscribe(*Scenes::Active().Roots().front(), [&](Scene scene) {
        EXPECT_TRUE(scene.IsLoaded());
        loaded.push_back(scene.Name());
    });
    App::RunFrame();
    // The load has been asked for but nothing is open. The scene in which the runner stands is not
    // listed either.
    EXPECT_THAT(Scenes::Open(), IsEmpty());
    Probe::Then = nullptr;
    Probe::Take();
    App::RunFrame();
    EXPECT_THAT(loaded, ElementsAre("boot"));
    // The new scene is made and started before the physics step, so it takes part in the whole
    // frame, after the runner.
    EXPECT_EQ(Probe::Take(), (Calls{"boot0.prepared", "boot0.created", "boot0.enabled", "boot0.started", "runner.step", "boot0.step",
                                 "runner.frame", "boot0.frame", "runner.late", "boot0.late"}));
    // The first scene loaded becomes the active one, and new objects go there.
    EXPECT_EQ(Scenes::Active(), Scenes::Find("boot"));
    EXPECT_EQ(&Object::Create("new"), Scenes::Active().Roots().back());

    SceneOperation nothing = Scenes::Unload({});
    // Even with nothing to unload the operation is done only in a frame, and it does not count as
    // failed.
    EXPECT_FALSE(nothing.IsDone());
    App::RunFrame();
    EXPECT_TRUE(nothing.IsDone() && !nothing.HasFailed());
}

TEST_F(ScenesTest, AWithheldLoadWaitsAndBlocksNobody) {
    SceneOperation level = Scenes::Load({.Path = "level", .IsWithheld = true});
    SceneOperation dropped = Scenes::Load({.Path = "other", .IsWithheld = true});
    SceneOperation part = Scenes::Load({.Path = "part"});
    for (int i = 0; i < 5; ++i) App::RunFrame();
    // A withheld load stops at 0.9: everything is prepared but for the opening.
    EXPECT_EQ(level.Progress(), 0.9f);
    EXPECT_FALSE(level.IsDone() || level.MayActivate());
    EXPECT_TRUE(part.IsDone());
    // Only "part" is open, although it was asked for after the two that wait.
    EXPECT_EQ(Scenes::Open().size(), 1);

    // Letting go of the handle gives up the withheld load. The count below is therefore 2, "part"
    // and "level", and not 3.
    dropped = {};
    level.AllowActivation();
    App::RunFrame();
    EXPECT_TRUE(level.IsDone());
    EXPECT_EQ(Scenes::Open().size(), 2);

    SceneOperation withheld = Scenes::Load({.Path = "other", .IsWithheld = true});
    App::RunFrame();
    FramesUntil(Scenes::Load({.Path = "boot", .EndsOthers = true}));
    // A load that ends the others also ends those still waiting, and whoever holds one sees it
    // fail.
    EXPECT_TRUE(withheld.HasFailed());
    EXPECT_THAT(Scenes::Open(), ElementsAre(Scenes::Find("boot")));
    EXPECT_EQ(CountProbes(), 1);
}

TEST_F(ScenesTest, FailuresReachOnlyWhoAwaitsThem) {
    Object& object = Object::Create("object");
    std::vector<std::string> errors;
    for (const char* path : {"broken", "nowhere"}) {
        // The path is captured by value, since the routine goes on after the loop variable is
        // gone.
        object.StartRoutine([&, path]() -> Routine {
            try {
                co_await Scenes::Load({.Path = path});
            } catch (const Error& error) {
                errors.push_back(error.what());
            }
        });
    }
    bool isOpen = false;
    object.StartRoutine([&]() -> Routine {
        co_await Scenes::Load({.Path = "part"});
        isOpen = Scenes::Find("part").IsLoaded();
    });
    for (int i = 0; i < 3; ++i) App::RunFrame();
    EXPECT_THAT(errors, ElementsAre("broken: line 3", testing::HasSubstr("nowhere")));
    // The two failures before it did not hold up this load.
    EXPECT_TRUE(isOpen);
}

// Scenes unloaded in one call go together, as if they were one, and the initter goes before all
// the rest.
TEST_F(ScenesTest, ALevelGoesInOneStepServicesFirst) {
    Open("part");
    Open("level");
    Open("other");
    Object& kept = Probe::Make("kept").GetObject();
    kept.SurviveSceneChanges();
    App::RunFrame();
    Probe::Take();
    App::RunFrame();
    EXPECT_THAT(Probe::Take(), testing::IsSupersetOf({"initter.frame", "kept.frame"}));
    App::RunFrame();
    // First in the step as well, ahead of scenes that were loaded earlier.
    EXPECT_EQ(Probe::Take().front(), "initter.step");

    Scene level = Scenes::Find("level"), part = Scenes::Find("part");
    EXPECT_GT(Clock::LevelTime(), 0);
    Scenes::SetActive(level);
    // Level time starts again from zero when another scene becomes active.
    EXPECT_EQ(Clock::LevelTime(), 0);
    std::vector<Scene> unloaded;
    Scenes::Unloaded.Subscribe(kept, [&](Scene scene) { unloaded.push_back(scene); });
    Ref<Object> inLevel = part.Roots().front();
    Probe::Then = [&](Probe&, const std::string& call) {
        // The initter belongs to "level", but objects of "part" must still be whole when it goes.
        if (call == "initter.destroyed") EXPECT_TRUE(inLevel && inLevel->IsActiveInTree());
    };
    Scenes::Unload({"level", "part"});
    App::RunFrame();
    Calls heard = Probe::Take();
    // Two calls for the initter and two for each of the three other probes. What follows comes
    // from those that stay and is cut off.
    heard.resize(8);
    EXPECT_EQ(heard, (Calls{"initter.disabled", "initter.destroyed", "level0.disabled", "part0.disabled", "part1.disabled",
                         "level0.destroyed", "part0.destroyed", "part1.destroyed"}));
    EXPECT_FALSE(inLevel);
    EXPECT_THAT(unloaded, ElementsAre(level, part));
    EXPECT_FALSE(level.IsValid());
    // The handle of an unloaded scene still knows its name, but asking for its contents throws.
    EXPECT_EQ(level.Name(), "level");
    EXPECT_THROW(level.Roots(), InvalidOperation);
    EXPECT_EQ(Scenes::Active(), Scenes::Find("other"));
    // What is left is "kept" and the one probe of "other".
    EXPECT_EQ(CountProbes(), 2);
}

// The service's step holds a helper in its routine, which ends only when the memory of both is freed.
TEST_F(ScenesTest, NoRoutineOutlivesTheServicesOfItsLevel) {
    struct Service : Owner {
        Own<Owner> Step = Make<Owner>();
    };

    Open("level");
    auto service = Make<Service>();
    int steps = 0;
    service->Step->StartRoutine([&]() -> Routine {
        // Lives in the memory of the waiting routine, so it goes only when that memory is freed.
        // The long wait below keeps it there.
        auto helper = Make<Owner>();
        helper->StartRoutine([&]() -> Routine {
            for (;; co_await NextFrame()) ++steps;
        });
        co_await Seconds(9);
    });
    App::RunFrame();
    // One step when the routine starts and one in the frame. The exchange sets the count back for
    // the second half.
    EXPECT_EQ(std::exchange(steps, 0), 2);
    Probe::Then = [&](Probe&, const std::string& call) {
        // Frees the service in the middle of the unloading. The helper's routine must not run even
        // once more in that frame.
        if (call == "initter.destroyed") service.reset();
    };
    Scenes::Unload({"level"});
    App::RunFrame();
    EXPECT_EQ(steps, 0);
}

TEST_F(ScenesTest, TheIndexKeepsTheOrderOfTheTree) {
    Scene scene = Scenes::Active();
    Object& a = Object::Create("a");
    Probe& b = Probe::Make("b");
    // Made after b and before a1, but the tree decides: a1 is on the parent, a2 on its child, and
    // b is the next root. The rank plays no part in this order.
    Initter& a2 = Object::Create("a2", &a).Add<Initter>();
    Probe& a1 = a.Add<Probe>();
    auto found = scene.Components<Probe>(Inactive::Include);
    EXPECT_THAT(found, ElementsAre(&a1, &a2, &b));
    EXPECT_THAT(scene.Components<Initter>(Inactive::Include), ElementsAre(&a2));
    a.SetActive(false);
    EXPECT_THAT(scene.Components<Probe>(Inactive::Skip), ElementsAre(&b));
    a.SetActive(true);
    EXPECT_THAT(scene.Components<Probe>(Inactive::Skip), ElementsAre(&a1, &a2, &b));
    // Moves a with all that is below it to the end of the roots.
    a.SetSiblingIndex(-1);
    EXPECT_THAT(scene.Components<Probe>(Inactive::Include), ElementsAre(&b, &a1, &a2));
    // The index must follow both a change of parent and a removal, without a frame in between.
    a2.GetObject().SetParent(&b.GetObject(), Keep::World);
    a1.Remove();
    EXPECT_THAT(scene.Components<Probe>(Inactive::Include), ElementsAre(&b, &a2));
    EXPECT_THAT(found, ElementsAre(&a1, &a2, &b)); // a span that was lent out stays valid
    b.GetObject().Destroy();
    // a2 hangs on b by now and goes with it at once.
    EXPECT_THAT(scene.Components<Probe>(Inactive::Include), IsEmpty());
}

TEST_F(ScenesTest, ABigPartComesInSlicesAndAlwaysTakesTheSameFrames) {
    SceneOperation first = Scenes::Load({.Path = "big"});
    App::RunFrame();
    EXPECT_GT(first.Progress(), 0);
    // One frame has built something but less than half, so the 3000 objects are spread over
    // several frames.
    EXPECT_LT(first.Progress(), 0.5f);
    int frames = FramesUntil(first);
    EXPECT_GT(frames, 3);
    EXPECT_EQ(CountProbes(), 3000);

    Clock::UseFixedDelta(0); // with measured time, scenes are read on a worker
    SceneOperation second = Scenes::Load({.Path = "big"});
    while (!second.IsDone()) App::RunFrame();
    // Loading the same path again adds a second copy beside the first.
    EXPECT_EQ(CountProbes(), 6000);
}

TEST_F(ScenesTest, NoUndoActsWhenItsLevelIsUnloadedWhereverItIsKept) {
    Open("level");
    bool hasActed = false;
    Scenes::Find("level").Roots().front()->Get<Probe>().StartRoutine([&]() -> Routine {
        // Kept in the memory of the routine and not in the component, so it is reached only when
        // the routine is taken down with its level.
        std::vector<Undo> undos;
        undos.emplace_back([&] { hasActed = true; });
        co_await Seconds(9);
    });
    App::RunFrame();
    FramesUntil(Scenes::Unload({"level"}));
    // One more frame, in case something is cleaned up late.
    App::RunFrame();
    EXPECT_FALSE(hasActed);
}

TEST_F(ScenesTest, DroppingALoadDoesNotWaitUntilItIsRead) {
    Clock::UseFixedDelta(0);
    std::promise<void> gate;
    // Must be set before the load, since the reading thread waits on it.
    _source.Gate = gate.get_future();
    SceneOperation operation = Scenes::Load({.Path = "slow", .IsWithheld = true});
    App::RunFrame();
    // Drops the load while its thread may be waiting at the gate. The frames that follow must not
    // wait for it.
    operation = {};
    App::RunFrame();
    App::RunFrame();
    // Still unread, so the frames above went by without the reader having finished.
    EXPECT_FALSE(_source.HasRead);
    // Lets the reader finish, or the reset below would wait until its time limit.
    gate.set_value();
    ResetPlatform(); // waits for the reading thread, which needs the source
}

} // namespace
