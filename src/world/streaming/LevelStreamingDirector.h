#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "player/hub/PlayerHooks.h"
#include "world/streaming/LevelStreamingService.h"
#include "world/streaming/SceneReceivers.h"

#include <array>
#include <optional>
#include <vector>

namespace Vantor {

// Streams the level's parts in and out as the player moves. It tells scene receivers of each new part once, and scene contents whenever a
// part is switched on or off.
class LevelStreamingDirector final : public Owner, public IService, public IAwake, public ILateUpdate, public IPlayerCreated {
public:
    void OnAwake() override;

    void OnLateUpdate() override { Update(PlayerPosition()); }

    void OnPlayerCreated(Player& player) override;
    void Run(Object& player) { _player = player; } // streaming follows the player from now on

    std::optional<Vector3> PlayerPosition() const { return _player ? std::optional(_player->Position()) : std::nullopt; }

    Routine LoadInitPartsRoutine(Vector3 initPlayerPosition); // before there is a player

    // These activate all parts, wherever the player is, until EnableActualScenesOnly is called.
    Routine EnableAllScenes(); // one after the other, while play goes on
    Routine EnableAllScenesAtOnce(); // behind a covered screen
    void EnableActualScenesOnly();

    bool IsLoading() const { return !_switches.empty() || _streamingService->IsLoading(); }

    static void Describe(Describer<LevelStreamingDirector>& type) { type.View<&LevelStreamingDirector::IsLoading>(); }

private:
    enum class Mode { ActualScenesOnly, AllScenes };

    struct SceneSwitch { // a switch of one part's contents, in progress
        Vantor::Scene Scene;
        int PartIndex;
        bool IsActivating;
        size_t Step = 0;
    };

    void Update(std::optional<Vector3> playerPosition);
    void ReportNewScenes();
    void UpdateStreaming(Vector2 playerPosition);
    void SetSceneEnabled(Scene scene, int partIndex, bool isEnabled);
    void AdvanceSwitches();
    void RunStep(SceneSwitch& change);
    void Finish(const SceneSwitch& change);
    bool IsWanted(int partIndex) const;
    void ShowFakeObjects(bool isShown);
    Routine ShowFakeObjectsRoutine(bool isShown);

    std::vector<ISceneReceiver*> _receivers;
    std::array<std::vector<ISceneContent*>, 6> _contents; // by step
    OrderedSet<int> _reportedParts;
    std::vector<SceneSwitch> _switches;
    std::vector<int> _partsToUnload, _partsToLoad; // buffers, refilled every frame
    Mode _mode = Mode::ActualScenesOnly;
    bool _inBetween = false; // the state for which the fake objects were last set
    RoutineHandle _fakeObjects;
    Ref<Object> _player;
    Uses<LevelStreamingService> _streamingService;
};

} // namespace Vantor
