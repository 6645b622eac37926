/*
 * Checks how the player is led to targets: layers and their order, the route on the map and on the
 * road, arrows, markers, map icons, pointers and trigger zones. Tests create layers through
 * NavigationLayerSwitcher, add targets to them through NavigationService, let time run and then
 * count the visible views in the scene or measure where they stand on the minimap. Timing matters,
 * since routes and markers fade and are not switched at once. The last two tests check the
 * geometry of road tiles and of the trail.
 */
#include "hud/minimap/MinimapIcon.h"
#include "navigation/guidance/MinimapPointView.h"
#include "navigation/guidance/NavigationArrowPresenter.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/SpritePathView.h"
#include "navigation/routes/MinimapPathView.h"
#include "navigation/routes/RoadNavigationService.h"
#include "navigation/routes/WorldRoadNavigationPresenter.h"
#include "navigation/zones/SuckZoneService.h"
#include "support/PlayerStage.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "vehicles/body/Car.h"
#include "world/rendering/CameraSceneSetup.h"

namespace Vantor {

class GuidanceTest : public PlayerStage {
protected:
    void SetUp() override {
        PlayerStage::SetUp();
        Services::Get<CameraMover>().ForceIntro = false;
        Run(0.2f);
    }

    // Gives each test of the fixture the check for logged errors. It runs before the base class
    // takes the stage down.
    void TearDown() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        PlayerStage::TearDown();
    }

    static NavigationService& Guidance() { return Services::Get<NavigationService>(); }

    static NavigationLayerSwitcher& Switcher() { return Services::Get<NavigationLayerSwitcher>(); }

    // Returns the target so that a test can move or destroy it later. With isAlways false the
    // point may be hidden while the player is near.
    static Object& AddTarget(const NavigationLayer& layer, Vector3 place, bool isAlways = true) {
        Object& target = Object::Create("target", Pose{place});
        Guidance().AddTarget(layer, target, NavigationType::QuestLine, NavigationPointConfig::CreateVisible(isAlways), false, true);
        return target;
    }

    // Skips inactive objects, so a view that exists but is hidden isn't counted.
    template <class T> static std::vector<T*> Shown() {
        std::vector<T*> found;
        Scenes::FindAll(found, Inactive::Skip);
        return found;
    }

    // Joins the names of the layers whose path is active. Comparing the result with a single name
    // therefore also proves that no second layer is guided.
    static std::string Guided() {
        std::vector<NavigationLayer> layers;
        Guidance().GetPathActiveLayers(layers);
        std::string names;
        for (const NavigationLayer& layer : layers) names += layer.Name;
        return names;
    }

    // Gives the place as a share of the minimap's picture, where 0 and 1 are its edges.
    static Vector3 OnMap(const Component& thing) {
        return Services::Get<CameraSceneSetup>().MinimapCamera().WorldToViewport(thing.GetObject().Position());
    }
};

TEST_F(GuidanceTest, TheTopOfOneStackIsGuided) {
    // These two go onto the stack of local quests. They get their markers, but the path stays with
    // the story's stack until the test switches over.
    for (const char* name : {"C", "D"}) AddTarget(Switcher().CreateLayer(name, QuestKind::Local, false), {0, 0, 10});
    EXPECT_EQ(Guided(), "QuestLineService"); // the story's own layer, which is empty
    for (const char* name : {"A", "B"}) AddTarget(Switcher().CreateLayer(name, QuestKind::Line, false), {0, 0, 10});
    // Created last, yet with true as its third argument it doesn't take over from B.
    Switcher().CreateLayer("H", QuestKind::Line, true);
    EXPECT_EQ(Guided(), "B");
    EXPECT_EQ(Shown<MinimapPointView>().size(), 3); // B, C and D
    EXPECT_EQ(Shown<NavigationArrow>().size(), 1);
    Switcher().ChooseLayer({"A"});
    EXPECT_EQ(Guided(), "A");
    Switcher().SwitchToDailyQuests();
    // Clearing the layer doesn't take it off its stack, so it is still the guided one; only
    // RemoveLayer hands the path to C.
    Switcher().DebugClearLayer({"D"});
    EXPECT_EQ(Guided(), "D");
    Switcher().RemoveLayer({"D"});
    EXPECT_EQ(Guided(), "C");
    // A removed layer is refused by both services, each with its own exception.
    EXPECT_THROW(Guidance().SetLayerActive({"D"}, true), OutOfRange);
    EXPECT_THROW(Switcher().RemoveLayer({"D"}), InvalidOperation);
}

