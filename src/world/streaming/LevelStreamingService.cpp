/*
 * Update refreshes the list of wanted parts from the player's position, the open requests and the
 * constant parts, then moves the parts that have to change along a cycle of four states. OnUpdate
 * does the slow work in between: it activates the roots of wanted parts that are off, and a part
 * begins to switch on only when its activator is done. OnAwake collects the receivers and
 * contents, so it must run before the first Update.
 */
#include "world/streaming/LevelStreamingService.h"

#include "core/geometry/VectorExtensions.h"
#include "world/streaming/SceneReceiverOrder.h"
#include "world/streaming/WorldPreprocessConfig.h"

namespace Vantor {

static constexpr int MostWakingParts = 2;

// The parts that the level was loaded with stay on until the first position is known.
LevelStreamingService::LevelStreamingService(std::vector<LevelPartSpecification> parts) {
    for (LevelPartSpecification& part : parts) {
        if (part.Activator.IsCompleted()) _wantedParts.push_back(part.PartIndex);
        // Wanted parts are kept as part indexes and later used to index this vector, so the parts
        // must arrive in index order from 0, without gaps.
        _parts.push_back({std::move(part)});
    }
}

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
        // Once taken, a service can't match a later name, and what remains at the end is just what
        // ExpectNone has to report.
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

void LevelStreamingService::OnAwake() {
    auto receivers = FindServices<ISceneReceiver>();
    NameOrder::Check(SceneReceiverOrder, SceneReceiverPairs, "SceneReceiverOrder");
    if (auto seed = NameOrder::ShuffleSeed)
        _receivers = Take(NameOrder::Shuffled(SceneReceiverOrder, SceneReceiverPairs, *seed), receivers);
    else
        _receivers = Take(SceneReceiverOrder, receivers);
    ExpectNone(receivers, "SceneReceiverOrder");

    auto contents = FindServices<ISceneContent>();
    for (size_t step = 0; step < _contents.size(); ++step) _contents[step] = Take<ISceneContent>(SceneContentSteps[step], contents);
    ExpectNone(contents, "SceneContentSteps");
}

// Choosing parts

void LevelStreamingService::AddPackParts(Vector2 position, std::vector<int>& buffer) const {
    for (const LevelsPack& pack : Content::Only<WorldPreprocessConfig>().LevelsPacks) {
        if (!pack.Contains(position)) continue;
        for (int index : pack.LevelIndexes) {
            // In a level of 3 parts, a pack with the indexes 1, 4 and 7 yields 1 and 0. The check
            // below keeps 0 from being added twice.
            int part = index < std::ssize(_parts) ? index : 0; // in a smaller level the main part covers the rest
            if (!Contains(buffer, part)) buffer.push_back(part);
        }
    }
}

void LevelStreamingService::ChooseParts() {
    if (_playerPosition) {
        _wantedParts.clear();
        AddPackParts(*_playerPosition, _wantedParts);
        // Counted before the requests add their parts, so that they can't make the player seem in
        // between.
        _isInBetween = _wantedParts.size() > 1;
    }
    for (const Request& request : _requests)
        if (request.Position) AddPackParts(*request.Position, _wantedParts);
    bool areAllWanted = !std::ranges::all_of(_requests, [](const Request& request) { return request.Position.has_value(); });
    for (const Part& part : _parts) {
        bool isConstant = Contains(Content::Only<WorldPreprocessConfig>().ConstantLevelIndexes, part.PartIndex);
        if ((areAllWanted || isConstant) && !IsWanted(part)) _wantedParts.push_back(part.PartIndex);
    }
}

bool LevelStreamingService::IsWanted(const Part& part) const { return Contains(_wantedParts, part.PartIndex); }

Undo LevelStreamingService::AddRequest(std::optional<Vector2> position) {
    int number = ++_lastRequest;
    _requests.push_back({number, position});
    ChooseParts();
    // The request is found by its number, since its place in the vector shifts when others go.
    // Nothing is chosen anew here; the next Update does that.
    return Undo([service = Ref(*this), number] {
        if (service) std::erase_if(service->_requests, [&](const Request& request) { return request.Number == number; });
    });
}

Undo LevelStreamingService::AddWorldPointRequest(Vector3 worldPoint) { return AddRequest(ToXZ(worldPoint)); }

Undo LevelStreamingService::AddAllPartsRequest() { return AddRequest({}); }

// Switching parts

bool LevelStreamingService::IsWaking(const Part& part) const { return part.State == PartState::Off && IsWanted(part); }

// Objects that wake for the first time run their first hooks, which is slow. A part with such objects therefore wakes alone.
void LevelStreamingService::OnUpdate() {
    int frames = _sceneRootsActivatorFactory->GetWakingFrames();
    int free = MostWakingParts;
    for (int index : _wantedParts) {
        Part& part = _parts[index];
        if (part.State != PartState::Off || part.Activator.IsCompleted()) continue;
        // A part that was announced before costs 1 of the 2, and a new one costs both. Behind a
        // known part a new one would bring the rest to -1, so it waits. The return also holds back
        // cheaper parts after it, which keeps the order of urgency.
        free -= part.IsAnnounced ? 1 : MostWakingParts;
        if (free < 0) return;
        part.Activator.Advance(frames);
    }
}

void LevelStreamingService::Update(std::optional<Vector2> playerPosition) {
    if (playerPosition) _playerPosition = playerPosition;
    ChooseParts();
    // This loop comes first so that receivers know every part that begins now before any contents
    // are switched. Such a part also takes its first content step in this call.
    for (Part& part : _parts) BeginSwitch(part);
    for (Part& part : _parts) AdvanceSwitch(part);
}

void LevelStreamingService::BeginSwitch(Part& part) {
    bool isWanted = IsWanted(part);
    if (part.State == PartState::On && !isWanted) part.State = PartState::SwitchingOff;
    if (part.State != PartState::Off) return;
    if (!isWanted) return part.Activator.Stop();
    if (!part.Activator.IsCompleted()) return;
    part.State = PartState::SwitchingOn;
    if (std::exchange(part.IsAnnounced, true)) return;
    for (ISceneReceiver* receiver : _receivers) receiver->AddScene(part.Scene);
}

// The contents are switched over six frames to spread the cost. A switch runs to its end; the player may have come back meanwhile.
void LevelStreamingService::AdvanceSwitch(Part& part) {
    if (part.State != PartState::SwitchingOn && part.State != PartState::SwitchingOff) return;
    bool isActive = part.State == PartState::SwitchingOn;
    // The step is counted before its contents are called. If one throws, the next Update goes on
    // with the following step. After a throw in step 5 the count is 6, which would index past the
    // array.
    if (part.Step < _contents.size()) // not after a last step that threw
        for (ISceneContent* content : _contents[part.Step++]) content->SetSceneActive(part.Scene, isActive);
    if (part.Step < _contents.size()) return;
    part.Step = 0;
    part.State = isActive ? PartState::On : PartState::Off;
    // Acts on what changed during the switch. A part that is off and unwanted now loses its roots,
    // after its contents; one that is wanted again keeps them active and starts back on. A part
    // that came on unwanted starts to go off.
    BeginSwitch(part);
}

Routine LevelStreamingService::SpeedUpLoadingRoutine() {
    while (std::ranges::any_of(_parts, [&](const Part& part) { return IsWaking(part); })) {
        for (Part& part : _parts)
            if (IsWaking(part)) part.Activator.Complete();
        // Complete only activates the roots. The part stays off until an Update begins its switch,
        // so this loop needs Update to be called between frames, and contents may still be coming
        // when it ends.
        co_await NextFrame();
    }
}

// Queries

bool LevelStreamingService::AreAllPartsLoaded() const {
    // A part that is switching in either direction counts as loaded, since its objects are active
    // in both states.
    return std::ranges::none_of(_parts, [](const Part& part) { return part.State == PartState::Off; });
}

bool LevelStreamingService::IsLoading() const {
    return std::ranges::any_of(_parts, [&](const Part& part) { return part.State != (IsWanted(part) ? PartState::On : PartState::Off); });
}

bool LevelStreamingService::AreNearProximityPartsLoaded(Vector2 position) const {
    return std::ranges::none_of(_parts, [&](const Part& part) {
        return IsWaking(part) && CalculatePlayerDistanceProximity(part.PartIndex, position) == LevelPartProximity::Near;
    });
}

LevelPartProximity LevelStreamingService::CalculatePlayerDistanceProximity(int partIndex, Vector2 position) const {
    const auto* part = FindBy(_level->PartBindings, partIndex, &LevelPreprocessConfig::PartBinding::PartIndex);
    if (!part) return LevelPartProximity::Near;
    // For bounds from (0, 0) with size (100, 60) and the position (130, 100), half is (50, 30) and
    // apart is (80, 70). The excess is (30, 40), so the distance is 50, which is Far with the
    // default bands.
    Vector2 half = part->XzRect.Size / 2, apart = position - (part->XzRect.Min + half);
    float distance = Vector2(std::max(std::abs(apart.x) - half.x, 0.0f), std::max(std::abs(apart.y) - half.y, 0.0f)).Length();
    if (distance == 0) return LevelPartProximity::Near;
    for (const ProximityBand& band : _bands)
        if (distance <= band.Distance) return band.Proximity;
    return LevelPartProximity::Culled;
}

void LevelStreamingService::SetLevelPartPlayerDistanceByProximity(LevelPartProximity proximity, float distance) {
    SetBand(_bands, proximity, distance);
}

void LevelStreamingService::SetCameraFrustumFarClipPlaneOffsetsByProximity(LevelPartProximity proximity, float offset) {
    SetBand(_frustumBands, proximity, offset);
}

void LevelStreamingService::SetBand(std::vector<ProximityBand>& bands, LevelPartProximity proximity, float distance) {
    std::erase_if(bands, [&](const ProximityBand& band) { return band.Proximity == proximity; });
    bands.push_back({proximity, distance});
    // CalculatePlayerDistanceProximity takes the first band that reaches, so distances must
    // ascend. In a tie the band set last comes second: Near set to 80 falls behind Far at 80, and
    // 50 then counts as Far.
    std::ranges::stable_sort(bands, {}, &ProximityBand::Distance);
}

bool LevelStreamingService::IsWorldPointLoaded(Vector3 worldPoint) const {
    std::vector<int> parts;
    AddPackParts(ToXZ(worldPoint), parts);
    // Goes by the first part alone, and is false outside every pack. TryGetLoadedScene tries the
    // other parts too, so it can find a scene when this is false.
    return !parts.empty() && IsLevelPartLoaded(parts.front());
}

std::optional<Scene> LevelStreamingService::TryGetLoadedScene(Vector3 worldPoint) const {
    std::vector<int> parts;
    AddPackParts(ToXZ(worldPoint), parts);
    for (int part : parts)
        if (IsLevelPartLoaded(part)) return _parts[part].Scene;
    return {};
}

} // namespace Vantor
