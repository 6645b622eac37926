/*
 * Checks the services that stand between the app and the SDKs of other providers, and the mapping
 * of exceptions to TaskResult. Each fake SDK writes its calls to a log that the test owns and
 * passes by reference, while the service under test takes over the fake itself. Services that
 * start with InitAsync need frames from Run before their log or values can be compared. Where a
 * case needs settings, they are made on the fake before the service starts.
 */
#include "Online.h"

#include "core/utility/TaskResult.h"
#include "online/analytics/AttributionService.h"
#include "online/analytics/EventAnalyticsService.h"
#include "online/analytics/RemoteAnalyticsService.h"
#include "platform/outside/Accounts.h"

using namespace Vantor;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Fake SDKs that record their calls and answer as the test sets.

struct Analytics : IAnalyticsSdk {
    explicit Analytics(std::vector<std::string>& log) : Log(log) {}

    Task<bool> CheckDependencies() override { co_return true; }

    Task<> SetDefaults(std::map<std::string, int64_t> values) override {
        Stored = std::move(values);
        co_return;
    }

    Task<> Activate() override {
        Log.push_back("activate");
        // Does not fit into 32 bits: the value is 4294967299, and its lower 32 bits are 3, the
        // version that the test expects.
        Stored["ab_test"] = (int64_t(1) << 32) + 3;
        co_return;
    }

    Task<bool> Fetch(std::chrono::seconds cacheAge) override {
        Log.push_back("fetch " + std::to_string(cacheAge.count()));
        // The wait comes before the failure, so an error takes as long as an answer.
        co_await TaskAfter(FetchSeconds, TimeKind::Real);
        if (Breaks) throw Error("No route");
        co_return true;
    }

    // The epoch of the clock, so the last fetch appears to be decades ago.
    std::chrono::system_clock::time_point LastFetch() const override { return {}; }

    std::map<std::string, int64_t> Values() const override { return Stored; }

    void LogEvent(std::string_view name, const TextPairs& parameters) override {
        // The count alone shows whether a service has added parameters of its own.
        Log.push_back(std::string(name) + " " + std::to_string(parameters.size()));
    }

    void SetUserProperty(std::string_view name, std::string_view value) override {
        Log.push_back(std::string(name) + "=" + std::string(value));
    }

    // Notes only that an id was set, so the tests do not depend on its value.
    void SetUserId(std::string_view) override { Log.push_back("id"); }

    void SetSessionTimeout(std::chrono::seconds timeout) override { Log.push_back("session " + std::to_string(timeout.count())); }

    std::vector<std::string>& Log;
    std::map<std::string, int64_t> Stored;
    float FetchSeconds = 1;
    bool Breaks = false;
};

TEST_F(OnlineTest, RemoteValuesComeInTimeOrNotAtAll) {
    struct {
        float Seconds;
        bool Breaks;
        // An answer after 1 s is in time and gives 3. One after 3 s is too late, and an error
        // brings no values, so in both cases the default of 1 stays.
        int Version;
    } cases[] = {{1, false, 3}, {3, false, 1}, {1, true, 1}};

    for (const auto& [seconds, breaks, version] : cases) {
        std::vector<std::string> log;
        Own<Analytics> sdk = Make<Analytics>(log);
        sdk->FetchSeconds = seconds;
        sdk->Breaks = breaks;
        RemoteAnalyticsService service(std::move(sdk));
        EXPECT_EQ(service.GetRemoteConfig().AbTestVersion, 1);
        service.StartTask(service.InitAsync({}));
        // Longer than the slowest fetch, so that a late answer has come in before the checks and
        // could do its harm.
        Run(4);
        EXPECT_EQ(service.GetRemoteConfig().AbTestVersion, version);
        // Seven days: 7 * 86400 s.
        EXPECT_EQ(log.front(), "fetch 604800");
        EXPECT_EQ(log.back(), "id");
        // The fourth line is "activate", which makes the fetched values count.
        EXPECT_EQ(log.size(), version == 3 ? 4 : 3); // a late answer changes nothing
    }
}

TEST_F(OnlineTest, PropertiesOfTheUserFollowEachEvent) {
    std::vector<std::string> log;
    RemoteAnalyticsService service(Make<Analytics>(log));
    TextPairs data{{"a", "1"}, {"b", "2"}};
    service.SendEvent("event", data, {.TimeInGame = 12.5f, .MoneyBalance = 3});
    ASSERT_EQ(log.size(), 14);
    // Still the two pairs given: the context goes out afterwards as properties of the user and not
    // as parameters of the event.
    EXPECT_EQ(log[0], "event 2");
    EXPECT_EQ(log[1], "time_in_game=12.5");
    EXPECT_EQ(log[2], "online=True");
    EXPECT_EQ(log[11], "money_balance=3");
}