TEST_F(GuidanceTest, TheRouteComesForFarTargetsAfterAMoment) {
    NavigationLayer layer = Switcher().CreateLayer("A", QuestKind::Line, false);
    AddTarget(layer, {0, 0, -30}, false);
    // The target is 30 metres away, far enough for a route, but nothing may show after 0.55
    // seconds. By 1.25 seconds the route is fully visible.
    Run(0.55f);
    EXPECT_EQ(Guidance().GetRoadColor(layer).a, 0);
    Run(0.7f);
    EXPECT_EQ(Guidance().GetRoadColor(layer).a, 1);
    EXPECT_EQ(Shown<MinimapPointView>().size(), 1);
    // Now 20 metres from the target, which is near enough for both route and marker to go.
    Put({0, 0, -10});
    Run(1.2f);
    EXPECT_EQ(Guidance().GetRoadColor(layer).a, 0);
    EXPECT_THAT(Shown<MinimapPointView>(), testing::IsEmpty());
}

TEST_F(GuidanceTest, OnlyADriverSeesTheRouteOnTheRoad) {
    // Counts only marks that are more than half opaque, so those still fading in or out don't blur
    // the result.
    auto countMarks = [] {
        std::vector<SpriteRenderer*> marks;
        Shown<SpritePathView>().at(0)->GetObject().FindAllDown(marks, Inactive::Skip);
        return std::ranges::count_if(marks, [](const SpriteRenderer* mark) { return mark->Tint.a > 0.5f; });
    };
    NavigationLayer layer = Switcher().CreateLayer("A", QuestKind::Line, false);
    AddTarget(layer, {0, 0, -60});
    Run(1.5f);
    // The route has had time to appear, so the missing marks are due to the player being on foot.
    // Entering the car brings them without a new target.
    EXPECT_EQ(countMarks(), 0);
    auto& car = Services::Get<TransportService>().InstantiateTransport({&Content::Get<Car>("car_small"), {0, 0, -4}, {}});
    Services::Get<CharacterTransportService>().EnterInstant(car, Me(), true, false);
    Run(0.5f);
    EXPECT_GT(countMarks(), 5);
    Switcher().RemoveLayer(layer);
    Run(1);
    EXPECT_EQ(countMarks(), 0);
}

TEST_F(GuidanceTest, TheArrowOutlivesOtherTargets) {
    NavigationLayer layer = Switcher().CreateLayer("A", QuestKind::Line, false);
    // Two targets share one arrow. Removing the first must leave it standing, and removing the
    // second must take it away.
    Ref first = AddTarget(layer, {0, 0, 20}), led = AddTarget(layer, {0, 0, -20});
    Guidance().RemoveTarget(layer, first);
    EXPECT_EQ(Shown<NavigationArrow>().size(), 1);
    Guidance().RemoveTarget(layer, led);
    EXPECT_THAT(Shown<NavigationArrow>(), testing::IsEmpty());
}

