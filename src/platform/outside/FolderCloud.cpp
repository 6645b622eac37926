/*
 * Plays the game's server with JSON files in a folder. A request waits out a delay, checks the
 * connection, the initialization and, where needed, the sign-in, then reads a whole file, changes
 * that copy and writes it back. The services of one FolderCloud share a Session with the signed-in
 * player and the issued credentials, while the folder and its offline mark are shared by the whole
 * process. Initialize must come first, then a sign-in, before records or the wallet can be used.
 * Failures are thrown as the service's own kind of error.
 */
#include "platform/outside/FolderCloud.h"

#include "platform/base/Random.h"
#include "platform/base/Tables.h"
#include "platform/data/Describe.h"
#include "platform/data/Saving.h"
#include "platform/outside/WalletModule.h"

#include <algorithm>
#include <fstream>
#include <limits>
#include <unistd.h>

namespace Vantor::Platform {

// The services hold it by shared pointer, so it lives on while one of them does, even after the
// FolderCloud is gone.
struct FolderCloud::Session {
    bool IsInitialized = false;
    int Player = 0; // 0: signed out
    std::string Code, Token; // as last issued; a code is good for one use
};

// The files of the folder.
namespace CloudFiles {

// LastPlayer is the highest number given out. Numbers start at 1, which leaves 0 free to mean
// "unknown" and "signed out".
struct Accounts {
    int LastPlayer = 0;
    OrderedMap<std::string, int> PlayerByIdentity;
};

struct Records {
    OrderedMap<std::string, std::string> Entries;
    std::string Revision;
};

struct Wallet {
    OrderedMap<std::string, int> Balances;
};

} // namespace CloudFiles

namespace {

using SharedSession = std::shared_ptr<FolderCloud::Session>;

constexpr float Latency = 0.3f; // seconds for each request
constexpr const char *PlatformIdentity = "games_platform", *LoginIdentity = "login";

std::filesystem::path cloudFolder, offlineMark;

// Looks at the disk on every call, so another process that shares the folder can cut the
// connection too.
bool IsCloudOffline() { return !offlineMark.empty() && access(offlineMark.c_str(), F_OK) == 0; }

// One trip to the server. E is the service's kind of error.
template <class E> Task<> Request(SharedSession session, bool needsPlayer) {
    // The checks follow the wait, so a sign-out or an offline mark made within these 0.3 s still
    // fails the request.
    co_await TaskAfter(Latency, TimeKind::Real);
    if (cloudFolder.empty() || IsCloudOffline()) throw E("The server can't be reached");
    if (!session->IsInitialized) throw E("The backend is not initialised");
    if (needsPlayer && session->Player == 0) throw E("No player is signed in");
}

// A damaged file is an error, never an empty one: the game would take that for a new player.
template <class T, class E> T ReadCloudFile(const std::string& name) {
    // No file yet is normal for a new player or folder and gives the defaults: no entries and an
    // empty revision.
    if (!std::filesystem::exists(cloudFolder / name)) return {};
    std::shared_ptr<T> record = TryReadJson<T>(Files::Read(cloudFolder / name));
    if (!record) throw E(name + " is damaged");
    return *record;
}

// Replaces the whole file, so pass a record that was read from it and then changed. Whatever the
// record lacks is lost.
template <class T> void WriteCloudFile(const std::string& name, const T& record) {
    std::filesystem::create_directories(cloudFolder);
    Files::Replace(cloudFolder / name, WriteJson(record));
}

// Player 2's wallet is in player_2_wallet.json. Call it only after a Request that needs a player,
// or the number may be 0.
std::string PlayerFile(const SharedSession& session, const char* what) {
    return "player_" + std::to_string(session->Player) + "_" + what + ".json";
}

class FolderPlatformAccount final : public IPlatformAccount {
public:
    explicit FolderPlatformAccount(SharedSession session) : _session(std::move(session)) {}

    // Calls back before it returns, without a delay, and leaves the session alone.
    void SignIn(std::function<void(SignInStatus)> done) override {
        done(cloudFolder.empty() ? SignInStatus::InternalError : SignInStatus::Success);
    }

    // Each call issues a new code, refresh or not, and the code before it stops working.
    void RequestServerCode(bool, std::function<void(std::string)> done) override { done(_session->Code = std::to_string(NewSeed())); }

private:
    SharedSession _session;
};

class FolderBackendAccount final : public IBackendAccount {
public:
    explicit FolderBackendAccount(SharedSession session) : _session(std::move(session)) {}

    // Needs no connection, but Request refuses everything until it has run.
    Task<> Initialize(std::string) override {
        _session->IsInitialized = true;
        co_return;
    }

    Task<> SignInAnonymously() override {
        co_await Request<RequestFailed>(_session, false);
        // An empty identity is not recorded, so a second anonymous sign-in can't find the first
        // player and makes another.
        SignInAs({});
    }

