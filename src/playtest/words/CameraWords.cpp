#include "playtest/words/Words.h"

#include "cameras/buildings/Building.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "cameras/scripted/CameraPresentationService.h"
#include "player/hub/PlayerService.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "units/character/Player.h"
#include "world/rendering/MainCameraService.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

// "fly cam_yard": to that anchor; "fly" alone: back to the player.
static Routine Fly(std::string anchorId) {
    auto& anchors = Services::Get<CameraAnchorService>();
    return anchorId.empty() ? anchors.ReturnRoutine() : anchors.LookAtRoutine(anchors.GetAnchorPlacement(anchorId));
}

// "present tour_market" begins it; the script goes on.
static void Present(const std::string& id) {
    auto& presentations = Services::Get<CameraPresentationService>();
    presentations.StartRoutine(presentations.PlayPresentationRoutine(id));
}

void AddCameraWords() {
    ScriptRunner::AddCommand("fly", Fly);
    ScriptRunner::AddAction("present", Present);
    GameFacts::Add("player.building", [] {
        const Building* building = Services::Get<PlayerService>().BuildingWithPlayer();
        return building ? building->Id() : std::string("none");
    });
    // 0 in the middle of the picture, 1 at its edge.
    GameFacts::Add("player.fromMiddle", [] {
        Vector3 chest = Services::Get<Player>().Position() + WorldUp;
        Vector3 seen = Services::Get<MainCameraService>().GameplayCamera().WorldToViewportPoint(chest);
        return 2 * std::max(std::abs(seen.x - 0.5f), std::abs(seen.y - 0.5f));
    });
}

} // namespace Vantor