TEST_F(GuidanceTest, FarPointsStayAtTheRimAndGoWithTheirTargets) {
    NavigationLayer layer = Switcher().CreateLayer("A", QuestKind::Line, false);
    Object& target = AddTarget(layer, {2000, 0, 0});
    Run(0.1f);
    // The target lies far outside the map, so its marker is held 5 percent from the edge: 0.95 to
    // the right here, 0.05 at the bottom after the move.
    EXPECT_NEAR(OnMap(*Shown<MinimapPointView>().at(0)).x, 0.95f, 0.005f);
    target.SetPosition({0, 0, -2000}); // behind the minimap's camera
    Run(0.1f);
    EXPECT_NEAR(OnMap(*Shown<MinimapPointView>().at(0)).y, 0.05f, 0.005f);

    Object& second = AddTarget(layer, {0, 0, -12.7f}); // takes the arrow over
    Run(0.1f);
    // The distance of 12.7 metres is shown rounded, as 13.
    EXPECT_EQ(Shown<NavigationArrow>().at(0)->GetObject().GetDown<WorldText>(Inactive::Skip).Text, "13m");
    // The objects are destroyed without RemoveTarget being called, so the service has to notice
    // that by itself.
    target.Destroy();
    second.Destroy();
    Run(0.1f);
    EXPECT_THAT(Shown<MinimapPointView>(), testing::IsEmpty());
    EXPECT_THAT(Shown<NavigationArrow>(), testing::IsEmpty());
}

TEST_F(GuidanceTest, AReusedLayerShowsNothingOfItsLastOwner) {
    NavigationLayer first = Switcher().CreateLayer("A", QuestKind::Line, false);
    AddTarget(first, {0, 0, 40});
    Run(1.5f);
    Switcher().RemoveLayer(first);
    Run(1);
    Switcher().CreateLayer("B", QuestKind::Line, false);
    // Far shorter than a new route needs to appear, so whatever is visible now could only be left
    // over from the first layer.
    Run(0.05f);
    EXPECT_THAT(Shown<MinimapPointView>(), testing::IsEmpty());
    EXPECT_THAT(Shown<NavigationArrow>(), testing::IsEmpty());
    EXPECT_EQ(Guidance().GetRoadColor({"B"}).a, 0);
}

TEST_F(GuidanceTest, ARidingIconFadesAtTheRim) {
    auto& icon = Clone(Content::Get<MinimapIcon>("minimap_shop"), Pose{{0, 0, 5}});
    auto& sprite = icon.GetObject().FindChild("icon")->Get<SpriteRenderer>();
    // The last step brings the icon back inside, which proves that the fade is undone and not just
    // run once.
    for (auto [x, alpha] : {std::pair(5.0f, 1.0f), {200, 0}, {20, 1}}) {
        icon.GetObject().SetPosition({x, 0, 0});
        Run(0.5f);
        EXPECT_EQ(sprite.Tint.a, alpha) << x;
    }
}

TEST_F(GuidanceTest, AClampedIconShrinksAtTheRim) {
    auto& icon = Clone(Content::Get<MinimapIcon>("minimap_home"), Pose{{200, 0, 0}});
    auto& sprite = icon.GetObject().GetDown<SpriteRenderer>(Inactive::Skip);
    float fullSize = sprite.GetObject().LocalScale().x;
    Run(0.1f);
    EXPECT_THAT(OnMap(sprite).x, testing::AllOf(testing::Gt(0.88f), testing::Lt(0.97f)));
    // Held at the rim, the icon is drawn at three quarters of its size.
    EXPECT_NEAR(sprite.GetObject().LocalScale().x, fullSize * 0.75f, 0.01f);
    icon.SetClampToViewportEdge(false);
    // No frame runs after the clamp is lifted: the sprite has to return to its true place at once.
    EXPECT_EQ(sprite.GetObject().Position().x, 200);
}

TEST_F(GuidanceTest, APointerFollowsItsTargetUntilItIsHidden) {
    Object& target = Object::Create("target");
    // Held as a Ref so that the test can see the pointer's destruction at the end.
    Ref pointer = Guidance().InstantiateObjectPointer(Guidance().CreateLayer("A"), NavigationType::Item, target, 2);
    target.SetPosition({3, 0, 0});
    Run(0.1f);
    Guidance().HideAndDestroyPointer(*pointer);
    target.SetPosition({9, 0, 0});
    Run(0.3f);
    // The target has moved on to 9, but a pointer being hidden stays where it was: at 3, and 2
    // above the ground. It exists for the fade and is gone 0.7 seconds after the call.
    EXPECT_EQ(pointer->GetObject().Position(), Vector3(3, 2, 0));
    Run(0.4f);
    EXPECT_FALSE(pointer);
}

