/*
 * Runs the whole program, from the parsed options to the exit code. RunProgram sets up the screen,
 * clock, folders and random numbers, loads the content, opens the first scene and then runs frames
 * until the time is up, a signal arrives, the driver is done or the window closes. The driver is
 * called at fixed points: Prepare before the first scene, Start after it, Finish after App::Quit.
 * The exit code is 0 for success, 1 for a failure and 2 if the saved games are in use.
 */
#include "app/Program.h"

#include "activities/Kinds.h"
#include "app/Kinds.h"
#include "bandits/Kinds.h"
#include "cameras/Kinds.h"
#include "city_life/Kinds.h"
#include "combat/Kinds.h"
#include "construction/Kinds.h"
#include "core/Kinds.h"
#include "core/utility/DeveloperSwitch.h"
#include "core/utility/StringExt.h"
#include "devtools/Kinds.h"
#include "economy/Kinds.h"
#include "hud/Kinds.h"
#include "inventory/Kinds.h"
#include "navigation/Kinds.h"
#include "online/Kinds.h"
#include "platform/animation/Kinds.h"
#include "platform/base/Crash.h"
#include "platform/base/Random.h"
#include "platform/content/Content.h"
#include "platform/data/Files.h"
#include "platform/device/Window.h"
#include "platform/frame/Frame.h"
#include "platform/navigation/Kinds.h"
#include "platform/outside/FolderCloud.h"
#include "platform/physics/Kinds.h"
#include "platform/scene/Kinds.h"
#include "platform/scene/Scenes.h"
#include "platform/sound/Kinds.h"
#include "platform/ui/Kinds.h"
#include "platform/view/Environment.h"
#include "platform/view/Kinds.h"
#include "player/Kinds.h"
#include "quest_steps/Kinds.h"
#include "quests/Kinds.h"
#include "transport/Kinds.h"
#include "ui/Kinds.h"
#include "units/Kinds.h"
#include "vehicles/Kinds.h"
#include "world/Kinds.h"
#include "world/levels/SceneService.h"

#include <csignal>
#include <cstdio>
#include <malloc.h>
#include <random>
#include <unistd.h>

