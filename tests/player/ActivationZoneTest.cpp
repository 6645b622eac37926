/*
 * Checks that a zone switches its listed objects on while the player stands in the zone's own
 * square or in that of a child, and off elsewhere. The template is read and cloned first, then
 * IsInside is asked directly, and at last the player is moved about.
 */
#include "player/interactions/ActivationZoneAABB.h"

#include "support/PlayerStage.h"

#include <gmock/gmock.h>

namespace Vantor {

namespace {

class ActivationZoneTest : public PlayerStage {};

TEST_F(ActivationZoneTest, ThingsAreOnWhileThePlayerIsInOneOfItsSquares) {
    Problems problems = Content::Read("templates/yard.txt", R"({name: yard, children: [
        {name: fire},
        {name: zone, at: [-4, 0, 0], scale: [2, 1, 3], ActivationZoneAABB: {activationObjects: [../fire]}, children: [{at: [4, 0, 0]}]},
    ]})");
    ASSERT_THAT(problems.Texts(), testing::IsEmpty());
    Object& yard = Clone(Content::Get<Object>("yard"));
    const Object& fire = *yard.FindChild("fire");
    const auto& zone = yard.GetDown<ActivationZoneAABB>(Inactive::Include);
    // The scale is the reach to each side: x runs from -6 to -2 and z from -3 to 3. This point
    // lies on the corner, which counts, and its height does not matter. The child sits at -4 + 2 *
    // 4 = 4.
    EXPECT_TRUE(zone.IsInside({-2, 50, 3}));
    EXPECT_TRUE(zone.IsInside({4.9f, 0, 0}));
    EXPECT_FALSE(zone.IsInside({-1.9f, 0, 0}));

    std::pair<Vector3, bool> places[] = {{{0, 0, 0}, false}, {{4, 0, 0}, true}, {{-4, 0, 2}, true}, {{-4, 0, -5}, false}};
    for (auto [place, isOn] : places) {
        Put(place);
        Run(0.2f);
        EXPECT_EQ(fire.IsActiveSelf(), isOn) << place.x;
    }
}

} // namespace

} // namespace Vantor
