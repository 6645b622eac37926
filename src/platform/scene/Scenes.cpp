/*
 * Carries out scene loads and unloads as queued work. Load and Unload only add a request and
 * return a handle; RunOperations takes the queue forward in order. A load is read, built in slices
 * outside every scene, held until it may activate, and then opened, while an unload finishes in
 * one step. Success and failure both pass through Complete, which ends the work's number for those
 * waiting on it. Scene handles hold just a number and look up their state at each use.
 */
#include "platform/scene/Scenes.h"

#include "platform/base/Log.h"
#include "platform/base/Reset.h"
#include "platform/scene/Lifecycle.h"
#include "platform/scene/SceneSource.h"
#include "platform/time/Clock.h"
#include "platform/time/Endings.h"

#include <algorithm>
#include <future>

namespace Vantor::Platform {

// A load or unload in progress.
struct SceneWork {
    uint64_t Number = Endings::Begin();
    SceneRequest Request;
    std::vector<std::string> Ending; // the paths to unload
    bool MayActivate = true;
    std::exception_ptr Error; // what made it fail
    float Progress = 0;
    std::future<std::unique_ptr<SceneDraft>> Reading;
    std::unique_ptr<SceneDraft> Draft;
    int Built = 0;
    bool IsBuilt = false;

    // Load refuses an empty path, so an empty one marks an unload.
    bool IsLoad() const { return !Request.Path.empty(); }

