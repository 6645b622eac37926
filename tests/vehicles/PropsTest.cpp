/*
 * Sets props, effects and respawning things on a floor high above the city and checks how they
 * break, vanish and return. The services come from the real boot scene, and a plain object stands
 * in for the player; moving it is how the tests control distance. PutProp takes a prop through its
 * start: cloned, initialised while hidden, then made alive with its Broken event counted in
 * _broken. The long runs matter, because standing, lying, sinking and respawning follow each other
 * in time.
 */
#include "cameras/scripted/Effect.h"
#include "vehicles/props/PropsService.h"
#include "world/streaming/LevelStreamingDirector.h"
#include "world/utility/RespawnMe.h"

#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "support/Stage.h"

namespace Vantor {

namespace {

// The real city's services, and a floor high above it on which things stand.
class PropsTest : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        // The templates have to be known before anything is cloned from them. Faults in their text
        // become failures here, instead of showing up later as a missing object.
        Problems problems = Content::Read("templates/props_test.txt", R"(
            {name: test_floor, layer: Ground, box: [90, 1, 90]}
            {name: test_sign, from: road_sign}
            {name: test_crate, layer: Props, PropBreakable: {isAlignBrokenToClean: true}, children: [
                {name: clean, box: 1, layer: Props, Body: {Kinematic: true}},
                {name: broken, active: false, children: [{name: piece, box: 0.4, layer: Props, at: [0, 0.1, 0], Body: {Kinematic: true}}]},
            ]}
            {name: test_apple, RespawnMe: {data: {SpawnCD: 3}}})");
        for (const std::string& text : problems.Texts()) ADD_FAILURE() << text;
        Scenes::Load({.Path = "Boot.txt", .EndsOthers = true});
        // Loading goes on over several frames, so the test waits until the gameplay services exist
        // and the streaming director knows a position for the player. Only then is the director
        // told to follow the test's own object.
        ASSERT_TRUE(RunUntil(
            [] { return Services::HasAny(ServiceLifetime::Gameplay) && Services::Get<LevelStreamingDirector>().PlayerPosition(); }));
        Clone(Content::Get<Object>("test_floor"), Pose{Place - WorldUp, {}});
        _player = Object::Create("player", Pose{Place + Vector3(5, 0, 0), {}});
        Services::Get<LevelStreamingDirector>().Run(*_player);
    }

    // Clones a template at Place plus the offset and returns the wanted part of the clone. Unlike
    // PutProp it starts nothing.
    template <class T> static T& Put(std::string_view id, Vector3 offset = {}) {
        return Clone(Content::Get<T>(id), Pose{Place + offset, {}});
    }

    Prop& PutProp(std::string_view id) {
        Prop& prop = Put<Prop>(id);
        prop.Init();
        EXPECT_FALSE(prop.IsActiveSelf());
        // Subscribed before the prop becomes alive, so a break that happens at once would be
        // counted as well.
        prop.Broken.Subscribe(_listener, [this] { ++_broken; });
        prop.SetAlive(true);
        return prop;
    }

    static constexpr Vector3 Place{0, 200, 0};
    Ref<Object> _player;
    Owner _listener;
    int _broken = 0;
};

TEST_F(PropsTest, ABinFallsSinksAndRespawnsWhenThePlayerIsFar) {
    Prop& bin = PutProp("bin");
    auto& body = bin.GetObject().Get<Body>();
    auto kick = [&] { body.SetVelocity({0, 2, 4}); };
    Run(1);
    kick();
    Run(4);
    // The first kick comes just 1 s after the start and may not break the bin; the same kick 4 s
    // later does.
    EXPECT_EQ(_broken, 0) << "not before it has stood for a moment";
    kick();
    Run(1);
    EXPECT_EQ(_broken, 1);
    Run(6);
    EXPECT_TRUE(body.IsKinematic());
    float lies = bin.GetObject().Position().y;
    Run(20);
    // It lies still as a kinematic body first and then goes down more than 1 m without falling.
    EXPECT_LT(bin.GetObject().Position().y, lies - 1) << "it sinks";
    Run(40);
    EXPECT_FALSE(bin.IsActiveSelf()) << "before his eyes nothing stands up";
    // At 5 m the player kept the bin from returning, though its time had long passed. At 31 m it
    // comes back within a second, at its first place and not where it lay.
    _player->SetPosition(Place + Vector3(31, 0, 0));
    Run(1);
    EXPECT_TRUE(bin.IsActiveSelf());
    EXPECT_LT(Distance(bin.GetObject().Position(), Place), 0.1f);
}

TEST_F(PropsTest, FarFromThePlayerThereIsNothingToTouch) {
    Prop& bin = PutProp("bin");
    Run(3);
    EXPECT_TRUE(bin.GetObject().Get<Collider>().IsEnabled());
    // At 13 m the collider is switched off, while the prop itself stays.
    _player->SetPosition(Place + Vector3(13, 0, 0));
    Run(1);
    EXPECT_FALSE(bin.GetObject().Get<Collider>().IsEnabled());
    EXPECT_TRUE(bin.GetObject().Get<Body>().IsKinematic()) << "or it would fall";
    bin.SetAlive(false);
    EXPECT_FALSE(bin.IsActiveSelf());
}

TEST_F(PropsTest, ASignGivesWayToCarsAlone) {
    Prop& sign = PutProp("test_sign");
    auto& body = sign.GetObject().Get<Body>();
    Run(3);
    EXPECT_TRUE(body.IsKinematic());
    // The body stood kinematic until now, so PreBreak has to come before the push for the push to
    // break the sign.
    sign.PreBreak();
    body.SetVelocity({6, 0, 0});
    Run(1);
    EXPECT_EQ(_broken, 1);
}