TEST_F(GuidanceTest, AZoneNoticesOnlyWhatItIsFor) {
    auto& zones = Services::Get<SuckZoneService>();
    // Both zones lie on the same spot, so one walk through it tests both. The player is on foot,
    // and the second zone must stay silent.
    SuckZone &any = zones.Create({0, 0, -10}, true), &carsOnly = zones.Create({0, 0, -10}, {}, ProgressionBranch::Job);
    std::string heard;
    Owner listener;
    any.TriggerEntered.Subscribe(listener, [&] { heard += "in "; });
    any.TriggerExited.Subscribe(listener, [&] { heard += "out "; });
    carsOnly.TriggerEntered.Subscribe(listener, [&] { heard += "car "; });
    Put({0, 0, -10});
    Put({0, 0, 0});
    EXPECT_EQ(heard, "in out ");
    EXPECT_TRUE(any.ShouldStopNow({31.5f, 0.5f, -10}, {-1, 0, 0}, 30)); // its edge is 28 m away
    // One metre further out the edge is 29 metres away, and the answer turns to no.
    EXPECT_FALSE(any.ShouldStopNow({32.5f, 0.5f, -10}, {-1, 0, 0}, 30));
}

TEST_F(GuidanceTest, ARoadTileLaysTheCurveThatFitsThePath) {
    auto& tile = Clone(Content::Get<RoadNavigationElement>("road_tile_junction"));
    std::vector<BezierSpline*> splines;
    tile.GetObject().FindAllDown(splines, Inactive::Skip);
    // The curves are brought up to date before the tile looks for crossings with them.
    for (BezierSpline* spline : splines) spline->Refresh();

    struct Case {
        std::vector<Vector3> Path;
        size_t Count;
        Vector3 First, Last;
    };

    // The tile's roads end 9 metres from its middle. A path 2 metres beside the middle is laid
    // onto the road's own line, so it runs from 9 to -9 at x = 0. The corner needs 8 points, the
    // straight pieces 2. The last two cases are the same path in both directions.
    const Case cases[] = {
        {{{2, 0, 20}, {2, 0, -20}}, 2, {0, 0, 9}, {0, 0, -9}},
        {{{20, 0, 5}, {5, 0, 5}, {5, 0, 20}}, 8, {9, 0, 0}, {0, 0, 9}},
        {{{-3, 0, -4}, {-3, 0, 20}}, 2, {0, 0, -4}, {0, 0, 9}}, // begins inside
        {{{-3, 0, 20}, {-3, 0, -4}}, 2, {0, 0, 9}, {0, 0, -4}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(&one - cases);
        std::vector<RoadNavigationElementIntersection> crossings;
        tile.FindPathIntersections(one.Path, crossings);
        // Puts the crossings in the order in which the path meets them, so that AddPoints lays the
        // points in travel direction.
        std::ranges::sort(crossings, {}, &RoadNavigationElementIntersection::PathSegmentPlace);
        std::vector<Vector3> points;
        tile.AddPoints(crossings, points);
        // Must stop the test when it fails, as front() and back() may not be called on an empty
        // list.
        ASSERT_EQ(points.size(), one.Count);
        EXPECT_LT(Distance(points.front(), one.First) + Distance(points.back(), one.Last), 0.1f);
    }
}

TEST(RouteTest, TheTrailJoinsTheRouteTenMetresAhead) {
    std::vector<Vector3> route{{0, 0, 0}, {0, 0, 10}, {20, 0, 10}, {20, 0, 30}}, trail;
    WorldRoadNavigationPresenter::BuildPathViewPoints(route, {-2, 0, 4}, trail);
    ASSERT_EQ(trail.size(), 4);
    // The player stands beside the route at z = 4. Ten metres ahead means 6 up to the corner at z
    // = 10 and 4 along the next stretch, which gives (4, 0, 10). From there the trail takes over
    // the route's remaining points.
    EXPECT_LT(Distance(trail[1], {4, 0, 10}), 0.01f);
    EXPECT_EQ(trail[2], route[2]);
}

} // namespace Vantor
