/*
 * Checks how the rewarded video, interstitial and banner services share one initializer and turn
 * the loose events of an ad network into results, analytics and reloads. MediationRecorder notes
 * the calls it gets and raises events either inside Show or when a test asks for it. The fixture
 * collects one text per show callback, and its Take methods empty what they return. Most tests
 * call Init first, because shows before a successful start fail.
 */
#include "Answers.h"

#include "online/ads/AdMediationServices.h"

using namespace Vantor;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

struct MediationRecorder : IAdNetwork {
    void Initialize(std::string_view) override {
        // The second answer is the opposite of the first, so a start that listened to both would
        // end in the wrong state.
        Script.CallBack<bool>("init", [this](bool isSuccess) { Initialized.Raise(isSuccess); }, Succeeds, !Succeeds);
    }

    void Load(AdKind, std::string_view unit) override { Note("load ", unit); }

    bool IsReady(AdKind, std::string_view) const override { return HasAd; }

    void Show(AdKind kind, std::string_view unit) override {
        Note("show ", unit);
        // Raised before Show returns, which checks that a service is ready for events while it is
        // still inside its own call to the network.
        Raise(kind, InsideShow);
    }

    void MakeBanner(std::string_view unit, Color) override { Note("make ", unit); }

    void HideBanner(std::string_view unit) override { Note("hide ", unit); }

    void ShowDebugger() override { Note("debugger", ""); }

    void Note(std::string call, std::string_view unit) { Script.Calls.push_back(call.append(unit)); }

    void Raise(AdKind kind, const std::vector<AdEvent>& events) {
        for (AdEvent event : events) Happened.Raise(kind, event, {});
    }

    Answers Script;
    bool Succeeds = true, HasAd = true;
    std::vector<AdEvent> InsideShow;
};

class AdMediationTest : public OnlineTest {
protected:
    void Init() {
        Finish(_videos.InitAsync({}));
        Finish(_interstitials.InitAsync({}));
        Finish(_banner.InitAsync({}));
        // Drops the analytics sent so far, so that tests see just the events of their ads.
        TakeSent();
    }

    template <class S> void Show(S& service) {
        service.Show("here", "id", [this](const auto& result) { _results.push_back(result.Error ? ToText(*result.Error) : "Success"); });
    }

    std::vector<std::string> TakeResults() { return std::exchange(_results, {}); }

    std::vector<std::string> TakeCalls() { return std::exchange(_network.Script.Calls, {}); }

    MediationRecorder _network;
    // The order of these members matters: the initializer refers to the network and the services
    // to the initializer, and destruction runs the other way round.
    AdMediationInitializer _initializer{_network, {"key", "video", "break", "strip", {}}};
    AdMediationRewardedVideoService _videos{_initializer};
    AdMediationInterstitialService _interstitials{_initializer};
    AdMediationBannerService _banner{_initializer};
    std::vector<std::string> _results;
};

TEST_F(AdMediationTest, TheNetworkStartsOnceAndAnEarlyBannerIsNotLost) {
    _network.Script.When = Timing::Late;
    // Asked for before the network has started; the wish is kept and carried out as "make strip"
    // and "show strip" after the start.
    _banner.SetBannerActive(true);
    Show(_videos);
    Init();
    _banner.SetBannerActive(false);
    EXPECT_THAT(TakeCalls(), ElementsAre("init", "load video", "load break", "make strip", "show strip", "hide strip"));
    _network.HasAd = false;
    Show(_videos);
    // The first video was requested before the start had finished, the second when the network had
    // no ad, hence the two different errors.
    EXPECT_THAT(TakeResults(), ElementsAre("Failed", "Unavailable"));
}

TEST_F(AdMediationTest, AFailedStartLeavesNoAds) {
    _network.Script.When = Timing::Twice;
    _network.Succeeds = false;
    Init();
    Show(_interstitials);
    AdMediationDebugService(_initializer).ShowDebuggerIfPossible();
    EXPECT_FALSE(_videos.IsVideoAvailable());
    EXPECT_THAT(TakeResults(), ElementsAre("Failed"));
    EXPECT_THAT(TakeCalls(), ElementsAre("init"));
}