    Task<> SignInWithCode(std::string code) override {
        co_await Request<RequestFailed>(_session, false);
        // The code is taken out of the session before it is checked, so a failed attempt uses it
        // up as well.
        Verify(code, std::exchange(_session->Code, {}));
        SignInAs(PlatformIdentity);
    }

    Task<> SignInWithToken(std::string token) override {
        co_await Request<RequestFailed>(_session, false);
        // Unlike a code, the token stays in the session and can be used again, until SignOut drops
        // it or BeginLogin replaces it.
        Verify(token, _session->Token);
        SignInAs(LoginIdentity);
    }

    Task<> LinkCode(std::string code) override {
        co_await Request<RequestFailed>(_session, true);
        Verify(code, std::exchange(_session->Code, {}));
        Link(PlatformIdentity);
    }

    Task<> LinkToken(std::string token) override {
        co_await Request<RequestFailed>(_session, true);
        Verify(token, _session->Token);
        Link(LoginIdentity);
    }

    void SignOut(bool keepCredentials) override {
        _session->Player = 0;
        // If the token is kept, IsLoggedIn stays true and SignInWithToken works again without a
        // new login.
        if (!keepCredentials) _session->Token.clear();
    }

    // Tells of the login token, not of the player: after BeginLogin it is true even while Player
    // is still 0.
    bool IsLoggedIn() const override { return !_session->Token.empty(); }

    std::string AccessToken() const override { return _session->Token; }

    Task<> BeginLogin() override {
        co_await Request<RequestFailed>(_session, false);
        // Set before the event, so that its handlers can already read AccessToken.
        _session->Token = std::to_string(NewSeed());
        SignedIn.Raise();
    }

private:
    static constexpr const char* File = "accounts.json";

    static void Verify(const std::string& given, const std::string& issued) {
        // A session that has issued nothing holds an empty text, which an empty credential would
        // match without the first test.
        if (given.empty() || given != issued) throw AccountError("The credentials are not valid");
    }

    // An unknown identity, or none, gets a new player.
    void SignInAs(const std::string& identity) {
        auto accounts = ReadCloudFile<CloudFiles::Accounts, RequestFailed>(File);
        // With LastPlayer at 2, an unknown identity becomes player 3 and is recorded. Its next
        // sign-in finds 3 and writes nothing.
        int player = accounts.PlayerByIdentity.ValueOr(identity);
        if (player == 0) {
            player = ++accounts.LastPlayer;
            if (!identity.empty()) accounts.PlayerByIdentity[identity] = player;
            WriteCloudFile(File, accounts);
        }
        // Comes last, so a file that can't be read or written leaves the session's player as it
        // was.
        _session->Player = player;
    }

    void Link(const std::string& identity) {
        auto accounts = ReadCloudFile<CloudFiles::Accounts, RequestFailed>(File);
        // Adds the identity with player 0 if it is new, but only to this copy: when the check
        // below throws, nothing reaches the file. Linking an identity again to the player who has
        // it is allowed.
        int& player = accounts.PlayerByIdentity[identity];
        if (player != 0 && player != _session->Player) {
            AccountError error("The identity belongs to another player");
            // Lets the caller tell this case from credentials that are not valid, which throw the
            // same type.
            error.AlreadyLinked = true;
            throw error;
        }
        player = _session->Player;
        WriteCloudFile(File, accounts);
    }

    SharedSession _session;
};

// A player's entries share one file, so a request is stored whole or not at all.
class FolderCloudSave final : public ICloudSave {
public:
    explicit FolderCloudSave(SharedSession session) : _session(std::move(session)) {}

    Task<CloudRecords> Load(std::vector<std::string> keys) override {
        co_await Request<CloudError>(_session, true);
        auto stored = ReadCloudFile<CloudFiles::Records, CloudError>(PlayerFile(_session, "records"));
        CloudRecords found{.Revision = stored.Revision};
        // Keys without a record are left out of the answer, not returned as empty texts.
        for (const std::string& key : keys)
            if (stored.Entries.Contains(key)) found.Entries[key] = stored.Entries[key];
        co_return found;
    }

    Task<> Save(CloudWrite write) override {
        co_await Request<CloudError>(_session, true);
        auto stored = ReadCloudFile<CloudFiles::Records, CloudError>(PlayerFile(_session, "records"));
        // Say two devices loaded revision "a". The first one's write replaces "a" with "b"; the
        // second still names "a", finds "b" and gets the conflict before anything is changed.
        if (stored.Revision != write.Replaces) throw CloudConflict("Another device has written");
        // Merges into the stored entries: keys that the write doesn't mention keep their texts.
        for (auto& [key, text] : write.Entries) stored.Entries[key] = std::move(text);
        stored.Revision = write.Revision;
        WriteCloudFile(PlayerFile(_session, "records"), stored);
    }

private:
    SharedSession _session;
};

class FolderCloudFunctions final : public ICloudFunctions {
public:
    explicit FolderCloudFunctions(SharedSession session) : _session(std::move(session)) {}

