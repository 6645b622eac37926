#include "city_life/bots/BotsService.h"

#include "player/hub/Player.h"
#include "player/hub/PlayerConfig.h"

namespace Vantor {

void BotsService::OnStart() {
    _simulator.emplace(Content::Only<BotsConfig>(), _areaStorage.emplace(), Content::Only<PlayerConfig>().MovementConfig);
    _visualizer.emplace(Content::Only<RespectConfig>());
}

void BotsService::OnPlayerCreated(Player& player) { _player = player; }

void BotsService::OnUpdate() {
    CullBotsIfNeeded();
    std::vector<BotHandle> handles;
    _simulator->CreateSimulationsIfNeeded(handles);
    if (!_player || !_areaStorage->IsInAnyArea(_player->Position(), BotAreaKind::Visibility)) return _visualizer->StopAll();
    _simulator->GetRunningBotHandles(handles); // the new ones too
    for (BotHandle handle : handles)
        _visualizer->Apply(handle, _simulator->GetProfile(handle), _simulator->CreateSnapshot(handle), _player->Position());
}

void BotsService::CullBotsIfNeeded() {
    std::vector<BotHandle> handles;
    _simulator->GetCulledHandles(handles);
    for (BotHandle handle : handles) {
        _simulator->Stop(handle);
        _visualizer->Stop(handle);
    }
}

} // namespace Vantor
