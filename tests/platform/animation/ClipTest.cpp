/*
 * Checks what clips become once they are read: the curves in ClipMotion, the mirroring of left and
 * right, and the messages for mistakes in the text. The first two tests read the figure and a
 * clip, ask the Skeleton for the number that belongs to a bone's forward turn, and follow that
 * number through time with NumberAt. The last test reads broken texts and compares the problems
 * that come back.
 */
#include "People.h"

using namespace Vantor::Platform;
using testing::ElementsAre;

namespace {

class ClipTest : public AnimationTest {};

// The two sides mirror each other in x and carry matching names, so that arm can stand for both
// arms and a left bone has its right partner. The legs are there for the clip that sets steps.
const char* Body = R"(
{name: figure, children: [
    {name: hips, at: [0, 0.8, 0], children: [
        {name: armLeft, at: [-0.3, 0.5, 0]}, {name: armRight, at: [0.3, 0.5, 0]},
        {name: legLeft, at: [-0.1, 0, 0], children: [{name: kneeLeft, at: [0, -0.35, 0], children: [{name: footLeft, at: [0, -0.35, 0]}]}]},
        {name: legRight, at: [0.1, 0, 0], children: [{name: kneeRight, at: [0, -0.35, 0], children: [{name: footRight, at: [0, -0.35, 0]}]}]},
    ]},
]}
)";

float NumberAt(const ClipMotion& motion, int number, float time) {
    for (const ClipMotion::Part& part : motion.Parts)
        if (part.Number == number) return part.Value.At(time);
    // NAN fails the comparisons in the tests, so a bone that the clip does not move cannot pass
    // unnoticed.
    return NAN;
}

} // namespace

TEST_F(ClipTest, LinesAreSmoothAndStayBetweenTheirMoments) {
    Read(Body);
    Read("AnimationClip {Id: nod, Body: figure, Length: 4, Loops: true, Poses: ["
         "{Time: 0, hips: 0}, {Time: 1, hips: 10}, {Time: 2, hips: 40}, {Time: 3, hips: 0}]}");
    const ClipMotion& motion = ClipMotion::Of(Content::Get<AnimationClip>("nod"));
    int hips = motion.Body->NumberOf(motion.Body->FindBone("hips"), Skeleton::Forward);
    float before = 0, fastest = 0;
    // The steps of 0.01 s go through the whole loop, including the stretch from 3 s to 4 s that
    // leads back to the start.
    for (int i = 0; i <= 400; ++i) {
        float value = NumberAt(motion, hips, float(i) / 100);
        EXPECT_GE(value, -1e-4f);
        EXPECT_LE(value, 40.0001f);
        fastest = std::max(fastest, std::abs(value - before));
        before = value;
    }
    // From 40 to 0 in one second is 0.4 per step on average. A cubic that is flat at both ends is
    // half as fast again in its middle, 0.6, so 0.7 leaves a little room and still catches a jump.
    EXPECT_LT(fastest, 0.7f); // no jump, also where it loops
    EXPECT_FLOAT_EQ(NumberAt(motion, hips, 1), 10);
}

TEST_F(ClipTest, OneSideDoesWhatTheOtherDidHalfALoopAgo) {
    Read(Body);
    Read("AnimationClip {Id: swing, Body: figure, Length: 1, Loops: true, Alternates: true, Poses: [{Time: 0.1, arm: [30, 5]}, {Time: 0.4, "
         "arm: -30}]}");
    const ClipMotion& motion = ClipMotion::Of(Content::Get<AnimationClip>("swing"));
    const Skeleton& body = *motion.Body;
    int left = body.NumberOf(body.FindBone("armLeft"), Skeleton::Forward),
        right = body.NumberOf(body.FindBone("armRight"), Skeleton::Forward);
    // The times stay below 0.5 so that the later one is still within the clip's length of 1: 0.45
    // on the left is compared with 0.95 on the right.
    for (float time : {0.0f, 0.1f, 0.25f, 0.4f, 0.45f})
        EXPECT_NEAR(NumberAt(motion, left, time), NumberAt(motion, right, time + 0.5f), 1e-3f) << time;
    EXPECT_EQ(body.Mirrored(left).first, right);
}

TEST_F(ClipTest, MistakesAreToldWithTheirPlace) {
    Read(Body);
    // The cases below need this clip: one suggests wave for wavee, and its first state plays it.
    Read("AnimationClip {Id: wave, Body: figure, Poses: [{Time: 0, arm: 90}]}");

    struct Case {
        const char *Text, *Told;
    };

    // Where a case expects test.txt:2, a line break in its text puts the mistake on the second
    // line, which shows that the place of the mistake itself is told and not the start of the
    // entry.
    for (const Case& wrong : {
             Case{"AnimationClip {Id: a, Body: figure, Poses: [\n{Time: 0, armm: 30}]}",
                 "test.txt:2: figure has no bone armm; did you mean arm?"},
             {"AnimationClip {Id: b, Body: figure, Poses: [{Time: 0,\narm: [1, 2, 3, 4]}]}", "test.txt:2: arm has three numbers at most"},
             {"AnimationClip {Id: c, Body: figure, Length: 1, Poses: [{Time: 2, arm: 30}]}", "2 s lies outside the clip"},
             {"AnimationClip {Id: d, Body: figure, Loops: true, Poses: [{Time: 0, stepLeft: [0.3, 0]}, {Time: 0.5, stepLeft: [-0.3, 0]}, "
              "{Time: "
              "0.6, stepLeft: [0, 0.1]}, {Time: 0.7, stepLeft: [0.3, 0]}, {Time: 0.8, stepLeft: [0, 0]}]}",
                 "its feet slide"},
             {"AnimationClip {Id: i, Events: [{Time: 0, Method: Clap}]}", "no component has a method Clap"},
             {"AnimationController {Id: e, Triggers: [Run], Layers: [{Name: Base, States: [{Name: Still, Clip: wave},\n{Name: Go, Clip: "
              "wavee}]}]}",
                 "test.txt:2: there is no AnimationClip wavee; did you mean wave?"},
             {"AnimationController {Id: f, Triggers: [Run], Layers: [{Name: Base, States: [{Name: Still},\n{Name: Go, On: Runn}]}]}",
                 "test.txt:2: f: Runn is no parameter; did you mean Run?"},
             {"AnimationController {Id: g, Layers: [{Name: Base, States: [{Name: Still},\n{Name: Go, Then: Stil}]}]}",
                 "test.txt:2: g: Stil is no state of Base; did you mean Still?"},
             {"AnimationController {Id: h, Floats: [Speed], Layers: [{Name: Base, States: [{Name: Go, On: \"Speed > fast\"}]}]}",
                 "fast is no number"},
         }) {
        // Content::Read is called directly because the fixture's Read would fail the test at the
        // first problem. Further problems may come along; one with the expected words is enough.
        EXPECT_THAT(Content::Read("test.txt", wrong.Text).Texts(), testing::Contains(testing::HasSubstr(wrong.Told))) << wrong.Text;
    }
}
