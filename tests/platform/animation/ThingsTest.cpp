/*
 * Checks the parts that move things other than a figure's pose: clip tracks on any property, the
 * limb rig that keeps a hand on its target, and the timeline player. Each test builds a small tree
 * of objects, lets frames pass and reads positions, fields or heard calls. Expected values come
 * from the straight lines between the moments in the text or from the lengths of the limbs.
 */
#include "People.h"

#include "platform/animation/LimbRig.h"
#include "platform/animation/Reach.h"
#include "platform/animation/Timeline.h"
#include "platform/look/Camera.h"

using namespace Vantor::Platform;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class ThingsTest : public AnimationTest {};

} // namespace

TEST_F(ThingsTest, ClipsMoveAnyNumberAndPutItBack) {
    Read(R"(
AnimationClip {Id: sink, Length: 1, Tracks: [{Path: wall, Property: at.y, Value: [[0, 0], [1, -3]]}, {Path: wall/lamp, Property: active, Value: [[0, 1], [0.5, 0]]},
    {Path: wall, Property: Camera.FieldOfView, Value: [[0, 50], [1, 70]]}]}
AnimationController {Id: barrier, Triggers: [Unlock], Layers: [{Name: Base, States: [{Name: Up}, {Name: Down, Clip: sink, On: Unlock, Fade: 0}]}]}
{name: barrier, Animator: {Controller: barrier}, children: [{name: wall, Camera: {FieldOfView: 40}, children: [{name: lamp}]}]}
)");
    Object& barrier = Clone(Content::Get<Object>("barrier"));
    Object& wall = *barrier.FindChild("wall");
    Run(0.1f);
    EXPECT_EQ(wall.LocalPosition().y, 0);
    barrier.Get<Animator>().SetTrigger(ParameterOf("Unlock"));
    // The clip lasts 1 s and Down has no Then, so the last values stay after its end.
    Run(1.1f);
    EXPECT_EQ(wall.LocalPosition().y, -3);
    EXPECT_FALSE(wall.FindChild("lamp")->IsActiveSelf());
    EXPECT_EQ(wall.Get<Camera>().FieldOfView, 70);
    // Switching off and on leads back to Up, which has no clip, and the moved values return to
    // what they were before. The field of view shows it: it becomes the object's own 40, not the
    // 50 with which the clip starts.
    barrier.SetActive(false);
    barrier.SetActive(true);
    EXPECT_EQ(wall.LocalPosition().y, 0);
    EXPECT_EQ(wall.Get<Camera>().FieldOfView, 40);
    EXPECT_TRUE(wall.FindChild("lamp")->IsActiveSelf());

    // The tracks of a controller's clips are checked against the object that uses it, already
    // while the text is read.
    Problems wrong = Content::Read("test.txt", "{name: second,\nAnimator: {Controller: barrier}}");
    EXPECT_THAT(wrong.Texts(), testing::Contains(HasSubstr("second has no wall to be moved")));
}

TEST_F(ThingsTest, HandsStayOnWhatTheyHold) {
    Object& body = Object::Create("body", Pose{{3, 1, 2}, FromEuler({0, 40, 0})});
    Object& arm = Object::Create("arm", &body);
    Object& elbow = Object::Create("elbow", &arm);
    Object& hand = Object::Create("hand", &elbow);
    elbow.SetLocalPosition({0, -0.3f, 0});
    hand.SetLocalPosition({0, -0.25f, 0.05f});
    Object& bar = Object::Create("bar", &body);
    Object& hint = Object::Create("hint", &body);
    hint.SetLocalPosition({1, 0, 0.2f});
    auto& rig = body.Add<LimbRig>();
    rig.Holds = {{hand, bar, hint}};
    // These places are 0.37 to 0.41 away from the shoulder, within the arm's reach of about 0.55,
    // so the hand can get there exactly.
    for (Vector3 place : {Vector3(0, 0.1f, 0.4f), Vector3(0.2f, -0.3f, 0.1f), Vector3(-0.1f, 0.2f, 0.3f)}) {
        bar.SetLocalPosition(place);
        rig.Weight = 1;
        App::RunFrame();
        EXPECT_LT(Distance(hand.Position(), bar.Position()), 1e-3f);
        EXPECT_GT(body.PointToLocal(elbow.Position()).x, 0); // leans to the hint
        rig.Weight = 0;
        // Nothing else poses this arm, so the last solved turn would stay and the hand would still
        // be near the bar. Turning it back shows that a rig with weight 0 leaves it alone.
        arm.SetLocalRotation({});
        App::RunFrame();
        EXPECT_GT(Distance(hand.Position(), bar.Position()), 0.01f);
    }
    // The upper part is 0.3 long and the lower one, from 0.25 and 0.05, about 0.255. Stretched out
    // they reach 0.555 along z.
    bar.SetLocalPosition({0, 0, 9});
    rig.Weight = 1;
    App::RunFrame();
    EXPECT_NEAR(body.PointToLocal(hand.Position()).z, 0.55f, 0.01f); // too far: stretched towards it
}

TEST_F(ThingsTest, TimelinesMoveAndCall) {
    Read(R"(
{name: scene, Listener: {}, TimelinePlayer: {Timeline: {Duration: 2, Markers: [0.5, 1.5],
    Tracks: [{Path: eye, Property: at.x, Value: [[0, 0], [2, 4]]}],
    Calls: [{Time: 0, What: Hit}, {Time: 1, What: {Method: Step, With: [loud]}}, {Time: 2, What: End}]}},
    children: [{name: eye}]}
)");
    Object& scene = Clone(Content::Get<Object>("scene"));
    auto& player = scene.Get<TimelinePlayer>();
    auto& heard = scene.Get<Listener>().Heard;
    Object& eye = *scene.FindChild("eye");
    // Before Play not even the call at time 0 is made.
    Run(0.5f);
    EXPECT_THAT(heard, IsEmpty());
    player.Play();
    Run(0.5f);
    EXPECT_NEAR(eye.LocalPosition().x, 1, 0.01f);
    // The eye moves 2 per second, so it stands at 1 after 0.5 s and at 3 here. Evaluate shows the
    // new time without waiting for a frame.
    player.SetTime(1.5);
    player.Evaluate();
    EXPECT_NEAR(eye.LocalPosition().x, 3, 0.01f);
    EXPECT_THAT(heard, ElementsAre("hit")); // what was jumped over is not called
    Run(1);
    EXPECT_THAT(heard, ElementsAre("hit", "end"));
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(player.Time(), player.Duration());
    EXPECT_THAT(player.Markers(), ElementsAre(0.5, 1.5));
    // Playing from the end starts over at 0. The list is never emptied in this test, so the second
    // run's calls follow the first one's.
    player.Play();
    Run(2.1f);
    EXPECT_THAT(heard, ElementsAre("hit", "end", "hit", "step loud", "end"));
}
