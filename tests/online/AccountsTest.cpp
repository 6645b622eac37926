/*
 * Runs sign-in, account linking, cloud saves, server calls and the network check against scripted
 * recorders. The account, save and function recorders share one Answers script, whose When sets
 * the timing of answers and whose Errors make a named call fail. The fixture gives the recorders
 * to the real services and keeps pointers to them. A test then sets the script, finishes a task
 * and compares its TaskResult, the noted calls and the local game state. TakeCalls empties the
 * notes, so an expectation covers just what happened since the previous take.
 */
#include "Answers.h"
#include "core/utility/DeveloperSwitch.h"
#include "online/auth/AuthenticationService.h"
#include "online/cloud/CloudAutoSaveService.h"
#include "online/cloud/CloudCodeService.h"
#include "online/cloud/NetworkService.h"
#include "platform/outside/FolderCloud.h"

using namespace Vantor;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct PlatformAccountRecorder : IPlatformAccount {
    explicit PlatformAccountRecorder(Answers& script) : Script(script) {}

    // The last argument is a second answer that contradicts the first. If it won under
    // Timing::Twice, a sign-in would end as cancelled where the tests expect Success.
    void SignIn(std::function<void(SignInStatus)> done) override { Script.CallBack("platform", done, Status, SignInStatus::Cancelled); }

    void RequestServerCode(bool, std::function<void(std::string)> done) override {
        // The counter rises when the request is made, giving secret1, secret2 and so on, so a test
        // can tell a fresh code from a reused one. With GivesCodes off the answer is empty and the
        // counter stands still.
        Script.CallBack<std::string>("code", done, GivesCodes ? "secret" + std::to_string(++Codes) : "", "stale");
    }

    Answers& Script;
    SignInStatus Status = SignInStatus::Success;
    bool GivesCodes = true;
    int Codes = 0;
};

struct BackendRecorder : IBackendAccount {
    explicit BackendRecorder(Answers& script) : Script(script) {}

    Task<> Initialize(std::string environment) override { return Script.Request("init " + environment); }

    Task<> SignInAnonymously() override { return Script.Request("signIn"); }

    Task<> SignInWithCode(std::string code) override { return Script.Request("signIn " + code); }

    Task<> SignInWithToken(std::string token) override { return Script.Request("signIn " + token); }

    Task<> LinkCode(std::string code) override { return Script.Request("link " + code); }

    Task<> LinkToken(std::string token) override { return Script.Request("link " + token); }

    void SignOut(bool keepCredentials) override { Script.Calls.push_back(keepCredentials ? "signOut" : "forget"); }

    bool IsLoggedIn() const override { return !Token.empty(); }

    std::string AccessToken() const override { return Token; }

    Task<> BeginLogin() override {
        co_await Script.Request("login");
        // The token is set before SignedIn is raised, so a listener already finds IsLoggedIn true.
        // A scripted failure is thrown before this line and leaves Token as it was.
        Token = "token";
        SignedIn.Raise();
    }

    Answers& Script;
    std::string Token;
};

struct CloudSaveRecorder : ICloudSave {
    explicit CloudSaveRecorder(Answers& script) : Script(script) {}

    // Ignores the requested keys and returns the whole of Records as it stands after the wait.
    Task<CloudRecords> Load(std::vector<std::string>) override {
        co_await Script.Request("load");
        co_return Records;
    }

    Task<> Save(CloudWrite write) override {
        co_await Script.Request("save");
        // Merges by key: entries that the write doesn't name stay, while the revision is replaced.
        // A scripted error is thrown earlier and leaves Records untouched.
        for (auto& [key, text] : write.Entries) Records.Entries[key] = text;
        Records.Revision = write.Revision;
    }

    Answers& Script;
    CloudRecords Records;
};

struct FunctionsRecorder : ICloudFunctions {
    FunctionsRecorder(Answers& script, std::string answer) : Script(script), Answer(std::move(answer)) {}

    Task<std::string> Call(std::string module, std::string function, std::string arguments) override {
        // Strips spaces and line breaks so that expectations don't depend on the JSON layout.
        // Spaces inside string values go too.
        std::erase_if(arguments, [](char c) { return c == ' ' || c == '\n'; });
        co_await Script.Request("call " + module + " " + function + " " + arguments);
        co_return Answer;
    }

    Answers& Script;
    std::string Answer;
};

// The address says how its ping behaves.
struct PingRecorder : IReachability {
    bool IsUnreachable() const override { return IsCut; }

