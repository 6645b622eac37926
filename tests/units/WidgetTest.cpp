/*
 * Clones widgets from the prefabs in WidgetAssets, starts their animations and checks size, place,
 * text and visibility after set times. Several tests start something anew while it is still
 * running, because the second call has to replace the first.
 */
#include "core/utility/Fading.h"
#include "units/widgets/TransformArranger.h"
#include "units/widgets/WidgetAssets.h"

#include "support/Street.h"

using namespace Vantor;

namespace {

class WidgetTest : public Street {
protected:
    static const WidgetAssets& Assets() { return Content::Only<WidgetAssets>(); }
};

TEST_F(WidgetTest, RingsFillUpInTime) {
    CircleProgressBar& ring = Clone(*Assets().CirclePrefabs.Get(CircleProgressType::Default));
    Object& person = Object::Create("person");
    ring.GetObject().SetPosition({0, 2, 0});
    ring.SetRoot(person);
    EXPECT_EQ(Visibility(ring.GetObject()), 0);
    int done = 0;
    // Adds 10 and the second callback 1, so the final count of 1 proves that the first was never
    // called.
    ring.AnimateProgress(9, [&] { done += 10; });
    Run(0.5f);
    ring.AnimateProgress(2, [&] { ++done; }); // in place of the first
    person.SetPosition({5, 0, 0});
    Run(1);
    // The ring keeps the 2 m it had above the person when SetRoot was called, and follows it.
    EXPECT_EQ(ring.GetObject().Position(), Vector3(5, 2, 0));
    // 1 s of 2 s has passed, so half of the ring is filled.
    EXPECT_NEAR(ring.GetObject().FindChild("progress")->Get<SpriteRenderer>().Filled, 0.5f, 0.02f);
    EXPECT_NEAR(Visibility(ring.GetObject()), 1, 0.05f);
    Run(1.1f);
    EXPECT_EQ(done, 1);
    Run(1);
    EXPECT_FALSE(ring.IsActiveSelf());
}

TEST_F(WidgetTest, TimersCountDown) {
    // Parts of a second are cut off, not rounded. Minutes run on past 59 since there are no hours:
    // 3725 s are 62 minutes and 5 seconds.
    for (auto [seconds, text] : {std::pair(0.0f, "00:00"), {75.9f, "01:15"}, {3725.0f, "62:05"}})
        EXPECT_EQ(TimerWidget::TimeText(seconds), text);
    TimerWidget& timer = Clone(*Assets().TimerPrefab);
    // A reference, so it shows each new text without being read again.
    const std::string& text = timer.GetObject().Get<WorldText>().Text;
    EXPECT_FALSE(timer.IsActiveSelf());
    timer.StartTimer(2.5f);
    EXPECT_EQ(text, "00:02");
    Run(1.1f);
    EXPECT_EQ(text, "00:01");
    Run(2.6f);
    EXPECT_EQ(text, "00:00");
    EXPECT_FALSE(timer.IsActiveSelf());
}

TEST_F(WidgetTest, IconsStandInARow) {
    auto& row = Object::Create("row", {{0, 3, 0}}).Add<TransformArranger>();
    std::vector<Object*> icons;
    for (auto places : {std::vector{0.0f}, {-0.5f, 0.5f}, {-0.75f, 0.0f, 0.75f}}) {
        icons.push_back(&Object::Create("icon"));
        row.AddTransform(*icons.back());
        // Adding an icon twice must not give it a second place in the row.
        row.AddTransform(*icons.back());
        for (size_t i = 0; i < places.size(); ++i) EXPECT_LT(Distance(icons[i]->Position(), {places[i], 3, 0}), 1e-4f);
    }
}

TEST_F(WidgetTest, FloorsWarn) {
    ArrowFloorWidget& arrow = Clone(*Assets().ArrowFloorWidgetPrefab);
    arrow.Reset();
    arrow.Appear();
    arrow.Grow(10, 0.5f);
    Run(0.6f);
    EXPECT_EQ(arrow.GetObject().LocalScale(), Vector3(1, 1, 10));
    EXPECT_EQ(arrow.GetObject().LocalPosition(), Vector3(0, 0, 4));
    EXPECT_NEAR(Visibility(arrow.GetObject()), 0.7f, 0.001f);

    CircleFloorWidget& circle = Clone(*Assets().CircleFloorWidget);
    const Object& disc = *circle.GetObject().FindChild("circle");
    circle.Show(1);
    EXPECT_EQ(disc.LocalScale(), Vector3());
    Run(0.5f);
    // Starts over 0.5 s into the first growth. The disc is full 0.3 s later, which the first,
    // taking 1 s, would not have reached.
    circle.Show(0.2f);
    Run(0.3f);
    EXPECT_EQ(disc.LocalScale(), Vector3(1));
}

} // namespace