struct Events : IEventSdk {
    explicit Events(std::vector<std::string>& log) : Log(log) {}

    void Initialize() override { Log.push_back("initialize"); }

    // Depends on the clock alone and not on Initialize. The test runs for 0.5 s, which is past
    // this limit.
    bool IsInitialized() const override { return Clock::RealTime() > 0.2; }

    void Send(std::string_view name, const TextPairs& parameters) override {
        Log.push_back(std::string(name) + " " + std::to_string(parameters.size()));
    }

    void SendAd(AdKind kind, std::string_view location, std::string_view id) override {
        Log.push_back(Format("{0} {1} {2}", kind, location, id));
    }

    void SendProgress(Progress status, std::string_view environment, std::string_view stage, std::optional<std::string> value) override {
        // A missing value is logged as "-", which tells it apart from an empty text or a "0".
        Log.push_back(Format("{0} {1} {2} {3}", status, environment, stage, value.value_or("-")));
    }

    std::vector<std::string>& Log;
};

TEST_F(OnlineTest, TheSecondProviderHearsOfProgressAndAds) {
    std::vector<std::string> log;
    EventAnalyticsService service(Make<Events>(log));
    bool isReady = false;
    // The flag is set behind the co_await, so it shows that InitAsync has come to its end and not
    // only that it was started.
    service.StartTask([&]() -> Task<> {
        co_await service.InitAsync({});
        isReady = true;
    });
    Run(0.5f);
    EXPECT_TRUE(isReady);

    // The number after a name counts the parameters with those that the service adds:
    // ad_view_finish goes from 3 to 18 and ad_view_start from 1 to 16, but quest_main_complete
    // only from 1 to 15. The further lines are the progress or the ad that the event also reports.
    // The 7 is the count of completed quests from the context.
    struct {
        std::string_view Name;
        TextPairs Data;
        std::vector<std::string> Sent;
    } cases[] = {
        {"quest_main_complete", {{"quest_id", "q"}}, {"quest_main_complete 15", "Completed MainQuest q 7"}},
        {"tutorial_step", {{"step_name", "start"}, {"step_number", "1"}},
            {"tutorial_step 17", "Completed Tutorial start 0", "Started Tutorial start -"}},
        {"ad_view_finish", {{"ad_type", "interstitial"}, {"ad_name", "between"}, {"placement_id", "b"}},
            {"ad_view_finish 18", "Interstitial between b"}},
        {"ad_view_start", {{"ad_type", "rewarded"}}, {"ad_view_start 16"}},
    };

    for (auto& [name, data, sent] : cases) {
        // Each case is compared with the whole log, so the lines of the start and of the case
        // before have to go.
        log.clear();
        service.SendEvent(name, data, {.CompletedMainQuestCount = 7});
        EXPECT_EQ(log, sent);
        // The service adds its pairs to the caller's own list, which is why the cases are bound by
        // a reference that is not const.
        EXPECT_THAT(data, Contains(std::pair<std::string, std::string>("level_id", "0")));
    }
}

struct Attribution : IAttributionSdk {
    explicit Attribution(std::vector<std::string>& log) : Log(log) {}

    void Start(std::string_view appToken, bool production) override { Log.push_back(Format("{0} {1}", appToken, production)); }

    void SetDeviceToken(std::string_view) override {}

    void Track(std::string_view eventToken, std::string_view transaction, const TextPairs& parameters) override {
        // Logs the value of the second pair, so an event tracked here needs at least two
        // parameters.
        Log.push_back(Format("{0} {1} {2}", eventToken, transaction, parameters[1].second));
    }

    void Track(const AdRevenue& revenue) override { Log.push_back(Format("{0} {1}", revenue.Amount, revenue.Currency)); }

    std::vector<std::string>& Log;
};

// Does nothing by itself. The test plays the ad events by raising Happened, which comes from the
// interface, and so the network has to outlive the service that is given it.
struct AdNetwork : IAdNetwork {
    void Initialize(std::string_view) override {}

    void Load(AdKind, std::string_view) override {}

    bool IsReady(AdKind, std::string_view) const override { return false; }

    void Show(AdKind, std::string_view) override {}

    void MakeBanner(std::string_view, Color) override {}

    void HideBanner(std::string_view) override {}

    void ShowDebugger() override {}
};