    Task<int> Ping(std::string address) override {
        // Noted before the address takes effect, so servers that hang or throw are listed as well.
        Pinged.push_back(address);
        if (address == "never") co_await TaskAfter(1e9f, TimeKind::Real);
        if (address == "error") throw Error("scripted");
        co_await TaskAfter(0.1f, TimeKind::Real);
        co_return address == "good" ? 0 : -1;
    }

    bool IsCut = false;
    std::vector<std::string> Pinged;
};

class AccountsTest : public OnlineTest {
protected:
    void SetUp() override {
        OnlineTest::SetUp();
        auto save = Make<CloudSaveRecorder>(_script);
        // Pointers are taken before the services become the owners, because the local owners are
        // empty after the move. They hold as long as those services live.
        _records = &save->Records;
        Register<CloudService>(Make<CloudService>(std::move(save)));
        auto platform = Make<PlatformAccountRecorder>(_script);
        auto backend = Make<BackendRecorder>(_script);
        _platform = platform.get();
        _accounts = {*platform, *backend};
        Register<AuthenticationService>(Make<AuthenticationService>(std::move(platform), std::move(backend)));
    }

    static CloudService& Cloud() { return Services::Get<CloudService>(); }

    static int& Respect() { return Services::Get<GameStateService>().GetGameState().PlayerState.MaxRespect; }

    static Task<TaskResult> SignIn(CancellationToken token = {}) {
        return Services::Get<AuthenticationService>().SettingsSignIn({}, token);
    }

    std::vector<std::string> TakeCalls() { return std::exchange(_script.Calls, {}); }

    Answers _script;
    PlatformAccountRecorder* _platform = nullptr;
    AccountServices _accounts;
    CloudRecords* _records = nullptr;
};

TEST_F(AccountsTest, ASignInTakesTheFirstAnswerAndLogsNoCode) {
    std::string log;
    LogWritten().Subscribe(_script, [&](const LogLine& line) { log += line.Text; });
    DeveloperSwitch::SetOn(true);
    EXPECT_EQ(Finish(SignIn()), TaskResult::Success);
    EXPECT_THAT(TakeCalls(), ElementsAre("init production", "platform", "code", "signIn secret1", "load"));
    for (Timing when : {Timing::Late, Timing::Twice}) {
        _script.When = when;
        EXPECT_EQ(Finish(SignIn()), TaskResult::Success);
        // The prefix is enough because the number has moved on to secret2 and then secret3, while
        // a sign-in with the second answer "stale" would not match. Initialization is not
        // requested again.
        EXPECT_THAT(TakeCalls(), ElementsAre("platform", "code", testing::StartsWith("signIn secret"), "load"));
    }
    DeveloperSwitch::SetOn(false);
    EXPECT_TRUE(Cloud().SaveResolved());
    // Shows that the log was captured at all; without this, the next check would also pass on an
    // empty log.
    EXPECT_THAT(log, testing::HasSubstr("PlatformSignInAsync finish with result = Success"));
    EXPECT_THAT(log, testing::Not(testing::HasSubstr("secret")));
}

TEST_F(AccountsTest, EachFailureHasItsCode) {
    using enum TaskResult;
    // The init case has to come first: after a successful initialization, later sign-ins don't
    // request it and its scripted error would not be met. A plain Error gives Exception at either
    // step, while the typed errors are told apart from it.
    const std::tuple<std::string, std::exception_ptr, TaskResult> cases[] = {{"init", Failure<RequestFailed>(), RequestFailedException},
        {"signIn", Failure<AccountError>(), RequestFailedException}, {"signIn", Failure<Error>(), Exception},
        {"load", Failure<CloudRateLimited>(), CloudSaveRateLimitedException},
        {"load", Failure<CloudInvalid>(), CloudSaveValidationException}, {"load", Failure<CloudError>(), CloudSaveException},
        {"load", Failure<Error>(), Exception}};
    for (const auto& [call, error, code] : cases) {
        _script.Errors = {{call, error}};
        EXPECT_EQ(Finish(SignIn()), code) << call;
        EXPECT_FALSE(Cloud().SaveResolved());
    }
    // The load error of the last case is still scripted but has no effect, since without a server
    // code no sign-in below reaches the backend.
    _platform->GivesCodes = false;
    for (auto [status, code] : {std::pair{SignInStatus::Success, GamesPlatformAccessTokenError}, {SignInStatus(7), Exception},
             {SignInStatus::Cancelled, GamesPlatformCanceled}, {SignInStatus::InternalError, GamesPlatformInternalError}}) {
        TakeCalls();
        _platform->Status = status;
        EXPECT_EQ(Finish(SignIn()), code);
        EXPECT_THAT(TakeCalls(), testing::Each(testing::AnyOf("platform", "code")));
    }
}

