/*
 * Bakes small scenes into meshes and asks Navigation for nearest points, paths, straight walks and
 * borders, with the expected numbers worked out from the rectangles and boxes of each scene. The
 * usual order is Pave and Build, then Open, then the questions; Path leaves its result in the
 * shared corners, which the next call replaces. Obstacles need a frame before a question can see
 * them. Several expected values are 0.3 m off a wall or an edge, because the baked ground ends
 * that far before it.
 */
#include "Town.h"

#include "platform/content/Content.h"
#include "platform/physics/Collider.h"
#include "platform/physics/Physics.h"
#include "platform/view/Renderers.h"
#include "platform/view/Shapes.h"

#include <gmock/gmock.h>

#include <limits>

namespace Vantor::Platform {

constexpr float Infinite = std::numeric_limits<float>::infinity();

// A road from west to east over hills, with a sidewalk along it.
class HillyRoad : public Town {
protected:
    // The two waves add up to heights between -3 and 3 m, so no test can pass by taking the ground
    // for flat.
    static float HeightAt(float x, float z) { return 2 * std::sin(x / 9) + std::sin(z / 7); }

    void SetUp() override {
        Town::SetUp();
        // Road and sidewalk use the same step and start at the same x, so their corners along z =
        // 6 coincide and the two areas join without a gap.
        Pave(-40, -6, 40, 6, Roads, HeightAt, 1);
        Pave(-40, 6, 40, 12, Sidewalks, HeightAt, 1);
        Open();
    }
};

TEST_F(HillyRoad, ThePointBelowKeepsItsPlaceToTheLastBit) {
    for (float x = -38.3f; x < 38; x += 0.37f) {
        // The point hangs 0.8 m above the ground, within the reach of 1 m. Its x and z must come
        // back unchanged, while the height may differ by what baking loses.
        Vector3 point(x, HeightAt(x, 1.7f) + 0.8f, 1.7f);
        auto found = Navigation::Nearest(point, 1, {.Areas = OnRoads});
        ASSERT_TRUE(found) << x;
        EXPECT_EQ(Flat(*found), Flat(point));
        EXPECT_NEAR(found->y, HeightAt(x, 1.7f), 0.2f) << x;
    }
}

TEST_F(HillyRoad, ReachesAreStraightDistances) {
    // The ground slopes here, so the nearest place to a point 1.3 m up is not right below it, but
    // it is still about 1.26 m away and out of reach.
    auto above = [](float metres) { return Vector3(0, HeightAt(0, 0) + metres, 0); };
    EXPECT_TRUE(Navigation::Nearest(above(0.8f), 1));
    EXPECT_FALSE(Navigation::Nearest(above(1.3f), 1));
    EXPECT_FALSE(Navigation::Nearest({0, 0, 30}, 10));
    // The ground ends at z = 12, and the found point at 11.7 is about 18.3 m away: 10 m is too
    // short, 20 m is enough, and a longer reach must not change the answer.
    for (float reach : {20.0f, 1000.0f, Infinite}) {
        auto found = Navigation::Nearest({0, 0, 30}, reach);
        ASSERT_TRUE(found) << reach;
        EXPECT_NEAR(found->z, 11.7f, 0.3f);
    }
    EXPECT_TRUE(Navigation::Nearest({5000, 0, 5000}, Infinite));
}

TEST_F(HillyRoad, APathOnTheRoadBeginsOnTheRoad) {
    NavFilter roads{.Areas = OnRoads};
    Vector3 west(-30, HeightAt(-30, 0), 0), east(30, HeightAt(30, 0), 0), beside(30, HeightAt(30, 8), 8);
    EXPECT_EQ(Path(west, east, roads), PathStatus::Complete);
    // Start and end are corners too, so two corners mean a straight way; hills in between add
    // none.
    EXPECT_EQ(corners.size(), 2u);
    EXPECT_NEAR(corners.back().y, east.y, 0.2f);
    // A goal on a forbidden area does not give a partial path to the road's edge. The corners left
    // by the call before must be gone as well.
    EXPECT_EQ(Path(west, beside, roads), PathStatus::Invalid);
    EXPECT_TRUE(corners.empty());
    EXPECT_EQ(Path(west, beside), PathStatus::Complete);
    EXPECT_EQ(Path(west, west), PathStatus::Complete);
    EXPECT_EQ(corners.size(), 1u);
    EXPECT_EQ(PathLength(corners), 0);
}

TEST_F(HillyRoad, AStraightWalkNamesWhatRefusedIt) {
    Vector3 sidewalk(0, HeightAt(0, 9), 9);
    // The second argument is the place to walk to, not a direction. An empty result means that the
    // walk got there; otherwise the result tells where it stopped and which area refused it.
    auto border = Navigation::WalkStraight(sidewalk, {3, 0, 0}, {.Areas = OffRoads});
    ASSERT_TRUE(border);
    EXPECT_EQ(border->Areas, OnRoads);
    EXPECT_NEAR(border->Point.z, 6, 0.3f);
    EXPECT_NEAR(border->Point.y, HeightAt(border->Point.x, 6), 0.3f);
    auto end = Navigation::WalkStraight(sidewalk, {0, 0, 50}, {});
    ASSERT_TRUE(end);
    // No area at all means that the ground itself ended, here at z = 12.
    EXPECT_EQ(end->Areas, 0u);
    EXPECT_FALSE(Navigation::WalkStraight(sidewalk, {20, 0, 8}, {}));
    // The start already lies on a forbidden area, so the walk ends at distance 0 and names no
    // area.
    auto off = Navigation::WalkStraight({0, HeightAt(0, 0), 0}, sidewalk, {.Areas = OffRoads});
    ASSERT_TRUE(off);
    EXPECT_EQ(off->Distance, 0);
    EXPECT_EQ(off->Areas, 0u);
}

TEST_F(HillyRoad, TheBorderIsFoundOnlyFromTheAreaItself) {
    auto border = Navigation::ClosestBoundary({0, HeightAt(0, 4), 4}, {.Areas = OnRoads});
    ASSERT_TRUE(border);
    EXPECT_NEAR(border->Point.z, 6, 0.3f);
    EXPECT_NEAR(border->Distance, 2, 0.3f);
    // A point 0.3 m beyond the border still counts as on the road, one 2 m beyond it does not.
    EXPECT_TRUE(Navigation::ClosestBoundary({0, HeightAt(0, 6), 6.3f}, {.Areas = OnRoads}));
    EXPECT_FALSE(Navigation::ClosestBoundary({0, HeightAt(0, 8), 8}, {.Areas = OnRoads}));
}

TEST_F(Town, NoWayLeadsIntoHousesOrToIslands) {
    Pave(0, 0, 40, 40);
    Pave(50, 0, 60, 40);
    // The house covers 15 to 25 in x and z. From z = 19 its nearest side is z = 15, so the nearest
    // free point is 0.3 m before that.
    Build({20, 2, 20}, {10, 4, 10});
    Open();
    auto inside = Navigation::Nearest({20, 0, 19}, 100);
    ASSERT_TRUE(inside);
    EXPECT_NEAR(inside->z, 14.7f, 0.3f);

    EXPECT_EQ(Path({5, 0, 20}, {35, 0, 20}), PathStatus::Complete);
    // Two slanted legs lead from x = 5 to the corner at (14.7, 14.7) and away from the one at x =
    // 25.3, with 10.6 m along the house between them: 2 * 11.05 + 10.6 = 32.7 m.
    EXPECT_NEAR(PathLength(corners), 2 * std::hypot(10 - 0.3f, 5.3f) + 10.6f, 0.5f);
    // For a goal that cannot be reached the path goes to the place nearest to it, the east edge of
    // the first ground.
    EXPECT_EQ(Path({5, 0, 20}, {55, 0, 20}), PathStatus::Partial);
    EXPECT_NEAR(corners.back().x, 39.7f, 0.3f);
    EXPECT_NEAR(corners.back().z, 20, 1);
}

TEST_F(Town, WithoutGroundThereIsNothingToFind) {
    EXPECT_FALSE(Navigation::Nearest({}, Infinite)) << "no level";
    Open();
    EXPECT_FALSE(Navigation::Nearest({}, Infinite)) << "an empty one";
    EXPECT_EQ(Path({}, {5, 0, 0}), PathStatus::Invalid);
    // Nothing is expected of this walker except that it gets through five frames without any
    // ground.
    Walker({3, 0, 3}).SetDestination({9, 0, 9});
    Run(5);
}

TEST_F(Town, StoreysAreKeptApart) {
    Pave(0, 0, 30, 30);
    Pave(10, 10, 20, 20, Sidewalks, [](float, float) { return 3.0f; });
    Open();
    // At a height of 2.5 m the upper floor is 0.5 m away and the lower one 2.5 m; at 1 m the lower
    // one is nearer.
    EXPECT_NEAR(Navigation::Nearest({15, 2.5f, 15}, 5)->y, 3, 0.06f);
    EXPECT_NEAR(Navigation::Nearest({15, 1, 15}, 5)->y, 0, 0.06f);
    EXPECT_EQ(Path({2, 0, 15}, {28, 0, 15}), PathStatus::Complete);
    EXPECT_EQ(corners.size(), 2u) << "right below";
    // No ramp joins the floors, so the way up stays partial although the goal lies on the mesh.
    EXPECT_EQ(Path({2, 0, 15}, {15, 3, 15}), PathStatus::Partial);
}

TEST_F(Town, APathHasNoMoreCornersThanAsked) {
    Pave(0, 0, 60, 20);
    // The walls stand in turn against the south and the north edge and leave 6 m open at the other
    // side. The path has to weave round five of them, which makes at least five corners besides
    // start and end.
    for (int i = 0; i < 5; ++i) Build({10.0f * static_cast<float>(i + 1), 1, i % 2 ? 13.0f : 7.0f}, {1, 2, 14});
    Open();
    EXPECT_EQ(Path({2, 0, 10}, {58, 0, 10}), PathStatus::Complete);
    size_t all = corners.size();
    EXPECT_GE(all, 7u);
    // The limit cuts the list of corners, not the search: the status is still Complete.
    EXPECT_EQ(Navigation::FindPath({2, 0, 10}, {58, 0, 10}, {}, corners, 3), PathStatus::Complete);
    EXPECT_EQ(corners.size(), 3u);
}

TEST_F(Town, AClosedDoorIsNoWay) {
    Pave(0, 0, 40, 20);
    Build({20, 1, 4.5f}, {1, 2, 9});
    Build({20, 1, 15.5f}, {1, 2, 9});
    Open();
    ASSERT_EQ(Path({5, 0, 3}, {35, 0, 17}), PathStatus::Complete);
    std::vector<Vector3> before = corners;
    // The walls leave z from 9 to 11 open, and the door fills just that.
    NavObstacle& door = Close({20, 1.05f, 10}, {1, 2, 2});
    Run(1);
    EXPECT_EQ(Path({5, 0, 3}, {35, 0, 17}), PathStatus::Partial);
    for (int i = 0; i < 1000; ++i) {
        // The first round opens the door and the last, with i = 999, closes it, so it is opened
        // once more below. After all these cuts the path must equal the first one exactly, so
        // nothing of them may remain in the mesh.
        door.SetEnabled(i % 2);
        Run(1);
    }
    door.SetEnabled(false);
    Run(1);
    EXPECT_EQ(Path({5, 0, 3}, {35, 0, 17}), PathStatus::Complete);
    EXPECT_EQ(corners, before);
}

TEST_F(Town, APathMustBeShorterThanAsked) {
    Pave(0, 0, 40, 40);
    Pave(50, 0, 60, 40);
    Build({20, 2, 15}, {1, 4, 30}); // the way round its end is 31 m long
    Open();
    auto has = [](Vector3 to, float shorterThan) { return Navigation::HasPath({18, 0, 15}, to, {}, shorterThan); };
    // Round the bare wall it is 2 * 15.07 + 1 = 31.1 m, and a little more with the distance kept
    // from it; 33 is enough and 29 is not.
    EXPECT_TRUE(has({22, 0, 15}, 33));
    EXPECT_FALSE(has({22, 0, 15}, 29)); // it looks far enough to see the other side
    EXPECT_FALSE(has({22, 0, 15}, 12));
    // The straight way is 8 m long, so the limit is tried just above and just below it.
    EXPECT_TRUE(has({10, 0, 15}, 8.1f));
    EXPECT_FALSE(has({10, 0, 15}, 7.9f));
    EXPECT_TRUE(has({22, 0, 15}, Infinite));
    // An endless limit does not turn a partial path into a path.
    EXPECT_FALSE(has({55, 0, 15}, Infinite)) << "an island";
}

TEST_F(Town, ALongTurnedBarrierHasNoGaps) {
    Pave(0, 0, 200, 200);
    Open();
    // Turned by 33 degrees, its 300 m still span about 250 m in x, more than the field's 200. It
    // crosses the edges near z = 35 and z = 165, so each start at z = 1 is cut off from its goal
    // at z = 199.
    Close({100, 1, 100}, {300, 2, 0.5f}, 33);
    Run(1);
    for (float at = 10; at < 190; at += 10) EXPECT_EQ(Path({at, 0, 1}, {at, 0, 199}), PathStatus::Partial) << at;
}

TEST_F(Town, AnOpenBorderOfATileIsCrossedBesideAnyNumberOfPosts) {
    Pave(0, 0, 48, 12);
    Open();
    for (float z : {1.0f, 3.0f, 5.0f, 7.0f, 9.0f, 11.0f}) Close({11, 1, z}, {0.2f, 2, 0.2f}); // beside the border at x = 12
    Run(10);
    // These lines run midway between the posts, 1 m from each, so the way across must be straight
    // in both directions.
    for (float z : {2.0f, 4.0f, 6.0f, 8.0f, 10.0f}) {
        EXPECT_EQ(Path({6, 0, z}, {18, 0, z}), PathStatus::Complete);
        EXPECT_EQ(corners.size(), 2u) << z;
        EXPECT_EQ(Path({18, 0, z}, {6, 0, z}), PathStatus::Complete);
        EXPECT_EQ(corners.size(), 2u) << z;
    }
}

TEST_F(Town, CarsCutOnlyWhileTheyRest) {
    Pave(0, 0, 40, 12, Roads);
    Open();
    NavObstacle& car = Close({20, 0.7f, 6}, {4, 1.4f, 2});
    // The mode is set while the obstacle is off, so that it starts with this mode when it is
    // switched on.
    car.SetEnabled(false);
    car.Mode = NavObstacle::Cuts::WhenStill;
    car.SetEnabled(true);
    auto isRoad = [&] { return Navigation::Nearest({20, 0, 6}, 0.1f, {.Areas = OnRoads}).has_value(); };
    // After 0.4 s at rest the car has not cut the road yet, after 0.6 s it has.
    Run(20);
    EXPECT_TRUE(isRoad());
    Run(10);
    EXPECT_FALSE(isRoad());
    EXPECT_TRUE(Navigation::Nearest({20, 0, 8}, 0.1f, {.Areas = OnRoads})) << "beside it the road is still one";

    // The start lies in the car's own hole, so there is no path from it until the filter ignores
    // this car.
    EXPECT_EQ(Path({20, 0, 6}, {35, 0, 6}), PathStatus::Invalid);
    EXPECT_EQ(Path({20, 0, 6}, {35, 0, 6}, {.Areas = OnRoads, .Ignore = &car}), PathStatus::Complete);

    car.GetObject().SetPosition({20.08f, 0.7f, 6});
    Run(2);
    EXPECT_FALSE(isRoad()) << "a nudge does not count";

    // A move of almost 1 m gives the road back within two frames. The car still covers x = 20, so
    // the road is cut again once it has rested.
    car.GetObject().SetPosition({21, 0.7f, 6});
    Run(2);
    EXPECT_TRUE(isRoad());
    Run(30);
    EXPECT_FALSE(isRoad());
    car.GetObject().Destroy();
    Run(2);
    EXPECT_TRUE(isRoad());
}

TEST_F(Town, AMeshIsTheSameEachTime) {
    Pave(-17, -9, 31, 44, Roads);
    Build({3, 1, 3}, {5, 2, 7});
    BakedMesh mesh = BakeMesh(source);
    EXPECT_FALSE(mesh.Tiles.empty());
    EXPECT_TRUE(BakeMesh(source).Tiles == mesh.Tiles);
    // Without Open nobody empties the shared source, and the next test would bake this ground with
    // its own.
    source = {};
}

TEST_F(Town, TheGroundIsMadeOfColliders) {
    constexpr int ground = 7, walls = 8;
    auto add = [](std::string_view name, Vector3 at, Vector3 size, int layer, Object* parent = nullptr, Vector3 turn = {}) -> Object& {
        Object& object = Object::Create(std::string(name), Pose{at, FromEuler(turn)}, parent);
        object.SetLayer(layer);
        // A box shape takes half its edges, so the sizes given below are full ones.
        object.Add<Collider>().SetShape(Shape::Box(size / 2));
        return object;
    };
    Object& city = Object::Create("city");
    Object& road = add("road", {0, -0.5f, 0}, {60, 1, 12}, ground, &city);
    road.Add<NavArea>().Area = Roads;
    Object& pavement = add("pavement", {0, 0, 9}, {60, 0.3f, 6}, ground, &city);
    pavement.Add<NavArea>().Area = Sidewalks;
    add("ramp", {0, 0.5f, 14}, {4, 0.2f, 6}, ground, &pavement, {-20, 0, 0});
    add("house", {10, 2, 9}, {4, 4, 6}, walls, &city);
    add("bin", {-10, 0.5f, 9}, {1, 1, 1}, walls, &city).Add<Body>();
    add("fence", {25, 1, 3}, {0.1f, 2, 18}, walls, &city);

    // This strip has no collider, just a drawn box whose top lies level with the road at y = 0. It
    // changes the area there, not the ground.
    Object& path = Object::Create("path", Pose{{-20, -0.1f, 4}}, &city);
    path.Add<MeshRenderer>().SetSize({2, 0.2f, 4});
    path.Get<MeshRenderer>().SetMesh(ShapeNamed("Box"));
    path.Add<NavArea>().Area = Sidewalks;
    std::vector<Collider*> colliders;
    std::vector<NavArea*> areas;
    city.FindAllDown(areas, Inactive::Skip);
    city.FindAllDown(colliders, Inactive::Skip);
    source = GatherGround(colliders, areas, 1u << ground, 1u << walls);
    Open();
    auto areaAt = [](float x, float z) {
        // The area at a place is the one whose nearest point is also the nearest of all. Ask only
        // where ground lies within 1 m, as two empty answers would be equal too.
        for (uint32_t area : {1u << Roads, 1u << Sidewalks, 1u << Walkable})
            if (Navigation::Nearest({x, 0, z}, 1, {.Areas = area}) == Navigation::Nearest({x, 0, z}, 1)) return area;
        return 0u;
    };
    EXPECT_EQ(areaAt(0, 0), 1u << Roads);
    EXPECT_EQ(areaAt(-20, 4), 1u << Sidewalks) << "it only lies on the road";
    EXPECT_EQ(areaAt(-10, 9), 1u << Sidewalks) << "what can be pushed away is no wall";
    // The height is that of the pavement's top, 0.3 / 2, and not of the bin standing there.
    EXPECT_NEAR(Navigation::Nearest({-10, 0, 9}, 1)->y, 0.15f, 0.03f);
    EXPECT_FALSE(Navigation::Nearest({10, 0, 9}, 1));
    EXPECT_EQ(Path({20, 0, 0}, {28, 0, 0}), PathStatus::Partial) << "a thin fence is one, too";
    EXPECT_EQ(Path({0, 0, 0}, {0, 1.3f, 16}), PathStatus::Complete) << "up the kerb and the ramp";
    EXPECT_GT(corners.back().y, 1);
}

TEST_F(Town, ContentNamesAreas) {
    Problems right = Content::Read("templates/a.txt", "{name: road, NavArea: Roads, NavAgent: {Areas: [Roads, Sidewalks], Speed: 6}}");
    EXPECT_THAT(right.Texts(), testing::IsEmpty());
    EXPECT_EQ(Content::Get<NavArea>("road").Area, Roads);
    EXPECT_EQ(Content::Get<NavAgent>("road").Areas, 1u << Roads | 1u << Sidewalks);
    Problems wrong = Content::Read("templates/b.txt", "{name: lawn,\n  NavArea: Grass}");
    EXPECT_THAT(wrong.Texts(), testing::ElementsAre(testing::AllOf(testing::HasSubstr("b.txt:2"), testing::HasSubstr("Grass"))));
}

} // namespace Vantor::Platform