TEST_F(OnlineTest, AttributionHearsOfQuestsAndOfWhatRewardedVideosEarn) {
    std::vector<std::string> log;
    AdNetwork network;
    AttributionService service(Make<Attribution>(log), {.App = "app", .QuestStart = "begin", .QuestComplete = "end"}, network);
    service.OnAwake();
    service.Init();
    service.SendQuestStartEvent("q", 3);
    service.SendQuestCompleteEvent("q", 3);
    // Both kinds report the same payment, yet the log may hold "0.5 USD" only once, for the
    // rewarded video. The closing of an ad carries no revenue and must add no line.
    for (AdKind kind : {AdKind::Rewarded, AdKind::Interstitial}) network.Happened.Raise(kind, AdEvent::RevenuePaid, {0.5, "USD"});
    network.Happened.Raise(AdKind::Rewarded, AdEvent::Hidden, {});
    // The transaction joins the event's token, the number and the quest, so the start and the end
    // of one quest differ: begin_3_q and end_3_q.
    EXPECT_THAT(log, ElementsAre("app True", "begin begin_3_q 3", "end end_3_q 3", "0.5 USD"));
}

struct Social : ISocialSdk {
    explicit Social(std::vector<std::string>& log) : Log(log) {}

    bool IsInitialized() const override { return IsReady; }

    // Keeps the callback instead of calling it, so the test decides when the SDK becomes ready, or
    // that it never does.
    void Initialize(std::function<void()> done) override { Done = std::move(done); }

    void ReportAppStart() override { Log.push_back("started"); }

    std::vector<std::string>& Log;
    bool IsReady = false;
    std::function<void()> Done;
};

TEST_F(OnlineTest, TheSocialNetworkHearsOfTheStartOnceItIsReady) {
    for (bool answers : {true, false}) {
        std::vector<std::string> log;
        Own<Social> sdk = Make<Social>(log);
        // Taken before the move, after which the pointer is empty. The reference is good for as
        // long as the service keeps the SDK.
        Social& social = *sdk;
        SocialSdkService service(std::move(sdk));
        service.StartTask(service.InitAsync({}));
        Run(0.5f);
        EXPECT_THAT(log, IsEmpty());
        if (answers) {
            // Set before the callback runs, so that whoever asks IsInitialized from there gets
            // true.
            social.IsReady = true;
            social.Done();
        }
        // Gives the waiting start a few frames to go on after the callback. Without an answer the
        // log has to stay empty.
        Run(0.1f);
        EXPECT_EQ(log.size(), answers ? 1 : 0);
    }
}

// The mapping functions take no argument, so they have to be called inside the handler, where the
// exception is still the current one. An exception that errorCode throws leaves this function, and
// the checks with EXPECT_THROW rely on that.
template <class E> TaskResult CodeOf(const E& thrown, TaskResult (*errorCode)()) {
    try {
        throw thrown;
    } catch (...) {
        return errorCode();
    }
}

TEST(TaskResultTest, EachServiceHasItsErrors) {
    AccountError linked("taken");
    // The flag and not the type decides here: without it, the same error gives
    // AuthenticationException when accounts are linked.
    linked.AlreadyLinked = true;
    EXPECT_EQ(CodeOf(RequestFailed("x"), BackendSignInError), TaskResult::RequestFailedException);
    EXPECT_EQ(CodeOf(AccountError("x"), BackendSignInError), TaskResult::RequestFailedException);
    // A cancelled sign-in or cloud save becomes the general Exception, while account linking and
    // server functions let Cancelled through to the caller.
    EXPECT_EQ(CodeOf(Cancelled("x"), BackendSignInError), TaskResult::Exception);
    EXPECT_EQ(CodeOf(CloudRateLimited("x"), CloudSaveError), TaskResult::CloudSaveRateLimitedException);
    EXPECT_EQ(CodeOf(CloudInvalid("x"), CloudSaveError), TaskResult::CloudSaveValidationException);
    EXPECT_EQ(CodeOf(CloudError("x"), CloudSaveError), TaskResult::CloudSaveException);
    EXPECT_EQ(CodeOf(Cancelled("x"), CloudSaveError), TaskResult::Exception);
    EXPECT_EQ(CodeOf(linked, AccountLinkingError), TaskResult::AccountAlreadyLinked);
    EXPECT_EQ(CodeOf(AccountError("x"), AccountLinkingError), TaskResult::AuthenticationException);
    // The code depends on the service as well as on the error: the same RequestFailed has a code
    // of its own at sign-in.
    EXPECT_EQ(CodeOf(RequestFailed("x"), AccountLinkingError), TaskResult::Exception);
    EXPECT_THROW(CodeOf(Cancelled("x"), AccountLinkingError), Cancelled);
    EXPECT_EQ(CodeOf(FunctionRateLimited("x"), ServerFunctionError), TaskResult::CloudCodeRateLimitedException);
    EXPECT_EQ(CodeOf(FunctionError("x"), ServerFunctionError), TaskResult::CloudCodeException);
    EXPECT_THROW(CodeOf(Cancelled("x"), ServerFunctionError), Cancelled);
    EXPECT_EQ(ToText(TaskResult::CloudNoSave), "CloudNoSave");
}

} // namespace