    Task<std::string> Call(std::string module, std::string function, std::string arguments) override {
        co_await Request<FunctionError>(_session, true);
        if (module != "CloudCode") throw FunctionError("There is no module " + module);
        auto wallet = ReadCloudFile<CloudFiles::Wallet, FunctionError>(PlayerFile(_session, "wallet"));
        std::string answer = Run(function, arguments, wallet);
        // Reached only if Run didn't throw. If the second amount of an AddCurrencies call is
        // refused, the first is not stored either.
        WriteCloudFile(PlayerFile(_session, "wallet"), wallet);
        co_return answer;
    }

private:
    template <class T> static T ReadArguments(const std::string& text) {
        if (std::shared_ptr<T> arguments = TryReadJson<T>(text)) return *arguments;
        throw FunctionError("The arguments can't be read");
    }

    static int Add(CloudFiles::Wallet& wallet, const std::string& id, int amount) {
        // A currency that the wallet doesn't have yet starts at 0.
        int& balance = wallet.Balances[id];
        // Adds in 64 bits, as the sum may not fit an int: 2147483000 + 1000 is 2147484000, above
        // the limit of 2147483647, and is refused.
        if (amount < 0 || int64_t(balance) + amount > std::numeric_limits<int>::max()) throw FunctionError("The amount is out of range");
        return balance += amount;
    }

    static std::string Run(const std::string& function, const std::string& arguments, CloudFiles::Wallet& wallet) {
        using namespace Dtos;
        if (function == "Ping") return WriteJson(PingResponse{Status::Success});
        if (function == "GetCurrencies") {
            GetCurrenciesResponse response{Status::Success};
            for (const auto& [id, amount] : wallet.Balances) response.Infos.push_back({id, amount});
            return WriteJson(response);
        }
        if (function == "AddCurrency") {
            // Binds by position, so the order of the fields in CurrencyArgs matters here.
            auto [id, amount] = ReadArguments<CurrencyArgs>(arguments);
            return WriteJson(AddCurrencyResponse{Status::Success, Add(wallet, id, amount)});
        }
        if (function == "AddCurrencies") {
            auto [infos] = ReadArguments<CurrenciesArgs>(arguments);
            for (const auto& [id, amount] : infos) Add(wallet, id, amount);
            // This function answers with the bare number of the status, not with a JSON object as
            // the others do.
            return std::to_string(int(Status::Success));
        }
        if (function == "SpendCurrency") {
            auto [id, amount] = ReadArguments<CurrencyArgs>(arguments);
            // A negative amount would pass the balance test below, and subtracting it would raise
            // the balance.
            if (amount < 0) throw FunctionError("The amount is out of range");
            // An unknown currency counts as 0. With a balance of 5, spending 8 gets this answer
            // and changes nothing, while spending 5 leaves 0. Too little money is a status, not an
            // exception.
            if (wallet.Balances.ValueOr(id) < amount) return WriteJson(SpendCurrencyResponse{Status::NotEnoughCurrency});
            wallet.Balances[id] -= amount;
            return WriteJson(SpendCurrencyResponse{Status::Success});
        }
        throw FunctionError("There is no function " + function);
    }

    SharedSession _session;
};

class FolderReachability final : public IReachability {
public:
    bool IsUnreachable() const override { return IsCloudOffline(); }

    Task<int> Ping(std::string) override { co_return IsCloudOffline() ? -1 : 0; }
};

} // namespace

void FolderCloud::SetFolder(std::filesystem::path folder) {
    cloudFolder = std::move(folder);
    // An empty folder must give an empty mark, since "offline" alone would be a path in the
    // working directory.
    offlineMark = cloudFolder.empty() ? cloudFolder : cloudFolder / "offline";
}

void FolderCloud::SetOffline(bool isOffline) {
    if (cloudFolder.empty()) throw InvalidOperation("There is no cloud folder");
    // Without the folder, the stream below would fail to create the mark and say nothing.
    std::filesystem::create_directories(cloudFolder);
    if (isOffline)
        std::ofstream{offlineMark};
    else
        std::filesystem::remove(offlineMark);
}

FolderCloud::FolderCloud() : _session(std::make_shared<Session>()) {}

Own<IPlatformAccount> FolderCloud::PlatformAccount() const { return Make<FolderPlatformAccount>(_session); }

Own<IBackendAccount> FolderCloud::BackendAccount() const { return Make<FolderBackendAccount>(_session); }

Own<ICloudSave> FolderCloud::CloudSave() const { return Make<FolderCloudSave>(_session); }

Own<ICloudFunctions> FolderCloud::CloudFunctions() const { return Make<FolderCloudFunctions>(_session); }

// Needs no session: the connection depends on the folder, not on who is signed in.
Own<IReachability> FolderCloud::Reachability() { return Make<FolderReachability>(); }

} // namespace Vantor::Platform