TEST_F(AccountsTest, CancellingEndsASilentSignInButNotARequest) {
    // Gets initialization out of the way, so that the call left unanswered below is the
    // platform's.
    ASSERT_EQ(Finish(SignIn()), TaskResult::Success);
    // Checks that 0.2 seconds don't finish the task, then cancels and waits for its end. The
    // source lives in this frame and so outlasts the wait.
    auto cancelSoon = [](auto start) {
        CancellationSource source;
        Task<TaskResult> task = start(source.Token());
        Run(0.2f);
        EXPECT_FALSE(task.IsDone());
        source.Cancel();
        return Finish(std::move(task));
    };
    _script.When = Timing::Never;
    EXPECT_THROW(cancelSoon(SignIn), Cancelled);
    _script.When = Timing::Late;
    // The anonymous sign-in and the load turn the cancellation into a result code, while linking
    // lets Cancelled escape, so callers meet both forms.
    EXPECT_EQ(cancelSoon([&](auto token) { return AnonymousSignInProcess(_accounts, token); }), TaskResult::Exception);
    EXPECT_EQ(cancelSoon([&](auto token) { return Cloud().LoadSaveAndResolve({}, true, token); }), TaskResult::Exception);
    EXPECT_THROW(cancelSoon([&](auto token) { return LinkServiceAccountProcess(_accounts, "token", token); }), Cancelled);
}

TEST_F(AccountsTest, ASilentBackendEndsEveryRequestAndItsLateAnswerChangesNothing) {
    using enum TaskResult;
    ASSERT_EQ(Finish(Cloud().WriteSaveAsync({})), Success);
    // Set after the write, so the cloud copy holds the earlier value and a late load that was
    // still applied would show.
    Respect() = 9;
    CloudCodeService server(Make<FunctionsRecorder>(_script, R"({"Status": 0})"));
    Clock::SetScale(0); // as in the settings window
    for (Timing when : {Timing::Never, Timing::TooLate}) {
        _script.When = when;
        // The five tasks start together, so a single stretch of RequestTimeout covers them.
        std::pair<Task<TaskResult>, TaskResult> cases[] = {{Cloud().LoadSaveAndResolve({}, true, {}), Exception}, {SignIn(), Exception},
            {Cloud().WriteSaveAsync({}), Exception}, {LinkServiceAccountProcess(_accounts, "token", {}), Exception},
            {server.SpendResourceAsync(ResourceType::Gem, 5, {}), CloudCodeException}};
        Run(RequestTimeout - 1);
        for (auto& [task, code] : cases) EXPECT_FALSE(task.IsDone());
        for (auto& [task, code] : cases) EXPECT_EQ(Finish(std::move(task)), code);
        // Leaves time for the answers of Timing::TooLate to arrive after their tasks have ended.
        Run(10);
        EXPECT_EQ(Respect(), 9);
        EXPECT_FALSE(Cloud().SaveResolved());
    }
}

TEST_F(AccountsTest, LinkingAUsedIdentitySwitchesToItsPlayer) {
    GamesPlatformSettingsLogin byPlatform(_accounts);
    AccountServiceSettingsLogin byLogin(_accounts);
    EXPECT_EQ(Finish(byPlatform.LoginAsync({})), TaskResult::Success);
    EXPECT_THAT(TakeCalls(), ElementsAre("platform", "code", "link secret1"));
    _script.Errors = {{"login", Failure<RequestFailed>()}};
    EXPECT_EQ(Finish(byLogin.LoginAsync({})), TaskResult::AccountServiceAccessTokenException);
    _script.Errors = {{"link", Failure<AccountError>()}};
    EXPECT_EQ(Finish(byLogin.LoginAsync({})), TaskResult::AuthenticationException);
    // The first login failed before any link; the second got its token and failed at the link.
    // Assigning Errors drops the earlier login error.
    EXPECT_THAT(TakeCalls(), ElementsAre("login", "login", "link token"));

    AccountError used("scripted");
    used.AlreadyLinked = true;
    _script.Errors = {{"link", std::make_exception_ptr(used)}};
    EXPECT_EQ(Finish(byPlatform.LoginAsync({})), TaskResult::Success);
    // secret2 went into the refused link, so a new code is fetched for the sign-in. "signOut"
    // instead of "forget" means the credentials were kept.
    EXPECT_THAT(TakeCalls(), ElementsAre("platform", "code", "link secret2", "signOut", "code", "signIn secret3"));
    EXPECT_EQ(Finish(byLogin.LoginAsync({})), TaskResult::Success);
    // No login is noted because the token of the earlier login is still held; it serves the link
    // and then the sign-in.
    EXPECT_THAT(TakeCalls(), ElementsAre("link token", "signOut", "signIn token"));
}

