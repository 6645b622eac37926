/*
 * Drives the bots in each update: it removes ended ones, creates new ones, then shows those that
 * are running. Simulations go on while the player is outside the visibility areas; only their
 * bodies are taken away.
 */
#include "city_life/bots/BotsService.h"

#include "player/hub/PlayerConfig.h"
#include "units/character/Player.h"
#include "world/culling/UpdatesCullingService.h"

namespace Vantor {

void BotsService::OnStart() {
    const auto& respect = Content::Only<RespectConfig>();
    // The simulator keeps a reference to the area storage, so the storage must be created first
    // and not be replaced while the simulator lives.
    _simulator.emplace(_config, _areaStorage.emplace(), Content::Only<PlayerConfig>().MovementConfig);
    _visualizer.emplace(respect);
    _profilePresenter = Make<BotProfilePresenter>(*_visualizer, respect);
    _profilePresenter->Run();
}

void BotsService::OnPlayerCreated(Player& player) { _player = player; }

void BotsService::OnUpdate() {
    // Culling comes first, so that a freed place can be filled in the same update.
    CullBotsIfNeeded();
    std::vector<BotHandle> handles;
    _simulator->CreateSimulationsIfNeeded(handles);
    if (!_player || !_areaStorage->IsInAnyArea(_player->Position(), BotAreaKind::Visibility)) return _visualizer->StopAll();
    _simulator->GetRunningBotHandles(handles); // the new ones too
    for (BotHandle handle : handles) {
        BotSimulationSnapshot snapshot = _simulator->CreateSnapshot(handle);
        // A bot already shown is updated anywhere, but a new body has to wait until its place is
        // out of sight.
        if (_visualizer->IsShown(handle) || !IsInSight(snapshot.Position))
            _visualizer->Apply(handle, _simulator->GetProfile(handle), snapshot, _player->Position());
    }
}

void BotsService::CullBotsIfNeeded() {
    std::vector<BotHandle> handles;
    _simulator->GetCulledHandles(handles);
    for (BotHandle handle : handles) {
        // An ended bot in sight keeps its place under the limit and is tried again in the next
        // update.
        if (_visualizer->IsShown(handle) && IsInSight(_simulator->CreateSnapshot(handle).Position)) continue;
        _simulator->Stop(handle);
        _visualizer->Stop(handle);
    }
}

bool BotsService::IsInSight(Vector3 place) {
    constexpr float tooFarToNotice = 35; // m
    Uses<UpdatesCullingService> culling;
    return culling->IsInPlayerRange(place, tooFarToNotice) && culling->IsVisibleToCameraByAngle(place);
}

} // namespace Vantor
