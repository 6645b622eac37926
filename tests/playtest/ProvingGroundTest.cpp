/*
 * Plays the same scene twice with one seed and once with another, and compares where the bodies
 * end up, without tolerance. Play() loads the content, then sets the dice and the fixed time step
 * before it opens the scene, and resets the platform at its end so that the next run starts anew.
 */
#include "core/Core.h"
#include "platform/base/Random.h"
#include "platform/base/Reset.h"
#include "platform/content/Content.h"
#include "platform/frame/Frame.h"
#include "platform/physics/Body.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"
#include "playtest/Kinds.h"

#include <gmock/gmock.h>

using namespace Vantor;

namespace {

// Where everything that moves is after a while, bones included.
std::vector<Vector3> Play(uint32_t seed, int frames) {
    Problems problems = Content::Load("content");
    for (const std::string& text : problems.Texts()) ADD_FAILURE() << text;
    RandomSource dice(seed);
    SetGameRandom(&dice);
    Clock::UseFixedDelta();
    SceneOperation opening = Scenes::Load({.Path = "show/proving.txt", .EndsOthers = true});
    for (int i = 0; i < frames; ++i) App::RunFrame();
    EXPECT_FALSE(opening.HasFailed());
    std::vector<Body*> bodies;
    Scenes::FindAll(bodies, Inactive::Include);
    std::vector<Vector3> places;
    for (const Body* body : bodies) places.push_back(body->Position());
    // The dice live in this function, so the game has to let go of them before it returns.
    SetGameRandom(nullptr);
    ResetPlatform();
    return places;
}

// The same start, dice and input give the same game, to the last bit.
TEST(ProvingGroundTest, TwoRunsEndAlike) {
    AddAllKinds();
    std::vector<Vector3> first = Play(7, 900);
    // Two empty lists would be equal as well and prove nothing.
    EXPECT_GT(first.size(), 40u);
    EXPECT_EQ(Play(7, 900), first);
    EXPECT_NE(Play(8, 900), first);
}

} // namespace