TEST_F(AccountsTest, OnlyAWholeCloudCopyTakesThePlaceOfANewGame) {
    LoadContent();
    Respect() = 7;
    ASSERT_EQ(Finish(Cloud().WriteSaveAsync({})), TaskResult::Success);
    // The write above left this device's own revision in the records; the copy has to look like
    // someone else's.
    _records->Revision = "of another device";
    const auto good = _records->Entries;
    auto resolve = [] { return Finish(Cloud().LoadSaveAndResolve({}, true, {})); };
    for (const auto& [key, text] : good) {
        // Covers empty text, valid JSON of the wrong type, very deep nesting and text cut off two
        // characters before its end. Entries is first restored from the good copy, so exactly one
        // entry is damaged at a time.
        for (std::string bad :
            std::initializer_list<std::string>{"", "null", "[]", "7", std::string(9999, '['), text.substr(0, text.size() - 2)}) {
            (_records->Entries = good)[key] = bad;
            EXPECT_EQ(resolve(), TaskResult::CloudJsonParseError) << key << ": " << bad.substr(0, 60);
        }
        _records->Entries.erase(key);
        EXPECT_EQ(resolve(), TaskResult::CloudNoSave);
        EXPECT_FALSE(Cloud().SaveResolved()) << "a write would destroy the other entry";
    }
    _records->Entries = good;
    _records->Entries[CloudConstants::GameStateKey] = R"({"Version": 99, "PlayerState": {"MaxRespect": 9}})";
    EXPECT_EQ(resolve(), TaskResult::CloudJsonParseError) << "it comes from a newer build";
    EXPECT_FALSE(Cloud().SaveResolved());
    EXPECT_EQ(Respect(), 7);

    // Unlike the refused version 99, an unreadable field costs just itself: MaxRespect 8 is taken
    // over although ToolLevel makes no sense.
    _records->Entries[CloudConstants::GameStateKey] = R"({"PlayerState": {"MaxRespect": 8, "ToolLevel": "?"}})";
    EXPECT_EQ(resolve(), TaskResult::Success);
    EXPECT_TRUE(Cloud().SaveResolved());
    EXPECT_EQ(Respect(), 8) << "of a damaged copy, what is left counts";
}

TEST_F(AccountsTest, TheCloudIsWrittenEveryMinuteAndRetriedSooner) {
    CloudAutoSaveService autoSave;
    autoSave.OnAwake();
    Clock::SetScale(0);
    // The comma runs the clock first and then counts, so the result covers exactly the given
    // seconds.
    auto writesIn = [&](float seconds) { return Run(seconds), std::ranges::count(TakeCalls(), "save"); };
    // Nothing is written before the save is resolved, even after more than a minute.
    EXPECT_EQ(writesIn(70), 0);
    Finish(Cloud().ResolveSave({TaskResult::CloudNoSave}, {}, true, {}));
    EXPECT_EQ(writesIn(1), 1);
    EXPECT_EQ(writesIn(58), 0);
    _script.Errors = {{"save", Failure<CloudRateLimited>()}};
    // The window opens about 59 seconds after the last write, so it holds the regular write and
    // two retries, which therefore come well under a minute apart.
    EXPECT_EQ(writesIn(45), 3);
    _script.Errors = {};
    EXPECT_EQ(writesIn(70), 1);
    _script.When = Timing::Never;
    EXPECT_EQ(writesIn(70), 1);
    _script.When = Timing::AtOnce;
    EXPECT_EQ(writesIn(60), 1) << "a write without an answer is tried again";
    _script.Errors = {{"save", Failure<CloudConflict>()}};
    // In 130 seconds the regular rhythm would give two writes. The conflict makes the save
    // unresolved, and that stops further writing.
    EXPECT_EQ(writesIn(130), 1) << "another device has written";
    EXPECT_FALSE(Cloud().SaveResolved());
}

