/*
 * Shows the map and checks where its icons, roads and labels end up, in pixels, fill shares and
 * texts. Places are given as shares of the picture, which is 1080 pixels wide and high at scale 1,
 * and (960, 540) is the middle of the screen. Icons and lines are hidden and used again, so some
 * tests count the inactive ones too. The last test hides the map and follows the map button
 * through its flight, its first press and its bounce.
 */
#include "support/GameUiStage.h"

#include "platform/device/Input.h"
#include "quests/map/UIMapButton.h"
#include "quests/map/UIMapView.h"

using namespace Vantor;
using testing::ElementsAre;

namespace {

class MapTest : public GameUiStage {
protected:
    void SetUp() override {
        GameUiStage::SetUp();
        View = Show("{name: test_map, from: map_view}", "test_map").Get<UIMapView>();
        // The player's icon and the center of the view both start in the middle of the picture,
        // unzoomed.
        View->Show({{0.5f, 0.5f}}, {0.5f, 0.5f}, 1);
    }

    // Searches below the map view. Hidden objects are left out by default; Inactive::Include finds
    // those that wait to be used again.
    template <class T> std::vector<T*> All(Inactive inactive = Inactive::Skip) const {
        std::vector<T*> found;
        View->GetObject().FindAllDown(found, inactive);
        return found;
    }

    static Vector2 PixelOf(const Object& object) { return Canvas::Of(object)->WorldToPixel(object.Position()); }

    // Takes the first boss icon even if it is hidden, so it can be called before a map state is
    // set. The icon and the path must exist, as neither is checked.
    Object& Boss(std::string_view path) const { return *All<UIMapViewBossIcon>(Inactive::Include).front()->GetObject().FindChild(path); }

