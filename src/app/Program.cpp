#include "app/Program.h"

#include "app/Kinds.h"
#include "cameras/Kinds.h"
#include "core/Kinds.h"
#include "core/services/ServiceMakers.h"
#include "core/utility/Layers.h"
#include "core/utility/StringExt.h"
#include "devtools/proving/Kinds.h"
#include "devtools/scripts/PlayTests.h"
#include "devtools/scripts/ScriptRunner.h"
#include "devtools/show/Kinds.h"
#include "economy/Kinds.h"
#include "hud/Kinds.h"
#include "navigation/Kinds.h"
#include "online/Kinds.h"
#include "platform/animation/Kinds.h"
#include "platform/base/Random.h"
#include "platform/data/Content.h"
#include "platform/data/Files.h"
#include "platform/device/Window.h"
#include "platform/navigation/Kinds.h"
#include "platform/physics/Kinds.h"
#include "platform/scene/Frame.h"
#include "platform/scene/Kinds.h"
#include "platform/scene/Scenes.h"
#include "platform/sound/Kinds.h"
#include "platform/ui/Kinds.h"
#include "platform/view/Environment.h"
#include "platform/view/Kinds.h"
#include "player/Kinds.h"
#include "quests/Kinds.h"
#include "ui/Kinds.h"
#include "units/Kinds.h"
#include "world/Kinds.h"
#include "world/checks/LevelRules.h"

#include <cstdio>
#include <random>
#include <unistd.h>

namespace Vantor {

void AddAllKinds() {
    SetUpLayers();
    static bool areAdded = false;
    if (std::exchange(areAdded, true)) return;
    for (auto add : {AddSceneKinds, AddViewKinds, AddWidgetKinds, AddPhysicsKinds, AddNavigationKinds, AddAnimationKinds, AddSoundKinds,
             AddCoreKinds, AddAppKinds, AddWorldKinds, AddUnitKinds, AddPlayerKinds, AddCameraKinds, AddEconomyKinds, AddQuestKinds,
             AddGuidanceKinds, AddHudKinds, AddOnlineKinds, AddUiKinds, AddShowKinds, AddProvingKinds, AddPlayTests}) {
        add();
    }
}

namespace {

constexpr std::string_view BootScene = "Boot.txt";
constexpr const char* Tour = "tests/play/tour.txt"; // what the game shows by itself

// Scenes are read when they are opened; a check opens them all.
bool LoadContent(const Options& options) {
    Problems problems = Content::Load(options.ContentFolder);
    if (options.OnlyChecks) problems.Include(Content::CheckScenes(problems.Texts().empty() ? CheckLevels : nullptr));
    for (const std::string& text : problems.Texts()) std::fprintf(stderr, "%s\n", text.c_str());
    return problems.Texts().empty();
}

// False: there is no display, and the game runs off screen.
bool OpenScreen(const Options& options) {
    if (!options.IsHeadless) {
        auto [width, height] = options.Size.value_or(ScreenSize{1280, 720});
        try {
            Window::Use(OpenWindow("Vantor", width, height));
            return true;
        } catch (const std::exception& error) {
            std::printf("%s. The game runs off screen.\n", error.what());
        }
    }
    if (options.Size) Window::Use(NoWindow(options.Size->Width, options.Size->Height));
    return false;
}

// Where nobody can play, the game shows itself.
void PlayAlone(Options& options) {
    if (!options.Script.empty() || options.Seconds > 0) return;
    if (options.Show.empty()) {
        options.Script = Tour;
        options.SaveFolder /= "tour"; // it begins new games
    } else {
        options.Seconds = 3;
        if (options.Picture.empty()) options.Picture = "build/pictures/" + options.Show + ".png";
    }
}

void Open(SceneRequest request) {
    SceneOperation opening = Scenes::Load(std::move(request));
    while (!opening.IsDone()) App::RunFrame();
    opening.ThrowIfFailed();
}

void OpenFirstScene(const Options& options) {
    if (!options.Show.empty()) return Open({.Path = "show/" + options.Show + ".txt"});
    if (!options.Level.empty()) { // the boot stays in a level that is open already
        std::string main = "LevelScenes/" + options.Level + "_00.txt";
        Open({.Path = main, .Level = main});
    }
    Open({.Path = std::string(BootScene)});
}

bool KeepPicture(const std::filesystem::path& file) {
    try {
        Drawing::SaveScreenshot(file);
        std::printf("picture %s\n", file.c_str());
        return true;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "No picture: %s\n", error.what());
        return false;
    }
}

void TellNotYet() {
    std::string names = Join(NamesOfNotYet(), ", ");
    if (!names.empty()) std::printf("Not built yet: %s\n", names.c_str());
}

// A new process on the same saved files, as when a person starts the game again.
void StartAgain(char** arguments, int scriptLine) {
    std::string line = std::to_string(scriptLine), name = "--script-line";
    std::vector<char*> all;
    for (char** argument = arguments; *argument; ++argument) {
        if (name == *argument)
            ++argument; // from an earlier start
        else
            all.push_back(*argument);
    }
    all.insert(all.end(), {name.data(), line.data(), nullptr});
    std::fflush(nullptr);
    execv("/proc/self/exe", all.data());
    throw InvalidOperation("The game can't be started again");
}

} // namespace

int RunProgram(Options options, char** arguments) {
    bool isShown = OpenScreen(options);
    if (!isShown) Clock::UseFixedDelta();
    if (!isShown && !options.IsHeadless) PlayAlone(options);
    Files::SetFolders(options.SaveFolder, options.ContentFolder);
    RandomSource dice(options.Seed.value_or(std::random_device{}()));
    SetGameRandom(&dice);
    AddAllKinds();
    if (!LoadContent(options)) return 1;
    if (options.OnlyChecks) return 0;

    std::optional<ScriptRunner> script;
    if (!options.Script.empty()) {
        script.emplace(options.Script, options.ScriptLine);
        script->Prepare();
        if (options.Show.empty()) options.Show = script->Show();
    }
    std::filesystem::create_directories(options.SaveFolder);
    OpenFirstScene(options);
    if (script) script->Play();

    double end = options.Seconds > 0 ? Clock::RealTime() + options.Seconds : std::numeric_limits<double>::infinity();
    while (Clock::RealTime() < end && (!script || script->IsPlaying()) && !Window::Current().WantsToClose()) App::RunFrame();
    bool hasPicture = options.Picture.empty() || KeepPicture(options.Picture);
    App::Quit();
    if (!isShown) TellNotYet();

    if (script && script->StartsAgain()) StartAgain(arguments, script->NextLine());
    if (script && !script->Failure().empty()) {
        std::fprintf(stderr, "%s\n", script->Failure().c_str());
        return 1;
    }
    return hasPicture ? 0 : 1;
}

} // namespace Vantor