namespace Vantor {

// The braces form a list of plain function pointers, so a function must take nothing and return
// nothing to stand here.
void AddGameKinds() {
    for (auto add : {AddSceneKinds, AddViewKinds, AddWidgetKinds, AddPhysicsKinds, AddNavigationKinds, AddAnimationKinds, AddSoundKinds,
             AddCoreKinds, AddAppKinds, AddWorldKinds, AddUnitKinds, AddPlayerKinds, AddCameraKinds, AddEconomyKinds, AddQuestKinds,
             AddGuidanceKinds, AddHudKinds, AddOnlineKinds, AddUiKinds, AddVehicleKinds, AddTransportKinds, AddCombatKinds, AddBanditKinds,
             AddCityLifeKinds, AddInventoryKinds, AddConstructionKinds, AddActivityKinds, AddQuestStepKinds, AddDevtoolsKinds}) {
        add();
    }
}

namespace {

constexpr std::string_view BootScene = "Boot.txt";

// Scenes are normally read only when they are opened, so a check builds them all.
bool LoadContent(const Options& options, SceneRule levelRules) {
    Problems problems = Content::Load(options.ContentFolder);
    if (options.OnlyChecks) {
        for (std::string_view needed : {"scenes/Boot.txt", "fonts/Lato-Heavy.ttf", "fonts/Lato-Black.ttf"})
            if (!std::filesystem::exists(options.ContentFolder / needed)) problems.AddAt(needed, 0, "the game can't start without it");
        problems.Include(Content::CheckOnly());
        problems = Content::CheckScenes(levelRules, std::move(problems));
    }
    // Problems of the ordinary load count as well: one text printed here makes RunProgram end with
    // 1, with or without --check.
    for (const std::string& text : problems.Texts()) std::fprintf(stderr, "%s\n", text.c_str());
    return problems.Texts().empty();
}

// These signals quit with a save, like the window's close button. If the game hangs, the alarm kills it.
void EndOnSignals() {
    std::signal(SIGPIPE, SIG_IGN); // whoever reads the log may leave: the game goes on
    for (int signal : {SIGHUP, SIGINT, SIGTERM}) {
        // A signal handler may do very little: this one sets a flag that the main loop reads, and
        // calls alarm, which is allowed in handlers. By default, the SIGALRM ten seconds later
        // ends the process.
        std::signal(signal, [](int) {
            App::IsAskedToEnd = 1;
            alarm(10);
        });
    }
}

// False: there is no display, and the game runs off screen.
bool OpenScreen(const Options& options) {
    if (!options.IsHeadless) {
        auto [width, height] = options.Size.value_or(ScreenSize{1280, 720});
        try {
            Window::Use(OpenWindow("Vantor", width, height, options.ContentFolder / "icon.png"));
            return true;
        } catch (const std::exception& error) {
            std::printf("%s. The game runs off screen.\n", error.what());
        }
    }
    // Reached without a window, by request or after a failure to open one. Without --size the
    // current window stays as it is.
    if (options.Size) Window::Use(NoWindow(options.Size->Width, options.Size->Height));
    return false;
}

// Loading goes on over several frames, so they have to be run here for it to finish. Its failure
// is thrown at the caller.
void Open(SceneRequest request) {
    SceneOperation opening = Scenes::Load(std::move(request));
    while (!opening.IsDone()) App::RunFrame();
    opening.ThrowIfFailed();
}

void OpenFirstScene(const Options& options) {
    if (!options.Show.empty()) return Open({.Path = "show/" + options.Show + ".txt"});
    if (!options.Level.empty()) Open({.Path = "LevelScenes/" + options.Level + "_00.txt"}); // the boot keeps a level that is already open
    Open({.Path = std::string(BootScene)});
}

// The app or a level could not be started. The loading screen says why, and nothing more will happen.
bool HasFailed(const Options& options) {
    if (!options.Show.empty()) return false;
    auto* scenes = Services::TryGet<SceneService>();
    return !scenes || scenes->HasFailed();
}

// A picture that can't be written does not stop the game from quitting properly; it only turns the
// exit code into 1.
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

} // namespace

int RunProgram(Options options, IProgramDriver& driver, SceneRule levelRules) {
    EndOnSignals();
    mallopt(M_TOP_PAD, 8 << 20); // steps so large that the heap grows only while something appears, and no steady frame waits for it
    mallopt(M_MMAP_MAX, 0); // large blocks come from it, too
    bool isShown = OpenScreen(options);
    // Off screen every frame counts for the same time: --fps 30 gives 1/30 s, however long the
    // work takes.
    if (!isShown) Clock::UseFixedDelta(1 / float(options.FramesPerSecond));
    if (!isShown && !options.IsHeadless) driver.TakeOver(options);
    DeveloperSwitch::SetOn(options.IsDeveloper);
    Files::SetFolders(options.SaveFolder, options.ContentFolder);
    FolderCloud::SetFolder(options.CloudFolder);
    // The game is given the address of this local, so whatever draws random numbers has to end
    // before RunProgram returns.
    RandomSource dice(options.Seed.value_or(std::random_device{}()));
    SetGameRandom(&dice);
    if (!LoadContent(options, levelRules)) return 1;
    if (options.OnlyChecks) return 0;

    // Comes after the return for --check, so a check can run beside a game. A show scene takes no
    // lock either.
    if (options.Show.empty() && !Files::LockPersistent()) {
        std::fprintf(stderr, "The game is already running with the saved games in %s\n", options.SaveFolder.c_str());
        return 2;
    }
    KeepStackOfCrash(Files::Persistent() / "crash.txt");

    driver.Prepare(options);
    OpenFirstScene(options);
    driver.Start();

    double end = options.Seconds > 0 ? Clock::RealTime() + options.Seconds : std::numeric_limits<double>::infinity();
    while (Clock::RealTime() < end && !App::IsAskedToEnd && !driver.IsDone() && !Window::Current().WantsToClose()) {
        App::RunFrame();
        // The min keeps the first deadline: a failure seen at 10 s sets the end to 12, and at 11 s
        // the later 13 loses against it. With a window the error stays on screen until something
        // else ends the loop.
        if (options.IsHeadless && HasFailed(options)) end = std::min(end, Clock::RealTime() + 2); // enough for a picture of the error
    }
    bool hasFailed = HasFailed(options);
    bool hasPicture = options.Picture.empty() || KeepPicture(options.Picture);
    App::Quit();

    // For a player a signal is a normal end, but a script that was cut short must not count as
    // passed.
    if (App::IsAskedToEnd && !options.Script.empty()) {
        std::fprintf(stderr, "%s: interrupted by a signal\n", options.Script.c_str());
        return 1;
    }
    // Finish stands first, so it runs even if the picture or the game has failed.
    return driver.Finish() && hasPicture && !hasFailed ? 0 : 1;
}

} // namespace Vantor