    Ref<UIMapView> View;
};

TEST_F(MapTest, ScrollingCentersAPointAndZoomingKeepsItThere) {
    View->Show({{0.6f, 0.45f}}, {0.6f, 0.45f}, 1);
    const Object& player = All<UIMapIcon>().front()->GetObject();
    EXPECT_LT(Distance(PixelOf(player), {960, 540}), 1);
    View->SetScale(2.5f);
    EXPECT_LT(Distance(PixelOf(player), {960, 540}), 1);
    View->SetScale(1);
    // Unzoomed, the picture cannot move aside for the point, which lies off the middle by (0.6 -
    // 0.5) * 1080 = 108 and (0.45 - 0.5) * 1080 = -54 pixels.
    EXPECT_LT(Distance(PixelOf(player), {960 + 108, 540 - 54}), 1) << "the whole picture is centered";
    // Points outside the picture are held at its edges: -1 becomes 0.
    EXPECT_EQ(View->MapCameraViewportPointToScrollNormalizedPosition({-1, 1}, 3), Vector2(0, 1));
    EXPECT_EQ(View->MapCameraViewportPointToScrollNormalizedPosition({1, 1}, 1).y, 0) << "exactly as high as the viewport";
}

TEST_F(MapTest, AReusedIconKeepsNothingOfItsEarlierBusiness) {
    MapIconSpecification bakery[] = {{.MapCameraViewportPoint = {0.4f, 0.5f}, .Title = "BAKERY", .CombatPower = 120}, {{0.6f, 0.5f}}};
    View->SetLoopedBusinessIcons({"bakery"}, bakery);
    // The reference stays good after the icons are cleared below, because they are kept for the
    // next business.
    UIMapIcon& icon = *View->FindLoopedBusinessIcon({"bakery"});
    auto& power = icon.GetObject().FindChild("body/near/powerText")->Get<Label>();
    EXPECT_EQ(power.Text(), "<sprite=2> 120");
    View->StartIconBounce({"bakery"});
    Run(0.15f);
    EXPECT_NEAR(icon.GetObject().LocalScale().x, 1.2f, 0.02f);

    // Clears the icons in the middle of the bounce, while this one is about 1.2 times its size.
    // Its next user must find it at scale 1, without the old title and power.
    View->ClearLoopedBusinessIcons({"bakery"});
    MapIconSpecification tuning[] = {{{0.1f, 0.1f}}, {{0.2f, 0.2f}}};
    View->SetLoopedBusinessIcons({"tuning"}, tuning);
    Run(1.4f);
    EXPECT_EQ(All<UIMapIcon>(Inactive::Include).size(), 3u) << "the player's, and two reused ones";
    EXPECT_FALSE(power.IsActiveSelf());
    EXPECT_EQ(icon.GetObject().FindChild("body/near/titleText")->Get<Label>().Text(), "");
    EXPECT_EQ(icon.GetObject().LocalScale().x, 1);

    std::vector<std::string> tapped;
    View->LoopedBusinessIconClick.Subscribe(*View, [&](const BusinessId& id) { tapped.push_back(id.Value); });
    // A click must report the business that the icon stands for now, not the one it was first made
    // for.
    icon.Click.Raise(icon);
    EXPECT_THAT(tapped, ElementsAre("tuning"));

    View->SetScale(1);
    Run(0.6f);
    EXPECT_EQ(icon.GetObject().FindChild("body/near")->Get<AlphaGroup>().Alpha(), 0) << "no caption from afar";
}

TEST_F(MapTest, LinesArePooledAndStayOnThePicture) {
    auto handle = View->CreateRoadRenderer();
    Vector2 points[] = {{0.5f, 0.5f}, {2, -1}};
    View->SetRoadPoints(handle, {}, points);
    // Points count from the middle of the picture, in pixels. (2, -1) is first held at the corner
    // (1, 0), which gives 0.5 * 1080 = 540 and -540.
    EXPECT_THAT(All<Polyline>().front()->Points, ElementsAre(Vector2(0, 0), Vector2(540, -540)));
    View->DestroyRoadRenderer(handle);
    // A second call for the same handle must do nothing. If it put the line back twice, the two
    // lines made below could be one and the same, and the count of 2 would fail.
    View->DestroyRoadRenderer(handle);
    EXPECT_THROW(View->SetRoadPoints(handle, {}, points), KeyNotFound);
    View->CreateRoadRenderer();
    View->CreateRoadRenderer();
    EXPECT_EQ(All<Polyline>().size(), 2u);
    EXPECT_EQ(All<Polyline>(Inactive::Include).size(), 2u);
}

TEST_F(MapTest, ABossShowsTheCapturedShareAndStaysOnTheScreen) {
    using enum DistrictLockState;
    using Table = std::vector<std::pair<DistrictState, GangType>>;
    auto& bar = Boss("progressPivot/bar").Get<Image>();
    View->SetMapState(Table{{{"oldtown", Available}, GangType::Razors}});
    EXPECT_EQ(bar.Filled(), 0) << "a single district";
    EXPECT_EQ(All<UIMapViewBossIcon>().size(), 1u) << "the other gang owns nothing";
    View->SetMapState(Table{
        {{"oldtown", Captured}, GangType::Player}, {{"market", Available}, GangType::Razors}, {{"harbor", Locked}, GangType::Moretti}});
    // One of the three districts is captured, yet the share is a half and not a third. With all
    // three captured it is exactly 1.
    EXPECT_EQ(bar.Filled(), 0.5f);
    EXPECT_EQ(All<UIMapViewBossIcon>().size(), 2u) << "a gang that shows again brings its boss back";
    DistrictState all[] = {{"oldtown", Captured}, {"market", Captured}, {"harbor", Captured}};
    EXPECT_EQ(UIMapView::GetCapturedShare(Table{{all[0], GangType::Player}, {all[1], GangType::Player}, {all[2], GangType::Player}}), 1);

    // The icon counts as complete a little before the full share: not yet at 0.99, but at 0.995.
    for (auto [share, isComplete] : {std::pair(0.99f, false), {0.995f, true}}) {
        View->StartRoutine(View->IncreaseIconPercentage(GangType::Razors, share));
        Run(2);
        EXPECT_FLOAT_EQ(bar.Filled(), share);
        EXPECT_EQ(Boss("completePivot").IsActiveSelf(), isComplete);
    }

    View->Scroll({0, 0});
    Run(0.1f);
    // Scrolled to this end, the icon is held at the border: its corner must meet the same corner
    // of the scroll view.
    auto corner = All<UIMapViewBossIcon>().front()->BaseRectTransform().WorldCorners()[2];
    EXPECT_LT(Distance(corner, Rectangle::Of(*All<ScrollView>().front()).WorldCorners()[2]), 0.01f);
}

TEST_F(MapTest, LockedBusinessesAreReplacedAsASetAndOneBusinessIsSelected) {
    MapIconSpecification two[] = {{{0.4f, 0.5f}}, {{0.6f, 0.5f}}};
    View->SetLockedBusinessIcons(two);
    // Passes just the first of the two. One icon must remain, not three, since each call replaces
    // the whole set.
    View->SetLockedBusinessIcons({two, 1});
    EXPECT_EQ(All<UIMapIcon>().size(), 2u) << "the player's, and one locked business";

    View->SetLoopedBusinessIcons({"bakery"}, {two, 1});
    // The second entry of the same array, so that the two businesses lie apart.
    View->SetLoopedBusinessIcons({"tuning"}, {two + 1, 1});
    auto isSelected = [&](const char* id) {
        return View->FindLoopedBusinessIcon({id})->GetObject().FindChild("body/button/selected")->IsActiveSelf();
    };
    View->SelectLoopedBusinessIcons({"bakery"});
    // Selecting another business has to take the mark off the first without a call to unselect it.
    View->SelectLoopedBusinessIcons({"tuning"});
    EXPECT_FALSE(isSelected("bakery"));
    EXPECT_TRUE(isSelected("tuning"));
    View->UnselectLoopedBusinessIcons();
    EXPECT_FALSE(isSelected("tuning"));
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(MapTest, HeadsAndDotsCountFromZero) {
    Object& panel = *View->GetObject().FindChild("progressPanel");
    // Index 1 is the second head, hence "2/2" in the text, while the second bar is still empty.
    View->CrossHead(1);
    EXPECT_EQ(panel.FindChild("text")->Get<Label>().Text(), "BEFORE MORETTI 2/2");
    EXPECT_EQ(panel.FindChild("firstBar/progress")->Get<Image>().Filled(), 1);
    EXPECT_EQ(panel.FindChild("secondBar/progress")->Get<Image>().Filled(), 0);
    EXPECT_ANY_THROW(View->CrossHead(3));

    UIMapViewDistrictLabel& label = *All<UIMapViewDistrictLabel>().front();
    // No time passes before the checks, so the dots must be set as soon as the routine starts.
    // Index 1 fills two of them.
    label.StartRoutine(label.SetDotsAnimated(1));
    for (auto [dot, isShown] : {std::pair("filled1", true), {"filled2", true}, {"empty2", false}, {"filled3", false}})
        EXPECT_EQ(label.GetObject().FindChild(dot)->IsActiveSelf(), isShown) << dot;
}

TEST_F(MapTest, TheButtonTakesNoPressUntilItHasFlownIn) {
    View->Hide();
    auto& view = Show("{name: test_map_button, from: map_button}", "test_map_button").Get<UIMapButtonView>();
    auto& button = view.GetObject().Get<UIMapButton>();
    button.Click.Unsubscribe(view); // the test scene has no SoundService
    int clicks = 0;
    button.Click.Subscribe(button, [&] { ++clicks; });
    // Presses and lets go at the place where the button is at that moment, asked anew for each
    // phase because the button moves.
    auto tap = [&] {
        for (TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
            Input::Put({0, PixelOf(button.GetButton().GetObject()), phase});
            Run(0.05f);
        }
    };
    Owner host;
    RoutineHandle flight = host.StartRoutine(view.StartTutorialRoutine());
    Run(1);
    // The button is still in flight after one second, so this tap must be lost.
    tap();
    EXPECT_EQ(clicks, 0);
    Run(1.4f);
    EXPECT_FALSE(flight.IsRunning());
    RoutineHandle firstPress = host.StartRoutine(view.CompleteTutorialRoutine());
    Run(1);
    // Waiting alone does not end this routine; the tap below does.
    EXPECT_TRUE(firstPress.IsRunning());
    tap();
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(firstPress.IsRunning());

    const Object& moved = *view.GetObject().FindChild("button/moveRoot");
    // The first wait of 0.1 ends within the bounce of 0.5, so the second bounce starts on a button
    // that is still enlarged. It must begin at 1.4 again and not add to that. The second wait
    // outlasts it.
    for (float wait : {0.1f, 0.6f}) {
        view.Bounce(0.5f);
        EXPECT_FLOAT_EQ(moved.LocalScale().x, 1.4f) << "also during a bounce";
        Run(wait);
    }
    EXPECT_FLOAT_EQ(moved.LocalScale().x, 1);

    Vector2 home = PixelOf(moved);
    // Lifts the button by 150 pixels; Disable has to bring it back to where it was.
    view.Enable(150);
    EXPECT_LT(Distance(PixelOf(moved), home + Vector2(0, 150)), 1) << "above a banner";
    view.Disable();
    EXPECT_LT(Distance(PixelOf(moved), home), 1);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

} // namespace
