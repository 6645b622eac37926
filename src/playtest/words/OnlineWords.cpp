/*
 * Lets test scripts play out cloud saves, a lost connection and interstitial ads, with a plain
 * folder in place of a real cloud. The preparations choose the folders: one cloud folder that the
 * devices share, and a save folder for each named device, both below the run's own folder. Actions
 * then cut the network, let a second phone change the cloud's copy or end the ad cooldown, and the
 * facts read the outcome from the running services and views.
 */
#include "hud/controls/UIWeaponPanel.h"
#include "online/ads/ThrottledInterstitialService.h"
#include "online/ads/UIInterstitialView.h"
#include "online/cloud/CloudService.h"
#include "online/cloud/NetworkService.h"
#include "platform/frame/Frame.h"
#include "platform/outside/FolderCloud.h"
#include "playtest/player/Screen.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/Words.h"
#include "ui/root/UISystem.h"

namespace Vantor {

// The run's save folder, before any "device" has changed it.
static const std::filesystem::path& RunFolder() {
    // Read once and kept. PrepareDevice points Files at a device's folder, so a later reading
    // would put the next device inside the previous one and give the cloud a new place.
    static const std::filesystem::path folder = Files::Persistent();
    return folder;
}

static void PrepareCloud(const std::string&, bool isRestart) {
    std::filesystem::path folder = RunFolder() / "script_cloud";
    // A restart within a script must find what was saved before it, so the cloud is emptied for a
    // first start alone.
    if (!isRestart) std::filesystem::remove_all(folder);
    FolderCloud::SetFolder(folder);
}

static void PrepareDevice(const std::string& name, bool) {
    std::filesystem::path folder = RunFolder() / ("device_" + name);
    std::filesystem::create_directories(folder);
    Files::SetFolders(folder, Files::Shipped());
}

// Another phone goes on from the cloud's copy, earns some dollars and writes it back.
static Task<> PlayOnOtherPhone(std::string dollars) {
    FolderCloud phone;
    auto platform = phone.PlatformAccount();
    auto account = phone.BackendAccount();
    auto cloud = phone.CloudSave();
    co_await account->Initialize("");
    std::string code;
    // The code is used on the very next line without waiting, so the callback has to be called
    // before this request returns.
    platform->RequestServerCode(true, [&](std::string answer) { code = std::move(answer); });
    co_await account->SignInWithCode(code); // both phones belong to one player
    CloudRecords copy = co_await cloud->Load({CloudConstants::GameStateKey, CloudConstants::AnalyticsStateKey});
    // A reference into the loaded records: the text written back below is thereby part of what
    // Save uploads, next to the untouched analytics record.
    std::string& text = copy.Entries[CloudConstants::GameStateKey];
    std::shared_ptr<GameState> game = TryReadJson<GameState>(text);
    game->ResourcesState.AddResource(ResourceType::Dollar, std::stoi(dollars));
    text = WriteJson(*game);
    co_await cloud->Save({{copy.Entries.begin(), copy.Entries.end()}, copy.Revision, NewGuid()});
}

static Routine UntilScreenShows(std::string text) {
    // The label is looked for before the time is checked, so one that appears in the last frame
    // still counts. After 5 s of real time the command fails.
    for (double end = Clock::RealTime() + 5; !Screen::Shows(text); co_await NextFrame())
        if (Clock::RealTime() > end) throw InvalidData("no label shows this");
}

void AddOnlineWords() {
    ScriptRunner::AddPreparation("cloud", PrepareCloud);
    ScriptRunner::AddPreparation("device", PrepareDevice);
    // Any word but "off" brings the network back.
    ScriptRunner::AddAction("network", [](const std::string& state) { FolderCloud::SetOffline(state == "off"); });
    ScriptRunner::AddAction(
        "otherphone", [](const std::string& dollars) { Services::Get<CloudService>().StartTask(PlayOnOtherPhone(dollars)); });
    ScriptRunner::AddAction("addue", [](const std::string&) { Services::Get<ThrottledInterstitialService>().ResetCooldown(); });
    ScriptRunner::AddCommand("notice", UntilScreenShows);
    GameFacts::Add("cloud.isResolved", [] { return Services::Get<CloudService>().SaveResolved(); });
    GameFacts::Add("network.isOnline", [] { return Services::Get<NetworkService>().HasInternetConnection(); });
    GameFacts::Add("ad.isShowing", [] { return Services::Get<ThrottledInterstitialService>().IsShowing(); });
    GameFacts::Add("ad.isCounting", [] { return UISystem::Get<UIInterstitialView>().IsActiveSelf(); });
    GameFacts::Add("hud.isLifted", [] { return Rectangle::Of(UISystem::Get<UIWeaponPanel>()).AnchoredPosition().y > 0; });
}

} // namespace Vantor
