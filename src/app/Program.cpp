#include "app/Program.h"

#include "app/Kinds.h"
#include "cameras/Kinds.h"
#include "core/Kinds.h"
#include "core/services/ServiceMakers.h"
#include "core/utility/Layers.h"
#include "devtools/scripts/ScriptRunner.h"
#include "economy/Kinds.h"
#include "hud/Kinds.h"
#include "online/Kinds.h"
#include "platform/base/Random.h"
#include "platform/data/Content.h"
#include "platform/data/Files.h"
#include "platform/navigation/Kinds.h"
#include "platform/physics/Kinds.h"
#include "platform/scene/Frame.h"
#include "platform/scene/Kinds.h"
#include "platform/scene/Scenes.h"
#include "platform/sound/Kinds.h"
#include "platform/ui/Kinds.h"
#include "platform/view/Kinds.h"
#include "player/Kinds.h"
#include "quests/Kinds.h"
#include "ui/Kinds.h"
#include "units/Kinds.h"
#include "world/Kinds.h"

#include <cstdio>
#include <random>
#include <unistd.h>

namespace Vantor {

void AddAllKinds() {
    SetUpLayers();
    for (auto add : {AddSceneKinds, AddViewKinds, AddWidgetKinds, AddPhysicsKinds, AddNavigationKinds, AddSoundKinds, AddCoreKinds,
             AddAppKinds, AddWorldKinds, AddUnitKinds, AddPlayerKinds, AddCameraKinds, AddEconomyKinds, AddQuestKinds, AddHudKinds,
             AddOnlineKinds, AddUiKinds}) {
        add();
    }
}

namespace {

constexpr std::string_view BootScene = "Boot.txt";

// Scenes are read when they are opened; a check opens them all.
bool LoadContent(const Options& options) {
    Problems problems = Content::Load(options.ContentFolder);
    if (options.OnlyChecks) problems.Include(Content::CheckScenes());
    for (const std::string& text : problems.Texts()) std::fprintf(stderr, "%s\n", text.c_str());
    return problems.Texts().empty();
}

// Characters can't be created yet: whoever plays for the first time takes over one that is there.
void TakeOverCharacter() {
    std::filesystem::path saved = Files::Persistent() / "save.dat", walker = Files::Shipped() / "saves/walker.json";
    if (!std::filesystem::exists(saved) && std::filesystem::exists(walker)) std::filesystem::copy_file(walker, saved);
}

void TellNotYet() {
    std::string names;
    for (const std::string& name : NamesOfNotYet()) names += (names.empty() ? "" : ", ") + name;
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

int RunProgram(const Options& options, char** arguments) {
    Files::SetFolders(options.SaveFolder, options.ContentFolder);
    RandomSource dice(options.Seed.value_or(std::random_device{}()));
    SetGameRandom(&dice);
    if (options.IsHeadless) Clock::UseFixedDelta();
    AddAllKinds();
    if (!LoadContent(options)) return 1;
    if (options.OnlyChecks) return 0;

    std::optional<ScriptRunner> script;
    if (!options.Script.empty()) {
        script.emplace(options.Script, options.ScriptLine);
        script->PrepareSavedGame();
    }
    std::filesystem::create_directories(options.SaveFolder);
    if (!script) TakeOverCharacter();
    SceneOperation boot = Scenes::Load({.Path = std::string(BootScene), .EndsOthers = true});
    while (!boot.IsDone()) App::RunFrame();
    boot.ThrowIfFailed();
    if (script) script->Play();

    double end = options.Seconds > 0 ? Clock::RealTime() + options.Seconds : std::numeric_limits<double>::infinity();
    while (Clock::RealTime() < end && (!script || script->IsPlaying())) App::RunFrame();
    App::Quit();
    if (options.IsHeadless) TellNotYet();

    if (script && script->StartsAgain()) StartAgain(arguments, script->NextLine());
    if (script && !script->Failure().empty()) {
        std::fprintf(stderr, "%s\n", script->Failure().c_str());
        return 1;
    }
    return 0;
}

} // namespace Vantor