TEST_F(AdMediationTest, ASilentStartHoldsUpOnlyItsFirstCaller) {
    _network.Script.When = Timing::Never;
    CancellationSource source;
    Task<> first = _videos.InitAsync(source.Token());
    // A second caller doesn't join the wait but gets false at once, and cancelling the first
    // leaves the start itself running.
    EXPECT_FALSE(Finish(_initializer.TryInitAsync({})));
    source.Cancel();
    EXPECT_THROW(Finish(std::move(first)), Cancelled);
    EXPECT_EQ(_initializer.State(), AdMediationState::InitializeRunning);
}

TEST_F(AdMediationTest, EachShowGivesExactlyOneResult) {
    using enum AdEvent;
    Init();
    // Columns are the events, the video's result, the interstitial's result and the seconds to
    // wait afterwards. A video hidden before its reward is Canceled, and the late reward doesn't
    // spill into the next case. Without any event the show fails within 11 seconds; once
    // displayed, the limit is far longer, but passed after 311.
    const std::tuple<std::vector<AdEvent>, std::string, std::string, float> cases[] = {
        {{Displayed, RewardReceived, RewardReceived, Hidden, Hidden}, "Success", "Success", 0},
        {{Displayed, Clicked, Hidden, RewardReceived}, "Canceled", "Success", 0}, {{DisplayFailed, Hidden}, "Failed", "Failed", 0},
        {{}, "Failed", "Failed", 11}, {{Displayed}, "Failed", "Failed", 311}};
    for (bool isAtOnce : {false, true}) {
        for (const auto& [events, video, interstitial, silence] : cases) {
            // Each case runs twice: with the events raised inside Show, and with them raised a
            // second later, when another Show must be refused without disturbing the first.
            _network.InsideShow = isAtOnce ? events : std::vector<AdEvent>();
            Show(_videos);
            Show(_interstitials);
            if (!isAtOnce) {
                Run(1);
                Show(_videos);
                EXPECT_THAT(TakeResults(), ElementsAre("AlreadyShowing"));
                for (AdKind kind : {AdKind::Rewarded, AdKind::Interstitial}) _network.Raise(kind, events);
            }
            Run(silence);
            EXPECT_THAT(TakeResults(), ElementsAre(video, interstitial));
        }
    }
}

TEST_F(AdMediationTest, AVideoThatComesTooLatePaysTheNextOffer) {
    using enum AdEvent;
    Init();
    Show(_videos);
    Run(11);
    EXPECT_THAT(TakeResults(), ElementsAre("Failed"));
    _network.Raise(AdKind::Rewarded, {Displayed, RewardReceived, RewardReceived, Hidden});
    // Succeeds without new events, because the late reward was kept. Two RewardReceived came in,
    // yet the next show gets nothing at once, so the credit is a single one.
    Show(_videos);
    EXPECT_THAT(TakeResults(), ElementsAre("Success"));
    Show(_videos);
    EXPECT_THAT(TakeResults(), IsEmpty()) << "it pays once";
}

TEST_F(AdMediationTest, AVideoIsReportedAsWatchedOnlyWithItsReward) {
    Init();
    for (bool isRewarded : {true, false}) {
        // Shows without a callback are allowed, and analytics are sent all the same.
        _videos.Show("here", "id", nullptr);
        _network.Raise(AdKind::Rewarded, {isRewarded ? AdEvent::RewardReceived : AdEvent::Clicked, AdEvent::Hidden});
        EXPECT_THAT(TakeSent(), ElementsAre(StartsWith("ad_view_start"), StartsWith(isRewarded ? "ad_view_finish" : "ad_view_close")));
    }
}

TEST_F(AdMediationTest, FailedLoadsAreRetriedLessAndLessOften) {
    Init();
    // The wait doubles from 2 up to 64 seconds and stays there; the final 2 follows a successful
    // load, which resets it.
    for (float wait : {2, 4, 8, 16, 32, 64, 64, 2}) {
        TakeCalls();
        if (wait == 2) _network.Raise(AdKind::Rewarded, {AdEvent::Loaded});
        // Two failures in a row must lead to a single retry. For a wait of 16, nothing may load in
        // the first 15.8 seconds and exactly one load must fall before 16.2.
        _network.Raise(AdKind::Rewarded, {AdEvent::LoadFailed, AdEvent::LoadFailed});
        Run(wait - 0.2f);
        EXPECT_THAT(TakeCalls(), IsEmpty()) << wait;
        Run(0.4f);
        EXPECT_THAT(TakeCalls(), ElementsAre("load video")) << wait;
    }
}

} // namespace