TEST_F(AccountsTest, TheNetworkCheckGetsPastBadServers) {
    auto pings = Make<PingRecorder>();
    PingRecorder& recorder = *pings;
    NetworkService network({{{"", "never"}, {"", "error"}, {"", "silent"}, {"", "good"}, {"", "unused"}}}, std::move(pings));
    network.OnAwake();
    EXPECT_FALSE(network.HasInternetConnection());
    // "error" fails at once, while "silent" and "good" take 0.1 seconds each, so the hanging
    // server must be given up within about 1.6 seconds.
    Run(1.8f);
    EXPECT_TRUE(network.HasInternetConnection());
    EXPECT_THAT(recorder.Pinged, ElementsAre("never", "error", "silent", "good"));
    for (bool isDisabled : {true, false}) {
        network.DisableByDebug(isDisabled);
        Run(3);
        EXPECT_EQ(network.HasInternetConnection(), !isDisabled);
    }
    recorder.IsCut = true;
    // Lets a round that is already under way run out before the list is cleared; after that no
    // ping may appear at all.
    Run(3);
    recorder.Pinged.clear();
    Run(3);
    EXPECT_FALSE(network.HasInternetConnection());
    EXPECT_THAT(recorder.Pinged, IsEmpty());
}

TEST_F(AccountsTest, ServerAnswersBecomeCodes) {
    using enum TaskResult;
    // The third column is for spending, the fourth for listing. Spending reports a rate limit and
    // a plain Error alike as CloudCodeException, while listing keeps them apart; status 2 means
    // something to spending alone.
    const std::tuple<std::string, std::exception_ptr, TaskResult, TaskResult> cases[] = {{R"({"Status": 0})", nullptr, Success, Success},
        {R"({"Status": 2})", nullptr, NotEnoughCurrency, CloudCodeException}, {"{}", nullptr, CloudCodeException, CloudCodeException},
        {"{\"Sta", nullptr, CloudCodeException, CloudCodeException},
        {"", Failure<FunctionRateLimited>(), CloudCodeException, CloudCodeRateLimitedException},
        {"", Failure<FunctionError>(), CloudCodeException, CloudCodeException}, {"", Failure<Error>(), CloudCodeException, Exception}};
    for (const auto& [answer, error, spent, listed] : cases) {
        CloudCodeService server(Make<FunctionsRecorder>(_script, answer));
        // Errors is not reset for cases without one, so those have to stand before the failing
        // ones.
        if (error) _script.Errors = {{"call", error}};
        EXPECT_EQ(Finish(server.SpendResourceAsync(ResourceType::Gem, 5, {})), spent) << answer;
        EXPECT_EQ(Finish(server.GetResourcesAsync({})).TaskResult, listed) << answer;
        _script.When = Timing::Late;
    }
    EXPECT_EQ(_script.Calls[0], R"(call CloudCode SpendCurrency {"currencyId":"GEM","amount":5})");
}

TEST_F(AccountsTest, TheFolderKeepsOneWalletForEachPlayer) {
    FolderCloud::SetFolder(_folder / "cloud");
    // The folder is a static setting and would otherwise leak into later tests. Declared before
    // the clouds and services, the guard is destroyed after them.
    Undo restore([] { FolderCloud::SetFolder({}); });
    FolderCloud phone, tablet;
    AuthenticationService onPhone(phone.PlatformAccount(), phone.BackendAccount());
    AuthenticationService onTablet(tablet.PlatformAccount(), tablet.BackendAccount());
    CloudCodeService first(phone.CloudFunctions()), second(tablet.CloudFunctions());
    EXPECT_EQ(Finish(first.PingAsync({})), TaskResult::CloudCodeException) << "signed out";
    ASSERT_EQ(Finish(onPhone.PlatformSignInAsync({})), TaskResult::Success);
    EXPECT_EQ(Finish(first.PingAsync({})), TaskResult::Success);
    EXPECT_EQ(Finish(first.AddResourcesAsync({{"DOLLAR", 30}, {"MOONDUST", 1}}, {})), TaskResult::Success);
    EXPECT_EQ(Finish(first.AddResourceAsync(ResourceType::Dollar, 12, {})).CurrentAmount, 42);

    ASSERT_EQ(Finish(onTablet.AnonymousSignInAsync({})), TaskResult::Success);
    // The anonymous player has a wallet of its own, without the phone's 42 dollars. After the
    // settings login the same spend succeeds, as the tablet then shares the phone's player.
    EXPECT_EQ(Finish(second.SpendResourceAsync(ResourceType::Dollar, 2, {})), TaskResult::NotEnoughCurrency);
    Own<ISettingsLogin> login = onTablet.CreateSettingsLogin();
    ASSERT_EQ(Finish(login->LoginAsync({})), TaskResult::Success);
    EXPECT_EQ(Finish(second.SpendResourceAsync(ResourceType::Dollar, 2, {})), TaskResult::Success);
    // 30 + 12 - 2 = 40, read from the phone after the tablet has spent. MOONDUST was accepted when
    // added but doesn't appear in the list.
    EXPECT_THAT(Finish(first.GetResourcesAsync({})).Infos, ElementsAre(testing::FieldsAre(ResourceType::Dollar, 40)));
}

} // namespace
