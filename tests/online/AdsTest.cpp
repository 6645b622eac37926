/*
 * Plays the stub ads through real views built from a small piece of content. A stub service
 * becomes available some seconds after its InitAsync is started, Show opens a view, and the result
 * comes when its time runs out or its close button is pressed. The tests move time with Run and
 * compare callback results, availability, the clock's scale and the analytics sent.
 */
#include "Online.h"

#include "core/services/CoroutineHost.h"
#include "core/time/GameTimeService.h"
#include "online/ads/StubAdServices.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Kinds.h"
#include "platform/view/Kinds.h"
#include "ui/Kinds.h"

using namespace Vantor;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

class AdsTest : public OnlineTest {
protected:
    void SetUp() override {
        OnlineTest::SetUp();
        // The static makes the registration run once per process, although SetUp runs for each
        // test.
        [[maybe_unused]] static bool isAdded = (Platform::AddViewKinds(), AddWidgetKinds(), Vantor::AddUiKinds(), true);
        // The interstitial takes over the video's whole layout through "from", so both have the
        // labels and the button under the same names.
        Problems problems = Content::Read("ads.txt", R"(
            {name: test_rewarded_video, Canvas: {}, StubAdView: {}, children: [
                {name: placementLabel, Label: {}}, {name: timeRemainingLabel, Label: {}}, {name: closeButton, UIButton: {}},
            ]}
            {name: test_interstitial, from: test_rewarded_video})");
        ASSERT_THAT(problems.Texts(), IsEmpty());
        Register<GameTimeService>(Make<GameTimeService>(Object::Create("host").Add<CoroutineHost>()));
        TakeSent();
    }

    template <class E> AdShowCallback<E> Note() {
        return [this](const AdShowResult<E>& result) { _results.push_back(result.IsSuccess() ? "Success" : ToText(*result.Error)); };
    }

    static void PressClose() {
        // Raises the event directly on the active views, with no pointer input involved.
        for (StubAdView* view : FindViews()) view->CloseClicked.Raise();
    }

    static std::vector<StubAdView*> FindViews() {
        std::vector<StubAdView*> views;
        Scenes::FindAll(views, Inactive::Skip);
        return views;
    }

    std::vector<std::string> _results;
};

TEST_F(AdsTest, ARewardedVideoIsWatchedOrClosed) {
    StubRewardedVideoService videos;
    int started = 0;
    videos.VideoStarted.Subscribe(videos, [&] { ++started; });
    videos.StartTask(videos.InitAsync({}));
    auto show = [&] { videos.Show("place", "a", Note<RewardedVideoShowError>()); };
    show();
    // The service needs up to 3.1 seconds before its first video is ready, and a show before that
    // is refused.
    EXPECT_THAT(_results, ElementsAre("Unavailable"));
    Run(3.1f);
    EXPECT_TRUE(videos.IsVideoAvailable());

    _results.clear();
    show();
    EXPECT_EQ(FindViews().size(), 1);
    Run(0.1f);
    EXPECT_EQ(Clock::Scale(), 0); // nobody is shot behind a video
    show();
    EXPECT_THAT(_results, ElementsAre("AlreadyShowing"));
    // The game's clock stands still here, yet the video ends, so its countdown doesn't depend on
    // the scale.
    Run(1.1f);
    EXPECT_THAT(_results, ElementsAre("AlreadyShowing", "Success"));
    // A watched video is used up and the next takes about three seconds to load, whereas the one
    // closed early below stays available.
    EXPECT_FALSE(videos.IsVideoAvailable());
    EXPECT_THAT(FindViews(), IsEmpty());
    EXPECT_EQ(Clock::Scale(), 1);
    EXPECT_THAT(TakeSent(), ElementsAre(StartsWith("ad_view_start"), StartsWith("ad_view_finish")));

    Run(3.1f);
    _results.clear();
    show();
    Run(0.5f);
    PressClose();
    Run(0.1f);
    EXPECT_THAT(_results, ElementsAre("Canceled"));
    EXPECT_TRUE(videos.IsVideoAvailable());
    EXPECT_THAT(TakeSent(), ElementsAre(StartsWith("ad_view_start"), StartsWith("ad_view_close")));
    // Counts the two shows that opened a view; the refused ones raise no VideoStarted and send no
    // analytics.
    EXPECT_EQ(started, 2);
    show();
    Run(1.1f);
    EXPECT_THAT(_results, ElementsAre("Canceled", "Success")); // the old press is forgotten
}

TEST_F(AdsTest, AnInterstitialClosedEarlyCountsToo) {
    StubInterstitialService ads;
    ads.StartTask(ads.InitAsync({}));
    EXPECT_FALSE(ads.IsInterstitialAvailable());
    Run(3.1f);
    ads.Show("between", "b", Note<InterstitialShowError>());
    // Pressed before any time has passed. The caller still gets Success, but the ad is not used up
    // and no finish event is sent.
    PressClose();
    Run(0.1f);
    EXPECT_TRUE(ads.IsInterstitialAvailable());
    ads.Show("between", "b", {});
    Run(0.6f);
    EXPECT_FALSE(ads.IsInterstitialAvailable());
    // One entry, from the first show; the second was given an empty callback. The single finish
    // event belongs to the second, which ran to its end.
    EXPECT_THAT(_results, ElementsAre("Success"));
    EXPECT_THAT(TakeSent(), ElementsAre(StartsWith("ad_view_start"), StartsWith("ad_view_start"), StartsWith("ad_view_finish")));
}

} // namespace
