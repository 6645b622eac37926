#pragma once

#include "core/services/EventBuffer.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "world/streaming/LevelPartSpecification.h"
#include "world/streaming/LevelPreprocessConfig.h"
#include "world/streaming/SceneRootsActivator.h"

#include <optional>
#include <vector>

namespace Vantor {

class SceneLoadHelper;

enum class LevelPartProximity { Near, Far, AlmostCulled, Culled };

// Tracks which parts of the level are active, and switches them for LevelStreamingDirector. A part is never really unloaded while the level
// runs: its objects are only deactivated.
class LevelStreamingService final : public Owner, public IService, public IStart {
public:
    LevelStreamingService(SceneLoadHelper& loader, int levelIndex) : _loader(loader), _levelIndex(levelIndex) {}

    EventBuffer<LevelPartSpecification> PartsLoaded, PartsEnabled; // for the director

    void OnStart() override;

    // Lists the parts that have become wanted at this position, and the active parts that are no longer wanted.
    void Update(Vector2 playerPosition, std::vector<int>& partsToUnload, std::vector<int>& partsToLoad);
    void LoadPart(int partIndex);
    void SpeedUpPartLoading(int partIndex); // all at once; only before LoadPart
    void UnloadPart(int partIndex);

    std::optional<Scene> TryGetEnabledScene(int partIndex) const;

    bool IsLevelPartLoaded(int partIndex) const { return TryGetEnabledScene(partIndex).has_value(); }

    bool IsLevelPartWanted(int partIndex) const; // as of the last Update
    bool IsLoading() const;

    bool InBetween() const { return _playerParts.size() > 1; } // more than one part is wanted at the player's position

    std::vector<int> GetUnloadedParts() const;
    bool AreNearProximityPartsLoaded(Vector2 position) const;

    struct ProximityBand {
        LevelPartProximity Proximity;
        float Distance; // metres that the band reaches beyond a part's edge, or beyond the camera's far plane
    };

    LevelPartProximity CalculatePlayerDistanceProximity(int partIndex, Vector2 position) const;
    void SetLevelPartPlayerDistanceByProximity(LevelPartProximity proximity, float distance);

    const std::vector<ProximityBand>& GetLevelPartPlayerDistancesByProximity() const { return _bands; } // nearest first

    // Developer settings for bands by the camera's view. Streaming itself goes by the player's position alone.
    bool IsCameraFrustumPartProximityEnabled = false;
    void SetCameraFrustumFarClipPlaneOffsetsByProximity(LevelPartProximity proximity, float offset);

    const std::vector<ProximityBand>& GetCameraFrustumFarClipPlaneOffsetsByProximity() const { return _frustumBands; } // smallest first

    // Queries by world position
    bool IsWorldPointLoaded(Vector3 worldPoint) const; // the part that contains the point is active
    std::optional<Scene> TryGetLoadedScene(Vector3 worldPoint) const; // the first active part at that point
    Undo AddWorldPointRequest(Vector3 worldPoint); // keeps the parts at that point active while the result is held

private:
    struct Part {
        bool IsDesired = false;
        RoutineHandle Loading, Enabling;
        std::vector<Own<SceneRootsActivator>> Activators;
    };

    struct Request {
        int Number;
        Vector2 Position;
    };

    static void SetBand(std::vector<ProximityBand>& bands, LevelPartProximity proximity, float distance);
    void AddPackParts(Vector2 position, std::vector<int>& buffer) const; // the position's own part comes first
    std::optional<LevelPartSpecification> TryGetLoaded(int partIndex) const;
    void TakeLoaded(const LevelPartSpecification& part);
    Routine LoadRoutine(int partIndex);
    Routine EnableRoutine(LevelPartSpecification part);
    void Enable(const LevelPartSpecification& part);

    SceneLoadHelper& _loader;
    const int _levelIndex;
    Uses<LevelPreprocessConfig> _level;
    OrderedMap<int, Part> _parts;
    std::vector<LevelPartSpecification> _enabledParts;
    // Parts at the player; those plus requested ones; the same from the previous Update.
    std::vector<int> _playerParts, _wantedParts, _wantedBefore;
    std::vector<Request> _requests;
    std::vector<ProximityBand> _bands{
        {LevelPartProximity::Near, 20}, {LevelPartProximity::Far, 80}, {LevelPartProximity::AlmostCulled, 9000}};
    std::vector<ProximityBand> _frustumBands{
        {LevelPartProximity::Near, -30}, {LevelPartProximity::Far, 0}, {LevelPartProximity::AlmostCulled, 10}};
    int _lastRequest = 0, _runningActivators = 0;
};

} // namespace Vantor
