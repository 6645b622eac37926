#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "world/streaming/LevelPartSpecification.h"
#include "world/streaming/LevelPreprocessConfig.h"
#include "world/streaming/SceneReceivers.h"

#include <array>
#include <optional>
#include <vector>

namespace Vantor {

enum class LevelPartProximity { Near, Far, AlmostCulled, Culled };

// The owner of the level's parts: it knows which ones are on, and switches them. Those around the player are wanted, and those that
// anything has asked for. A part that is off stays in memory with its objects inactive. LevelStreamingDirector drives it.
class LevelStreamingService final : public Owner, public IService, public IAwake, public IUpdate {
public:
    explicit LevelStreamingService(std::vector<LevelPartSpecification> parts);

    void OnAwake() override;
    void OnUpdate() override; // wakes the objects of wanted parts

    // Goes one step further with every part that has to be switched. Scene receivers are told of each new part once, and scene contents
    // whenever a part goes on or off. Without a position, the last one counts.
    void Update(std::optional<Vector2> playerPosition);

    // These keep parts on while the result is held, wherever the player is.
    Undo AddWorldPointRequest(Vector3 worldPoint); // the parts at that point
    Undo AddAllPartsRequest();

    Routine SpeedUpLoadingRoutine(); // behind a covered screen: the wanted parts come on at once

    bool IsLevelPartLoaded(int partIndex) const { return _parts[partIndex].State != PartState::Off; }

    bool AreAllPartsLoaded() const;
    bool IsLoading() const; // a part is being switched

    bool InBetween() const { return _isInBetween; } // more than one part is wanted at the player's position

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

private:
    enum class PartState {
        Off, // its objects sleep, or are waking
        SwitchingOn, // its objects are active, and its contents come
        On,
        SwitchingOff, // its contents go; the objects follow at the end
    };

    struct Part : LevelPartSpecification {
        PartState State = PartState::Off;
        size_t Step = 0; // of the contents
        bool IsAnnounced = false;
    };

    struct Request {
        int Number;
        std::optional<Vector2> Position; // none: all parts
    };

    static void SetBand(std::vector<ProximityBand>& bands, LevelPartProximity proximity, float distance);
    Undo AddRequest(std::optional<Vector2> position);
    void AddPackParts(Vector2 position, std::vector<int>& buffer) const; // the position's own part comes first
    void ChooseParts();
    bool IsWanted(const Part& part) const;
    bool IsWaking(const Part& part) const;
    void BeginSwitch(Part& part);
    void AdvanceSwitch(Part& part);

    std::vector<Part> _parts; // by index
    std::vector<int> _wantedParts; // the most urgent first
    std::optional<Vector2> _playerPosition;
    bool _isInBetween = false;
    std::vector<Request> _requests;
    int _lastRequest = 0;
    std::vector<ISceneReceiver*> _receivers;
    std::array<std::vector<ISceneContent*>, 6> _contents; // by step
    std::vector<ProximityBand> _bands{
        {LevelPartProximity::Near, 20}, {LevelPartProximity::Far, 80}, {LevelPartProximity::AlmostCulled, 9000}};
    std::vector<ProximityBand> _frustumBands{
        {LevelPartProximity::Near, -30}, {LevelPartProximity::Far, 0}, {LevelPartProximity::AlmostCulled, 10}};
    Uses<LevelPreprocessConfig> _level;
    Uses<SceneRootsActivatorFactory> _sceneRootsActivatorFactory;
};

} // namespace Vantor
