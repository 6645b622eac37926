#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "world/streaming/LevelStreamingService.h"

#include <optional>

namespace Vantor {

// Streams the level around the player, or all of it while something needs that.
class LevelStreamingDirector final : public Owner, public IService, public ILateUpdate {
public:
    void OnLateUpdate() override { Update(PlayerPosition()); }

    void Run(Object& player) { _player = player; } // streaming follows the player from now on

    std::optional<Vector3> PlayerPosition() const { return _player ? std::optional(_player->Position()) : std::nullopt; }

    Routine LoadInitPartsRoutine(Vector3 initPlayerPosition); // before there is a player

    // All parts are on while the result is held, wherever the player is. They come one after the other, while play goes on.
    Undo EnableAllScenes() { return _streamingService->AddAllPartsRequest(); }

    bool IsLoading() const { return _streamingService->IsLoading(); }

    static void Describe(Describer<LevelStreamingDirector>& type) { type.View<&LevelStreamingDirector::IsLoading>(); }

private:
    void Update(std::optional<Vector3> playerPosition);
    Routine ShowFakeObjectsRoutine(bool isShown);

    bool _areFakesNeeded = true;
    RoutineHandle _fakeObjects;
    Ref<Object> _player;
    Uses<LevelStreamingService> _streamingService;
};

} // namespace Vantor