TEST_F(PropsTest, ACrateMakesWayForItsPieces) {
    Prop& crate = PutProp("test_crate");
    Object &clean = *crate.GetObject().FindChild("clean"), &broken = *crate.GetObject().FindChild("broken");
    Run(3);
    EXPECT_TRUE(clean.IsActiveSelf());
    EXPECT_FALSE(broken.IsActiveSelf());
    // The clean part takes the push, and breaking swaps it for the broken one. The pieces must
    // appear where the clean part had got to, which is why the piece is expected beyond z = 0.5.
    clean.Get<Body>().SetVelocity({0, 0, 6});
    Run(1);
    EXPECT_FALSE(clean.IsActiveSelf());
    EXPECT_TRUE(broken.IsActiveSelf());
    EXPECT_GT(broken.FindChild("piece")->Position().z, 0.5f) << "where it was pushed to";
}

TEST_F(PropsTest, ACrateThatBreaksAgainLeavesItsPiecesAtTheSamePlace) {
    Prop& crate = PutProp("test_crate");
    // Breaks the crate and gives the distance of the piece from its parent at the first moment
    // that it shows. The template puts it 0.1 m above the parent.
    auto breakIt = [&] {
        Run(3);
        crate.GetObject().FindChild("clean")->Get<Body>().SetVelocity({0, 0, 6});
        Object& broken = *crate.GetObject().FindChild("broken");
        EXPECT_TRUE(RunUntil([&] { return broken.IsActiveSelf(); }, 1));
        return Distance(broken.FindChild("piece")->Position(), broken.Position());
    };
    EXPECT_LT(breakIt(), 0.25f);
    // Taking the crate away and putting it back must also put the pieces back. Otherwise the
    // second break would start from where they had flown.
    crate.SetAlive(false);
    crate.SetAlive(true);
    EXPECT_LT(breakIt(), 0.25f);
}

TEST_F(PropsTest, PropsLiveWithTheirPartAndTheQuality) {
    auto& props = Services::Get<PropsService>();
    Scene part = Scenes::Active();
    Prop& bin = Put<Prop>("bin");
    // The bin is placed in the scene before the service takes the scene over.
    props.AddScene(part);

    struct Case {
        bool IsPartOn, AreAllowed, IsThere;
    };

    // The bin is there only if both the part is on and props are allowed. The fourth case switches
    // the part back on while props are still forbidden, which must not bring the bin back.
    for (auto [isPartOn, areAllowed, isThere] :
        {Case{true, true, true}, {true, false, false}, {false, false, false}, {true, false, false}, {true, true, true}}) {
        props.SetSceneActive(part, isPartOn);
        props.SetEnabled(areAllowed);
        EXPECT_EQ(bin.IsActiveSelf(), isThere);
    }
}

// Lets a test write an effect as content text and fetch it by its Id. The kind has to be added
// before text that uses it is read.
struct EffectHolder {
    std::string Id;
    OneOf<Effect> Plays;
};

TEST_F(PropsTest, AnEffectFollowsItsTargetAndWaitsItsTime) {
    AddKinds<Content, EffectHolder>();
    Problems problems = Content::Read("config/effect_test.txt", R"(EffectHolder {Id: splash, Plays: HapticPlusEffect {Preset: Warning,
        Effect2: DelayEffect {Delay: 1, DelayedEffect: EffectWithInstantiate {EffectPrefab: water_splash, PlaceLocally: true}}}})");
    for (const std::string& text : problems.Texts()) ADD_FAILURE() << text;
    const Effect& effect = *Content::Get<EffectHolder>("splash").Plays;
    effect.Play(EffectPlace::At(*_player));
    EXPECT_EQ(PlayedHaptics().back(), Haptic::Warning);
    // The haptic comes at once, the splash after its delay of 1 s: at 0.9 s there is nothing yet,
    // at 1.1 s it hangs below the target, and a good 2 s later it has gone by itself.
    Run(0.9f);
    EXPECT_TRUE(_player->Children().empty());
    Run(0.2f);
    ASSERT_EQ(_player->Children().size(), 1u);
    Run(2.1f);
    EXPECT_TRUE(_player->Children().empty());
    // Played with a place but no target. The splash is placed locally and has nothing to hang on,
    // so the player gets none.
    effect.Play({Place});
    Run(1.5f);
    EXPECT_TRUE(_player->Children().empty()) << "this one needs a target";
}

TEST_F(PropsTest, AnAppleThatWasTakenGrowsAgainUnseen) {
    auto& first = Put<RespawnMe>("test_apple", {0, 0, 30});
    Run(0.2f);
    // After the first frames the apple hangs below a spawner, which is what brings it back. The
    // search includes inactive objects, as the apple may be hidden itself.
    auto& spawner = first.GetObject().GetUp<MyLittleSpawner>(Inactive::Include);
    ASSERT_TRUE(spawner.Current());
    EXPECT_TRUE(spawner.Current()->IsActiveInTree());
    spawner.Current()->Destroy();
    // Two of the 3 s of waiting have passed, so it is still too early.
    Run(2);
    EXPECT_FALSE(spawner.Current());
    _player->SetPosition(Place + Vector3(0, 0, 20));
    // The 3 s are over by now, but the player stands 10 m from the place, and that alone holds the
    // apple back.
    Run(2);
    EXPECT_FALSE(spawner.Current()) << "he looks at the place";
    // From 70 m away the new apple exists almost at once but stays inactive, so existing and being
    // shown are checked apart.
    _player->SetPosition(Place - Vector3(0, 0, 40));
    Run(0.1f);
    ASSERT_TRUE(spawner.Current());
    EXPECT_FALSE(spawner.Current()->IsActiveSelf()) << "too far away to be seen";
}

} // namespace

} // namespace Vantor
