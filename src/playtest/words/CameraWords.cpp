#include "playtest/words/Words.h"

#include "cameras/buildings/Building.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "cameras/scripted/CameraPresentationService.h"
#include "player/hub/PlayerService.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"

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
}

} // namespace Vantor
