#pragma once

#include "core/Core.h"
#include "core/persistence/StateServices.h"
#include "core/utility/Layers.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/data/Files.h"
#include "platform/frame/Frame.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"
#include "playtest/Kinds.h"
#include "quests/line/QuestLineService.h"
#include "world/levels/LoadingViewService.h"

#include <gmock/gmock.h>

#include <fstream>

namespace Vantor {

// The real game with cities of its own, which lie in memory, and a temporary folder of saved games.
class Stage : public testing::Test {
protected:
    void SetUp() override {
        static const bool isSetUp = (AddAllKinds(), true);
        (void)isSetUp;
        SetUpLayers();
        Files::SetFolders(Saves, "content");
        std::filesystem::remove_all(Saves);
        std::filesystem::create_directories(Saves);
        std::ofstream(Saves / "save.dat") << R"({"PlayerState": {"PlayerName": "Ada"}})"; // a saved name skips character creation
        Problems problems = Content::Load("content");
        for (const std::string& text : problems.Texts()) ADD_FAILURE() << text;
        QuestLineService::IsPaused = true; // its steps need the real city
        LogWritten().Subscribe(_listener, [this](const LogLine& line) {
            if (line.Kind == LogKind::Error) Errors.push_back(line.Text);
        });
    }

    void TearDown() override {
        Files::FinishReplacing(); // an autosave may still be under way
        std::filesystem::remove_all(Saves);
    }

    // Its main part, and `others` more with a house each.
    static void AddCity(int city, int others) {
        AddPart(city, 0, R"({name: level, SceneRootsProvider: {}, GameplayServicesInitter: {levelType: City, pack: level}, children: [
            {name: flow, GameplayFlowSceneSetup: {}}, {from: camera_rig}]}
            {name: ground} {name: spawn, PlayerRespawnPoint: {isDefault: true}})");
        for (int part = 1; part <= others; ++part) AddPart(city, part, "{name: part, SceneRootsProvider: {}} {name: house}");
    }

    static void AddPart(int city, int part, std::string_view text) {
        Content::Read(Format("scenes/LevelScenes/City_{0:00}_{1:00}.txt", city, part), text);
    }

    // The game, up to where one sees something.
    static void Boot() {
        Scenes::Load({.Path = "Boot.txt", .EndsOthers = true});
        // The story's opening needs the real city, so it counts as passed unless the saved game names a position.
        ASSERT_TRUE(RunUntil([] { return Services::TryGet<GameStateService>() != nullptr; }));
        auto& positions = Services::Get<GameStateService>().GetGameState().QuestLineState.StatesByCityIndex;
        if (!positions.Contains(1)) positions[1].QuestIndex = 1;
        ASSERT_TRUE(RunUntil(
            [] { return Services::HasAny(ServiceLifetime::Gameplay) && !Services::Get<LoadingViewService>().IsBlackScreenActive(); }));
    }

    static void Run(float seconds) {
        for (double end = Clock::RealTime() + seconds - 1e-4; Clock::RealTime() < end;) App::RunFrame();
    }

    static bool RunUntil(const std::function<bool()>& condition, float mostSeconds = 60) {
        for (double end = Clock::RealTime() + mostSeconds; !condition(); App::RunFrame()) {
            if (Clock::RealTime() > end) return false;
        }
        return true;
    }

    std::vector<std::string> Errors; // that were logged
    const std::filesystem::path Saves = std::filesystem::temp_directory_path() / ("vantor_app_test_" + std::to_string(getpid()));

private:
    Owner _listener;
};

} // namespace Vantor
