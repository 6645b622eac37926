#include "platform/frame/Frame.h"

#include "platform/animation/Animator.h"
#include "platform/animation/LimbRig.h"
#include "platform/animation/Timeline.h"
#include "platform/base/Log.h"
#include "platform/base/Reset.h"
#include "platform/device/Input.h"
#include "platform/device/Window.h"
#include "platform/frame/Pace.h"
#include "platform/navigation/Ground.h"
#include "platform/physics/World.h"
#include "platform/scene/Lifecycle.h"
#include "platform/scene/Scenes.h"
#include "platform/sound/Sound.h"
#include "platform/time/Clock.h"
#include "platform/time/TimeWork.h"
#include "platform/tweens/TweenList.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Pointer.h"
#include "platform/view/drawing/Screen.h"

#include <chrono>
#include <thread>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// Reads the window's events, and pauses the game while the window is minimized. When the game is told of the pause, it may ask for a few
// more frames.
static void ReadWindow() {
    static bool isPaused = false;
    Window& window = Window::Current();
    window.ReadEvents();
    if (App::RunInBackground || (!window.IsPutAway() && !isPaused)) return;
    if (!std::exchange(isPaused, true)) App::Pause(true);
    if (App::RunInBackground) return;
    while (window.IsPutAway() && !window.WantsToClose() && !App::IsAskedToEnd) {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        window.ReadEvents();
    }
    TimeWork::MoveWallClocks(); // the game may ask how long it was away
    isPaused = false;
    App::Pause(false);
}

static void DrawShown() {
    if (!Window::Current().IsShown()) return;
    static Pace pace;
    DrawScreen();
    ShowScreen();
    int frameRate = App::TargetFrameRate + 1; // a little more, so that a screen of the wanted rate sets the pace by itself
    std::this_thread::sleep_until(pace.Next(std::chrono::steady_clock::now(), frameRate));
}

// Limb rigs run last, because they correct the poses of the clips.
static void Animate() {
    Animator::AdvanceAll(AnimationClock::Frame, Clock::Delta());
    Animator::AdvanceAll(AnimationClock::Unscaled, Clock::RealDelta());
    // A copy, because their calls may enable and disable players.
    static std::vector<TimelinePlayer*> players;
    players.assign(TimelinePlayer::Active().begin(), TimelinePlayer::Active().end());
    for (TimelinePlayer* player : players)
        if (!player->IsGone()) Guarded("A timeline", [&] { player->Advance(Clock::Delta()); });
    for (LimbRig* rig : LimbRig::Active()) rig->Apply();
}

// An error in one call leaves the others, and the frame, as they are.
static void Do(void (*work)()) { Guarded("The frame", work); }

static void RunStep() {
    Do([] { World::Get().ShowPhysicsPoses(); });
    Lifecycle::Run(HasPhysicsStep);
    TimeWork::RunStepRoutines();
    Do([] { World::Get().Step(); });
    Do([] { Ground::Get().Step(); });
    Do([] { Animator::AdvanceAll(AnimationClock::PhysicsStep, Clock::FixedStep()); });
}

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
    TimeWork::SetFreeingLevel(true);
    do FreeEnded(); // a routine of a service may itself own things with routines
    while (TimeWork::HasStopped());
    TimeWork::SetFreeingLevel(false);
}

void App::RunFrame() {
    TimeWork::BeginFrame();
    Do(ReadWindow);
    Do(Input::TakeSnapshot);
    Do([] { Ground::Get().Renew(); });
    Do(SoundSource::MoveAll);
    Scenes::RunOperations();
    if (SceneState::HasClosed()) FreeEndedLevel();
    Lifecycle::StartNew();

    while (TimeWork::TakeStep()) RunStep();
    Do([] { World::Get().ShowFramePoses(); });

    Do(DealOutTouches);
    Do(TextField::TakeTyped);
    Do(ScrollView::GlideAll);
    Lifecycle::Run(HasFrame);
    tweens.Run();
    TimeWork::RunRoutines();
    TimeWork::RunTasks();
    Do(Animate);
    Lifecycle::StartNew(); // so that a new widget is placed before it is first drawn
    Lifecycle::Run(HasLateFrame);

    Do(Canvas::FitAll);
    Do(RebuildMarkedLayouts);
    Do(SoundSource::HearAll); // before the picture, which waits for the screen
    Do(DrawShown);

    TimeWork::RunEndOfFrameRoutines();
    FreeEnded();
}

void App::Pause(bool paused) { Lifecycle::Run(HasPause, paused); }

void App::Quit() {
    static const bool isSetUp = (OnReset([] { HasEnded = false; }), true);
    (void)isSetUp;
    if (std::exchange(HasEnded, true)) return;
    Lifecycle::Run(HasQuit);
    auto open = SceneState::AllOpen();
    std::vector<SceneState*> level(open.begin(), open.end() - 1);
    SceneState::End(level);
    SceneState* kept[] = {&SceneState::Kept()};
    SceneState::End(kept);
    FreeEndedLevel();
}

} // namespace Vantor::Platform
