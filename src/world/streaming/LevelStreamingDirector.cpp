#include "world/streaming/LevelStreamingDirector.h"

#include "app/flow/GameplayServicesInitter.h"
#include "core/geometry/VectorExtensions.h"
#include "player/hub/Player.h"
#include "world/streaming/OtherSceneFakeObject.h"
#include "world/streaming/SceneReceiverOrder.h"

namespace Vantor {

// Takes the services with these names from the list, in the order of the names. A level may leave out some of them, as a dungeon does with
// the day-night cycle.
template <class T> static std::vector<T*> Take(std::span<const std::string_view> names, std::vector<T*>& services) {
    std::vector<T*> taken;
    for (std::string_view name : names) {
        auto isNamed = [&](T* service) {
            std::string_view type = TypeOf(*service).Name();
            return type == name || (name.starts_with("I") && type.ends_with(name.substr(1))); // an interface: a class without the I
        };
        auto found = std::ranges::find_if(services, isNamed);
        if (found == services.end()) continue;
        taken.push_back(*found);
        services.erase(found);
    }
    return taken;
}

template <class T> static std::vector<T*> FindServices() {
    std::vector<T*> services;
    Services::Each<T>(ServiceLifetime::Gameplay, [&](T& service) { services.push_back(&service); });
    return services;
}

// A service that is left over, perhaps because its name is misspelt in the list, would never hear of a part.
template <class T> static void ExpectNone(const std::vector<T*>& left, std::string_view list) {
    if (!left.empty()) throw InvalidOperation(std::string(TypeOf(*left.front()).Name()) + " is missing in " + std::string(list));
}

void LevelStreamingDirector::OnAwake() {
    auto receivers = FindServices<ISceneReceiver>();
    NameOrder::Check(SceneReceiverOrder, SceneReceiverPairs, "SceneReceiverOrder");
    if (auto seed = GameplayServicesInitter::ShuffleSeed)
        _receivers = Take(NameOrder::Shuffled(SceneReceiverOrder, SceneReceiverPairs, *seed), receivers);
    else
        _receivers = Take(SceneReceiverOrder, receivers);
    ExpectNone(receivers, "SceneReceiverOrder");

    auto contents = FindServices<ISceneContent>();
    for (size_t step = 0; step < _contents.size(); ++step) _contents[step] = Take<ISceneContent>(SceneContentSteps[step], contents);
    ExpectNone(contents, "SceneContentSteps");
}

void LevelStreamingDirector::OnPlayerCreated(Player& player) { Run(player.GetObject()); }

void LevelStreamingDirector::Update(std::optional<Vector3> playerPosition) {
    ReportNewScenes();
    if (playerPosition) UpdateStreaming(ToXZ(*playerPosition));
    AdvanceSwitches();
}

void LevelStreamingDirector::ReportNewScenes() {
    std::vector<LevelPartSpecification> parts;
    _streamingService->PartsLoaded.Flush(parts);
    for (const LevelPartSpecification& part : parts) {
        if (!_reportedParts.Add(part.PartIndex)) continue;
        for (ISceneReceiver* receiver : _receivers) receiver->AddScene(part.Scene);
    }
    _streamingService->PartsEnabled.Flush(parts);
    for (const LevelPartSpecification& part : parts) SetSceneEnabled(part.Scene, part.PartIndex, true);
}

void LevelStreamingDirector::UpdateStreaming(Vector2 playerPosition) {
    if (_mode == Mode::AllScenes) return;
    _partsToUnload.clear();
    _partsToLoad.clear();
    _streamingService->Update(playerPosition, _partsToUnload, _partsToLoad);
    for (int part : _partsToUnload) SetSceneEnabled(*_streamingService->TryGetEnabledScene(part), part, false);
    for (int part : _partsToLoad) _streamingService->LoadPart(part);
    if (_streamingService->InBetween() == _inBetween) return;
    _inBetween = !_inBetween;
    ShowFakeObjects(!_inBetween);
}

// Contents

// A switch in the same direction is left to run. A switch in the other direction is completed first.
void LevelStreamingDirector::SetSceneEnabled(Scene scene, int partIndex, bool isEnabled) {
    if (SceneSwitch* running = FindBy(_switches, partIndex, &SceneSwitch::PartIndex)) {
        if (running->IsActivating == isEnabled) return;
        while (running->Step < _contents.size()) RunStep(*running);
        std::erase_if(_switches, [&](const SceneSwitch& change) { return change.PartIndex == partIndex; });
    }
    _switches.push_back({scene, partIndex, isEnabled});
}

void LevelStreamingDirector::RunStep(SceneSwitch& change) {
    for (ISceneContent* content : _contents[change.Step++]) content->SetSceneActive(change.Scene, change.IsActivating);
}

void LevelStreamingDirector::AdvanceSwitches() {
    for (SceneSwitch& change : _switches) RunStep(change);
    std::vector<SceneSwitch> finished;
    std::erase_if(_switches, [&](const SceneSwitch& change) {
        if (change.Step < _contents.size()) return false;
        finished.push_back(change);
        return true;
    });
    for (const SceneSwitch& change : finished) Finish(change);
}

// The player may have come back while the part was being switched off.
void LevelStreamingDirector::Finish(const SceneSwitch& change) {
    if (change.IsActivating) return;
    if (IsWanted(change.PartIndex))
        SetSceneEnabled(change.Scene, change.PartIndex, true);
    else
        _streamingService->UnloadPart(change.PartIndex);
}

bool LevelStreamingDirector::IsWanted(int partIndex) const {
    return _mode == Mode::AllScenes || _streamingService->IsLevelPartWanted(partIndex);
}

// Loading the first parts, or all parts

Routine LevelStreamingDirector::LoadInitPartsRoutine(Vector3 initPlayerPosition) {
    for (bool isLoaded = false; !isLoaded;) {
        Update(initPlayerPosition);
        isLoaded = _streamingService->AreNearProximityPartsLoaded(ToXZ(initPlayerPosition));
        co_await NextFrame();
    }
}

Routine LevelStreamingDirector::EnableAllScenes() {
    _mode = Mode::AllScenes;
    std::vector<int> parts = _streamingService->GetUnloadedParts();
    for (int part : parts) _streamingService->LoadPart(part);
    auto isLoaded = [this](int part) { return _streamingService->IsLevelPartLoaded(part); };
    while (!std::ranges::all_of(parts, isLoaded)) co_await NextFrame();
    ShowFakeObjects(false);
}

Routine LevelStreamingDirector::EnableAllScenesAtOnce() {
    for (int part : _streamingService->GetUnloadedParts()) {
        _streamingService->UnloadPart(part); // a part that has begun to wake slowly can't be hurried, so it starts over
        _streamingService->SpeedUpPartLoading(part);
    }
    co_await EnableAllScenes();
    co_await NextFrame(); // by then all receivers have been told
}

// Parts that are not needed at the player's position are switched off in the next late update.
void LevelStreamingDirector::EnableActualScenesOnly() {
    _mode = Mode::ActualScenesOnly;
    _inBetween = true;
}

// Fake objects hide at once, and reappear after a delay.
void LevelStreamingDirector::ShowFakeObjects(bool isShown) {
    _fakeObjects.Stop();
    _fakeObjects = StartRoutine(ShowFakeObjectsRoutine(isShown));
}

Routine LevelStreamingDirector::ShowFakeObjectsRoutine(bool isShown) {
    if (isShown) co_await Seconds(5);
    std::vector<OtherSceneFakeObject*> fakes;
    Scenes::FindAll(fakes, Inactive::Skip);
    for (OtherSceneFakeObject* fake : fakes) {
        for (const Ref<Renderer>& renderer : fake->Renderers) renderer->SetEnabled(isShown);
    }
}

} // namespace Vantor
