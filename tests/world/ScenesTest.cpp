/*
 * Checks what scene names say about levels and parts, how many frames an activation is spread
 * over, and how the parts of a city are loaded, woken and reloaded. The loading tests write part
 * scenes as text with AddPart and run the helper's routines to their end. They then take the
 * parts, whose activators switch the root objects on step by step.
 */
#include "world/levels/AppScenes.h"
#include "world/levels/SceneLoadHelper.h"

#include "support/Stage.h"

using namespace Vantor;

namespace {

TEST(AppScenesTest, NamesTellLevelsAndParts) {
    EXPECT_EQ(AppScenes::GetPartPath(LevelType::City, 1, 3), "LevelScenes/City_01_03.txt");
    EXPECT_EQ(AppScenes::GetPartPath(LevelType::Dungeon, 123, 12), "LevelScenes/Dungeon_123_12.txt");

    // Here -1 stands for a number that cannot be read. The pieces are judged separately: City_x_00
    // has no level but still part 0, and Menu_01_00 has both numbers without a known type.
    struct {
        std::string_view Name;
        std::optional<LevelType> Type;
        int Level, Part;
    } cases[] = {
        {"Dungeon_05_12", LevelType::Dungeon, 5, 12},
        {"City_92_00", LevelType::City, 92, 0},
        {"City_07", LevelType::City, 7, -1},
        {"City_x_00", LevelType::City, -1, 0},
        {"City__3x", LevelType::City, -1, -1},
        {"Menu_01_00", std::nullopt, 1, 0},
        {"Boot", std::nullopt, -1, -1},
    };

    for (const auto& [name, type, level, part] : cases) {
        EXPECT_EQ(AppScenes::TryGetLevelType(name), type) << name;
        EXPECT_EQ(AppScenes::FindLevelIndex(name), level) << name;
        EXPECT_EQ(AppScenes::FindPartIndex(name), part) << name;
    }
    EXPECT_TRUE(AppScenes::IsMainPartSceneName("Dungeon_05_00", LevelType::Dungeon, 5));
    EXPECT_FALSE(AppScenes::IsMainPartSceneName("Dungeon_05_01", LevelType::Dungeon, 5));
}

TEST(SceneRootsActivatorTest, TheTimesGiveTheFrames) {
    SceneRootsActivatorFactory factory;
    EXPECT_EQ(factory.GetActivationFrames(), 160);
    // The frames are limit / target, with halves going to the even number: 2.5 gives 2 and 3.5
    // gives 4. The result is at least 1, which covers 0.5 as well as a target of 0.
    for (auto [target, limit, frames] : {std::tuple(1.0, 0.5, 1), {0.05, 0.125, 2}, {0, 8, 1}, {0.1, 0.35, 4}}) {
        factory.TargetActivationDurationPerFrame = target;
        factory.ActivationTimeLimit = limit;
        EXPECT_EQ(factory.GetActivationFrames(), frames) << limit << " / " << target;
    }
}

// Tests the loading of parts alone, without a level's services.
class LoadingTest : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        Services::Register<SceneRootsActivatorFactory>(Make<SceneRootsActivatorFactory>(), ServiceLifetime::App);
        for (int i = 0; i < 6; ++i) AddPart(7, i, "{name: part, SceneRootsProvider: {}} {name: a} {name: b} {name: c}");
    }

    // False both when the routine fails and when RunUntil gives up on it.
    bool Load(int city) {
        RoutineHandle loading = _helper.StartRoutine(_helper.LoadScenesRoutine(city));
        return RunUntil([&] { return !loading.IsRunning(); }) && !loading.HasFailed();
    }

    std::string TakeParts() { // which of them are on: "10" is a part that is on and one that is off
        std::string on;
        for (const LevelPartSpecification& part : _helper.TakeParts()) on += part.Activator.IsCompleted() ? '1' : '0';
        return on;
    }

    // The scene has four roots. The one with the provider counts as on even while the part sleeps,
    // so it is subtracted.
    static int CountOn(int part) { // of the three objects
        int count = 0;
        for (Object* root : Scenes::Find(AppScenes::GetPartPath(LevelType::City, 7, part)).Roots()) count += root->IsActiveSelf();
        return count - 1;
    }

    SceneLoadHelper _helper{LevelType::City};
};

TEST_F(LoadingTest, ACityBeginsWithItsConstantPartsAndTheFirstPack) {
    AddPart(5, 0, "{name: part}");
    ASSERT_TRUE(Load(5));
    ASSERT_TRUE(Load(7));
    EXPECT_EQ(TakeParts(), "110000"); // content/config/world.txt
    // The scene of city 5 is gone, as the six parts of city 7 account for all that are open.
    EXPECT_EQ(Scenes::Open().size(), 6);
    EXPECT_EQ(CountOn(1), 3);
    EXPECT_EQ(CountOn(2), 0);
}

TEST_F(LoadingTest, APartWakesOverSomeFramesOrAtOnce) {
    ASSERT_TRUE(Load(7));
    SceneRootsActivator part = _helper.TakeParts()[2].Activator;
    // The argument is the number of frames to spread the rest over, so a smaller one wakes more at
    // a time: three objects over 2 frames make 2 now and the last one in the next call.
    part.Advance(2);
    EXPECT_EQ(CountOn(2), 2);
    part.Advance(2);
    EXPECT_EQ(CountOn(2), 3);
    EXPECT_TRUE(part.IsCompleted());
    part.Stop();
    EXPECT_EQ(CountOn(2), 0);
    // After Stop the part begins anew, and three objects over 160 frames still wake one in the
    // first.
    part.Advance(160);
    EXPECT_EQ(CountOn(2), 1);
    part.Complete();
    EXPECT_EQ(CountOn(2), 3);
}

TEST_F(LoadingTest, AReloadBringsEveryPartAnew) {
    ASSERT_TRUE(Load(7));
    Scene before = Scenes::Find(_helper.GetMainPartScenePath(7));
    RoutineHandle loading = _helper.StartRoutine(_helper.ReloadScenesRoutine(7));
    ASSERT_TRUE(RunUntil([&] { return !loading.IsRunning(); }));
    EXPECT_EQ(TakeParts(), "111111");
    // The handle belongs to the scene that was replaced, so it stays invalid although a scene with
    // the same path is open again.
    EXPECT_FALSE(before.IsValid());
    EXPECT_EQ(Scenes::Open().size(), 6);
}

TEST_F(LoadingTest, WhatIsMissingOrBrokenIsAnError) {
    EXPECT_FALSE(Load(8));
    // City 9 has a sound main part and a broken second one, so the error comes from within a part
    // and not from a missing main scene.
    AddPart(9, 0, "{name: part}");
    AddPart(9, 1, "{name: part, NoSuchThing: {}}");
    ASSERT_TRUE(Load(7));
    EXPECT_FALSE(Load(9));
    EXPECT_THAT(Errors.back(), testing::HasSubstr("NoSuchThing"));
    EXPECT_FALSE(Scenes::Find(_helper.GetMainPartScenePath(7)).IsLoaded()); // it ended first
}

} // namespace
