#include "platform/scene/Frame.h"

#include "platform/base/BlockPool.h"
#include "platform/base/Log.h"
#include "platform/scene/Lifecycle.h"
#include "platform/scene/Scenes.h"
#include "platform/time/TimeWork.h"

#include <array>
#include <vector>

namespace Vantor::Platform {

static std::vector<void (*)()>& WorkAt(FramePlace place) {
    static std::array<std::vector<void (*)()>, 9> works;
    return works[static_cast<size_t>(place)];
}

static void Do(FramePlace place) {
    for (void (*work)() : WorkAt(place)) Guarded("The frame", work);
}

void AddFrameWork(FramePlace place, void (*work)()) { WorkAt(place).push_back(work); }

// Frees everything that was destroyed. No game code is running at this point.
static void FreeEnded() {
    Lifecycle::FinishEnded();
    TimeWork::FreeStopped();
    Lifecycle::FreeEnded();
    SceneState::FreeEnded();
    Slots::FreeEnded();
}

// What a level's services own ends only when their memory is freed. That cannot wait for the end of the frame: its routines would
// take one more step without the services.
static void FreeEndedLevel() {
    TimeWork::SetUnloading(true);
    do FreeEnded(); // a routine of a service may itself own things with routines
    while (TimeWork::HasStopped());
    TimeWork::SetUnloading(false);
}

void App::RunFrame() {
    uint64_t spawns = Slots::Spawns();
    TimeWork::BeginFrame();
    Do(FramePlace::Input);
    Scenes::RunOperations();
    if (SceneState::HasClosed()) FreeEndedLevel();
    Lifecycle::StartNew();
    while (TimeWork::TakeStep()) {
        Do(FramePlace::BeforeStep);
        Lifecycle::Run(HasPhysicsStep);
        TimeWork::RunStepRoutines();
        Do(FramePlace::Step);
    }
    Do(FramePlace::AfterSteps);
    Do(FramePlace::Pointers);
    Lifecycle::Run(HasFrame);
    TimeWork::RunTweens();
    TimeWork::RunRoutines();
    TimeWork::RunTasks();
    Do(FramePlace::Animation);
    Lifecycle::StartNew(); // so that a new widget is placed before it is first drawn
    Lifecycle::Run(HasLateFrame);
    Do(FramePlace::Layout);
    Do(FramePlace::Drawing);

    Do(FramePlace::End);
    TimeWork::RunEndOfFrameRoutines();
    FreeEnded();
    if (Slots::Spawns() != spawns) BlockPool::StockUp();
}

void App::Pause(bool paused) { Lifecycle::Run(HasPause, paused); }

void App::Quit() {
    if (HasEnded) return;
    HasEnded = true;
    Lifecycle::Run(HasQuit);
    auto open = SceneState::AllOpen();
    std::vector<SceneState*> level(open.begin(), open.end() - 1);
    SceneState::End(level);
    SceneState* kept[] = {&SceneState::Kept()};
    SceneState::End(kept);
    FreeEndedLevel();
}

} // namespace Vantor::Platform
