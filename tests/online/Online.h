/*
 * Sets up a small app for the online tests, in a temporary folder and with events collected as
 * lines of text. SetUp registers the services, wakes them and gives them a new analytics state;
 * TearDown clears them before it removes the folder. In between, a test moves time on with Run and
 * compares what TakeSent returns, which also empties the list.
 */
#pragma once

#include "core/utility/Layers.h"
#include "online/analytics/AnalyticsService.h"
#include "online/analytics/IQuestLineAnalytics.h"
#include "online/analytics/StubServices.h"
#include "platform/content/Content.h"
#include "platform/data/Files.h"
#include "platform/frame/Frame.h"
#include "platform/outside/FolderCloud.h"
#include "platform/outside/StandIns.h"
#include "playtest/Kinds.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace Vantor {

// What was sent, as "name key=value key=value".
struct SentEvents : Owner, IRemoteAnalyticsService, IRemoteConfigService {
    Task<> InitAsync(CancellationToken) override { co_return; }

    const RemoteConfig& GetRemoteConfig() const override { return Config; }

    // The pairs keep their order: "start" with a=1 and b=2 becomes "start a=1 b=2".
    void SendEvent(std::string_view name, TextPairs& data) override {
        std::string& line = Lines.emplace_back(name);
        for (const auto& [key, value] : data) line += " " + key + "=" + value;
    }

    void SendEvent(std::string_view name, TextPairs& data, const DefaultContext&) override { SendEvent(name, data); }

    RemoteConfig Config;
    std::vector<std::string> Lines;
};

// Both answers mean the same quest, as the index counts from 0.
struct ThirdQuest : Owner, IQuestLineAnalytics {
    int GetCurrentQuestSequentialIndex() const override { return 2; }

    std::string GetCurrentQuestID() const override { return "chapter_01_quest_03"; }
};

// The services that reports need, and what they send.
class OnlineTest : public testing::Test {
protected:
    void SetUp() override {
        // A static is initialized once per process, so the kinds are added once however many tests
        // run.
        [[maybe_unused]] static bool isAdded = (AddAllKinds(), true);
        std::filesystem::create_directories(_folder);
        Files::SetFolders(_folder, _folder / "shipped");
        Register<AnalyticsStateService>(Make<AnalyticsStateService>());
        Register<GameStateService>(Make<GameStateService>());
        Register<IRemoteAnalyticsService>(Make<SentEvents>());
        // One object serves both interfaces. The first registration owns it and this one only
        // refers to it, so it has to come second.
        Services::Register<IRemoteConfigService>(Sent(), ServiceLifetime::App);
        Register<IEventAnalyticsService>(Make<StubEventAnalyticsService>());
        Register<IAttributionService>(Make<StubAttributionService>());
        Register<IClock>(Make<SystemClock>());
        Register<AnalyticsService>(Make<AnalyticsService>(FolderCloud::Reachability()));
        Services::Awake(ServiceLifetime::App);
        Services::Get<AnalyticsStateService>().OverrideState(std::make_shared<AnalyticsState>());
    }

    void TearDown() override {
        Services::Clear();
        // Called before the folder goes, since the replaced files lie in it.
        Files::FinishReplacing();
        std::filesystem::remove_all(_folder);
    }

    // The key is named by the caller and the service type deduced, so a fake can stand under its
    // interface.
    template <class TKey, class TService> static void Register(Own<TService> service) {
        Services::Register<TKey>(std::move(service), ServiceLifetime::App);
    }

    // Throws std::bad_cast if a test has registered another kind of service under this interface.
    static SentEvents& Sent() { return dynamic_cast<SentEvents&>(Services::Get<IRemoteAnalyticsService>()); }

    static std::vector<std::string> TakeSent() { return std::exchange(Sent().Lines, {}); }

    static void LoadContent() { // a loaded game is repaired against it
        SetUpLayers();
        EXPECT_THAT(Content::Load("content").Texts(), testing::IsEmpty());
    }

    // Counts 60 frames to the second and cuts off the rest, so 0.5 s are 30 frames. The services
    // are updated after each frame.
    static void Run(float seconds) {
        for (int i = 0; i < int(seconds * 60); ++i) {
            App::RunFrame();
            Services::Update(ServiceLifetime::App);
        }
    }

    std::filesystem::path _folder = std::filesystem::temp_directory_path() / "vantor_online_test";
};

} // namespace Vantor