    // The valid check must come first, since waiting on a future without a state is undefined. A
    // deferred read reports deferred, not timeout, so it counts as ready and runs inside get.
    bool IsReading() const { return Reading.valid() && Reading.wait_for(std::chrono::seconds(0)) == std::future_status::timeout; }
};

namespace {

constexpr int BuiltAFrame = 400; // objects, over all loads, so that loading a level part never drops a frame
constexpr size_t ReadAtOnce = 4;
constexpr float ProgressBeforeActivation = 0.9f;

const SceneSource* source = nullptr;
std::vector<std::shared_ptr<SceneWork>> works; // in the order of their requests

void Forget(SceneDraft& draft) {
    for (Object* root : draft.Roots) root->Destroy();
    draft.Roots.clear();
}

// The first result stands: later calls for the same work return at once. The error is stored
// before the number ends, so whoever that wakes can already see it. Roots still in the draft are
// destroyed; Open has emptied that list when a load succeeds.
void Complete(SceneWork& work, std::exception_ptr error = {}) {
    if (Endings::IsOver(work.Number)) return;
    if (work.Draft) Forget(*work.Draft);
    work.Draft = nullptr;
    work.Error = error;
    if (!error) work.Progress = 1;
    Endings::End(work.Number, error);
}

std::shared_ptr<SceneWork> Add(std::shared_ptr<SceneWork> work) {
    static const bool isSetUp = [] {
        OnReset([] {
            works.clear();
            source = nullptr;
            Scenes::Loaded.Clear();
            Scenes::Unloaded.Clear();
        });
        return true;
    }();
    (void)isSetUp;
    works.push_back(work);
    return work;
}

// False while it is being read.
bool TakeDraft(SceneWork& work, size_t& reading) {
    if (work.Draft) return true;
    // Runs with a fixed delta must be repeatable, so they read at once instead of on a thread.
    bool isAtOnce = Clock::HasFixedDelta();
    if (!work.Reading.valid()) {
        // Earlier loads still being read are counted in this pass. With four of them a fifth is
        // not started and tries again next frame.
        if (!isAtOnce && reading >= ReadAtOnce) return false;
        if (!Scenes::IsInList(work.Request.Path)) throw FileNotFound("There is no scene \"" + work.Request.Path + "\"");
        // Copies the source pointer and the path, so the worker thread never touches the work or
        // the global.
        auto read = [from = source, path = work.Request.Path] { return from->Read(path); };
        work.Reading = std::async(isAtOnce ? std::launch::deferred : std::launch::async, read);
    }
    if (work.IsReading()) {
        ++reading;
        return false;
    }
    // Rethrows here what Read threw on its thread, and RunOperations turns it into the work's
    // error.
    work.Draft = work.Reading.get();
    return true;
}

// The budget in left is shared by all loads of the frame. A lone draft of 1000 objects gets slices
// of 400, 400 and 200, with progress 0.36, 0.72 and, once Build returns false, 0.9.
void Build(SceneWork& work, int& left) {
    if (work.IsBuilt || left <= 0) return;
    // Asks for at least one object, because Build decides when the draft is finished and may need
    // another call after Count is used up.
    int slice = std::min(left, std::max(1, work.Draft->Count() - work.Built));
    work.IsBuilt = !work.Draft->Build(slice);
    work.Built += slice;
    left -= slice;
    float part = static_cast<float>(work.Built) / static_cast<float>(std::max(1, work.Draft->Count()));
    work.Progress = work.IsBuilt ? ProgressBeforeActivation : std::min(part, 0.99f) * ProgressBeforeActivation;
}

void EndAll(const std::vector<SceneState*>& scenes) {
    SceneState::End(scenes);
    for (SceneState* scene : scenes) {
        // Raised after all the scenes have ended. The handle still gives name and path, since the
        // state stays registered.
        if (!scene->Path.empty()) Guarded("Scenes::Unloaded", [&] { Scenes::Unloaded.Raise(Scene(*scene)); });
    }
}

// Cancels loads requested before this one, but not earlier unloads or later requests. The search
// ends at the work itself, so it must be in the list.
void EndOthers(const SceneWork& work) {
    for (size_t i = 0; works[i].get() != &work; ++i) { // earlier requests belonged to the old world
        if (works[i]->IsLoad()) Complete(*works[i], std::make_exception_ptr(Cancelled("Another scene has ended all others")));
    }
    auto open = SceneState::AllOpen();
    // Copied because End erases from the list behind the span. Leaving out the last entry spares
    // the kept scene; the other built-in scene stays open but loses its objects.
    EndAll({open.begin(), open.end() - 1});
}

void Open(SceneWork& work) {
    // Has to run before the new scene is opened, or that scene would be ended with the others.
    if (work.Request.EndsOthers) EndOthers(work);
    SceneState& scene = SceneState::Open(work.Request.Path);
    // The first scene with a path takes over from a built-in one. Later scenes leave the active
    // one alone.
    if (SceneState::Active().Path.empty()) SceneState::SetActive(scene);
    // Empties the draft's list, so that Forget does not destroy objects the scene now holds.
    scene.Adopt(std::exchange(work.Draft->Roots, {}));
    scene.IsLoaded = true;
    Guarded("Scenes::Loaded", [&] { Scenes::Loaded.Raise(Scene(scene)); });
}

void Unload(const SceneWork& work) {
    std::vector<SceneState*> ending;
    std::string missing;
    for (const std::string& path : work.Ending) {
        auto open = SceneState::AllOpen();
        // Skips scenes already chosen, so naming a path twice unloads two open scenes of that
        // path.
        auto isMeant = [&](SceneState* scene) { return scene->Path == path && std::ranges::find(ending, scene) == ending.end(); };
        auto scene = std::ranges::find_if(open, isMeant);
        if (scene != open.end() && !path.empty())
            ending.push_back(*scene);
        else
            missing += (missing.empty() ? "Not open: " : ", ") + path;
    }
    if (!ending.empty()) EndAll(ending);
    // Thrown last: the scenes that were found are unloaded even though the operation then fails.
    if (!missing.empty()) throw KeyNotFound(missing);
}

} // namespace

void SceneSource::Use(const SceneSource* newSource) { source = newSource; }

bool Scenes::IsInList(std::string_view path) { return source && source->Has(path); }

SceneOperation Scenes::Load(SceneRequest request) {
    if (request.Path.empty()) throw ArgumentError("A scene to load needs a path");
    auto work = std::make_shared<SceneWork>();
    work->MayActivate = !request.IsWithheld;
    work->Request = std::move(request);
    return SceneOperation(Add(work));
}

SceneOperation Scenes::Unload(std::vector<std::string> paths) {
    auto work = std::make_shared<SceneWork>();
    work->Ending = std::move(paths);
    return SceneOperation(Add(work));
}

void Scenes::RunOperations() {
    size_t count = works.size(), reading = 0; // requests made during this loop wait for the next frame
    int left = BuiltAFrame;
    for (size_t i = 0; i < count; ++i) {
        // A copy, because hooks and events may add requests, and growing the list would invalidate
        // a reference into it.
        std::shared_ptr<SceneWork> work = works[i];
        if (Endings::IsOver(work->Number)) continue;
        Scope scope(work->IsLoad() ? work->Request.Path : "Scenes::Unload");
        try {
            if (!work->IsLoad()) {
                Platform::Unload(*work);
            } else {
                bool isDropped = !work->MayActivate && work.use_count() == 2; // held only by the list and this loop
                if (isDropped) throw Cancelled("Nobody was left to allow the activation");
                if (!TakeDraft(*work, reading)) continue;
                Build(*work, left);
                // A withheld load stays in the queue fully built, at progress 0.9, until
                // activation is allowed.
                if (!work->IsBuilt || !work->MayActivate) continue;
                Platform::Open(*work);
            }
            Complete(*work);
        } catch (...) {
            Complete(*work, std::current_exception());
        }
    }
    // A load that was dropped while it is read stays until then, because freeing it would wait for the reading thread.
    std::erase_if(works, [](const auto& work) { return Endings::IsOver(work->Number) && !work->IsReading(); });
}

std::vector<Scene> Scenes::Open() {
    std::vector<Scene> open;
    for (SceneState* scene : SceneState::AllOpen()) {
        if (!scene->Path.empty()) open.emplace_back(*scene);
    }
    return open;
}

Scene Scenes::Find(std::string_view path) {
    for (SceneState* scene : SceneState::AllOpen()) {
        // The built-in scenes have empty paths and are never found. If a path is open twice, the
        // one opened first is returned.
        if (!path.empty() && scene->Path == path) return Scene(*scene);
    }
    return {};
}

Scene Scenes::Active() { return Scene(SceneState::Active()); }

void Scenes::SetActive(Scene scene) { SceneState::SetActive(scene.State()); }

Scene Object::GetScene() const { return _scene ? Scene(*_scene) : Scene(); }

// For uses that need living objects: throws for a closed scene, whereas Name and Path still
// answer.
SceneState& Scene::State() const {
    SceneState* state = SceneState::Find(_number);
    if (!state || !state->IsOpen) throw InvalidOperation("The scene \"" + Path() + "\" is not open");
    return *state;
}

bool Scene::IsValid() const {
    SceneState* state = SceneState::Find(_number);
    return state && state->IsOpen;
}

bool Scene::IsLoaded() const {
    SceneState* state = SceneState::Find(_number);
    return state && state->IsLoaded;
}

const std::string& Scene::Name() const {
    static const std::string none;
    // A closed scene is still found here. Only an unknown number, such as one from before a reset,
    // gives the empty name.
    SceneState* state = SceneState::Find(_number);
    return state ? state->Name : none;
}

const std::string& Scene::Path() const {
    static const std::string none;
    SceneState* state = SceneState::Find(_number);
    return state ? state->Path : none;
}

std::span<Object* const> Scene::Roots() const { return State().Roots.Lend(); }

// A handle without work counts as finished: progress 1, done and not failed.
float SceneOperation::Progress() const { return _work ? _work->Progress : 1; }

bool SceneOperation::IsDone() const { return !_work || Endings::IsOver(_work->Number); }

bool SceneOperation::HasFailed() const { return _work && _work->Error; }

void SceneOperation::ThrowIfFailed() const {
    if (HasFailed()) std::rethrow_exception(_work->Error);
}

bool SceneOperation::MayActivate() const { return !_work || _work->MayActivate; }

void SceneOperation::AllowActivation() {
    if (_work) _work->MayActivate = true;
}

Wait SceneOperation::operator co_await() const {
    // An operation that has already failed throws here instead of starting a wait.
    ThrowIfFailed();
    return Wait(Wait::Kind::End, 0, _work ? _work->Number : 0);
}

} // namespace Vantor::Platform
