#include "world/streaming/LevelStreamingService.h"

#include "app/scenes/SceneLoadHelper.h"
#include "core/geometry/VectorExtensions.h"
#include "world/streaming/WorldPreprocessConfig.h"

namespace Vantor {

static constexpr int MostRunningActivators = 2;

// The parts that the level was loaded with are already active.
void LevelStreamingService::OnStart() {
    std::vector<LevelPartSpecification> loaded;
    _loader.GetLoadedPartSpecifications(_levelIndex, loaded);
    for (const LevelPartSpecification& part : loaded) {
        _parts[part.PartIndex].IsDesired = true;
        TakeLoaded(part);
        Enable(part);
    }
}

// Choosing parts

void LevelStreamingService::AddPackParts(Vector2 position, std::vector<int>& buffer) const {
    for (const LevelsPack& pack : Content::Only<WorldPreprocessConfig>().LevelsPacks) {
        if (!pack.Contains(position)) continue;
        for (int part : pack.LevelIndexes) {
            buffer.push_back(part < _loader.CountParts(_levelIndex) ? part : 0); // in a smaller level the main part covers the rest
        }
    }
}

void LevelStreamingService::Update(Vector2 playerPosition, std::vector<int>& partsToUnload, std::vector<int>& partsToLoad) {
    _playerParts.clear();
    AddPackParts(playerPosition, _playerParts);
    _wantedBefore.swap(_wantedParts);
    _wantedParts = _playerParts;
    for (const Request& request : _requests) AddPackParts(request.Position, _wantedParts);
    for (int part : _wantedParts) {
        if (!Contains(_wantedBefore, part) && !Contains(partsToLoad, part)) partsToLoad.push_back(part);
    }
    for (const LevelPartSpecification& part : _enabledParts) {
        if (!IsLevelPartWanted(part.PartIndex)) partsToUnload.push_back(part.PartIndex);
    }
}

bool LevelStreamingService::IsLevelPartWanted(int partIndex) const {
    return Contains(_wantedParts, partIndex) || Contains(Content::Only<WorldPreprocessConfig>().ConstantLevelIndexes, partIndex);
}

std::vector<int> LevelStreamingService::GetUnloadedParts() const {
    std::vector<int> parts;
    for (int part = 0; part < _loader.CountParts(_levelIndex); ++part) {
        if (!IsLevelPartLoaded(part)) parts.push_back(part);
    }
    return parts;
}

// Switching parts

void LevelStreamingService::LoadPart(int partIndex) {
    Part& part = _parts[partIndex];
    if (std::exchange(part.IsDesired, true)) return;
    if (std::optional<LevelPartSpecification> loaded = TryGetLoaded(partIndex))
        part.Enabling = StartRoutine(EnableRoutine(*loaded));
    else
        part.Loading = StartRoutine(LoadRoutine(partIndex));
}

void LevelStreamingService::SpeedUpPartLoading(int partIndex) {
    if (!TryGetLoaded(partIndex)) return _loader.SpeedUpPartLoading(_levelIndex, partIndex);
    for (const Own<SceneRootsActivator>& activator : _parts[partIndex].Activators) activator->Complete();
}

void LevelStreamingService::UnloadPart(int partIndex) {
    Part& part = _parts[partIndex];
    part.IsDesired = false;
    part.Loading.Stop();
    part.Enabling.Stop();
    _loader.StopPartLoading(_levelIndex, partIndex);
    for (const Own<SceneRootsActivator>& activator : part.Activators) activator->Stop();
    std::erase_if(_enabledParts, [&](const LevelPartSpecification& enabled) { return enabled.PartIndex == partIndex; });
}

// The first activation of a part is done by the loader.
Routine LevelStreamingService::LoadRoutine(int partIndex) {
    _loader.BeginPartLoading(_levelIndex, partIndex);
    while (!TryGetLoaded(partIndex)) co_await NextFrame();
    LevelPartSpecification part = *TryGetLoaded(partIndex);
    TakeLoaded(part);
    Enable(part);
}

void LevelStreamingService::TakeLoaded(const LevelPartSpecification& part) {
    PartsLoaded.Add(part);
    _parts[part.PartIndex].Activators = Services::Get<SceneRootsActivatorFactory>().Create(part.Scene, true);
}

Routine LevelStreamingService::EnableRoutine(LevelPartSpecification part) {
    for (const Own<SceneRootsActivator>& activator : _parts[part.PartIndex].Activators) {
        while (_runningActivators >= MostRunningActivators) co_await NextFrame();
        ++_runningActivators;
        Undo done([this] { --_runningActivators; });
        activator->Start();
        while (!activator->IsCompleted()) co_await NextFrame();
    }
    Enable(part);
}

void LevelStreamingService::Enable(const LevelPartSpecification& part) {
    _enabledParts.push_back(part);
    PartsEnabled.Add(part);
}

// Queries

std::optional<LevelPartSpecification> LevelStreamingService::TryGetLoaded(int partIndex) const {
    return _loader.TryGetLoadedPartSpecification(_levelIndex, partIndex);
}

std::optional<Scene> LevelStreamingService::TryGetEnabledScene(int partIndex) const {
    const LevelPartSpecification* part = FindBy(_enabledParts, partIndex, &LevelPartSpecification::PartIndex);
    return part ? std::optional(part->Scene) : std::nullopt;
}

bool LevelStreamingService::IsLoading() const {
    return std::ranges::any_of(_parts, [](const auto& part) { return part.Value.Loading.IsRunning(); });
}

bool LevelStreamingService::AreNearProximityPartsLoaded(Vector2 position) const {
    return std::ranges::none_of(_parts, [&](const auto& part) {
        return part.Value.Loading.IsRunning() && CalculatePlayerDistanceProximity(part.Key, position) == LevelPartProximity::Near;
    });
}

LevelPartProximity LevelStreamingService::CalculatePlayerDistanceProximity(int partIndex, Vector2 position) const {
    const auto* part = FindBy(_level->PartBindings, partIndex, &LevelPreprocessConfig::PartBinding::PartIndex);
    if (!part) return LevelPartProximity::Near;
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
    std::ranges::stable_sort(bands, {}, &ProximityBand::Distance);
}

bool LevelStreamingService::IsWorldPointLoaded(Vector3 worldPoint) const {
    std::vector<int> parts;
    AddPackParts(ToXZ(worldPoint), parts);
    return !parts.empty() && IsLevelPartLoaded(parts.front());
}

std::optional<Scene> LevelStreamingService::TryGetLoadedScene(Vector3 worldPoint) const {
    std::vector<int> parts;
    AddPackParts(ToXZ(worldPoint), parts);
    for (int part : parts) {
        if (std::optional<Scene> scene = TryGetEnabledScene(part)) return scene;
    }
    return {};
}

Undo LevelStreamingService::AddWorldPointRequest(Vector3 worldPoint) {
    int number = ++_lastRequest;
    _requests.push_back({number, ToXZ(worldPoint)});
    return Undo([service = Ref(*this), number] {
        if (service) std::erase_if(service->_requests, [&](const Request& request) { return request.Number == number; });
    });
}

} // namespace Vantor
