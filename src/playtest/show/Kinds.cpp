#include "playtest/show/Kinds.h"

#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/scene/Scenes.h"
#include "platform/view/Environment.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/show/ShowClothes.h"
#include "playtest/show/ShowLight.h"
#include "playtest/show/ShowPerson.h"
#include "playtest/show/ShowServices.h"
#include "playtest/show/ShowWalk.h"
#include "world/day_night/DayNightCycleProvider.h"
#include "world/rendering/MainCameraService.h"

#include <sstream>

namespace Vantor {

// "light night": switches a show scene's light to that look; in a level, sets the time of day to the look's hour.
static Routine ChangeLight(std::string look) {
    std::vector<ShowLight*> lights = Scenes::FindAll<ShowLight>(Inactive::Skip);
    if (lights.empty())
        Services::Get<IDayNightCycleProvider>().SetTimeOfDay(Content::Get<SkyCombination>(look).LerpEndTime);
    else
        lights.front()->Change(look);
    co_return;
}

// "look X Z HEADING [DISTANCE ANGLE]" points the camera at that place. "look" alone returns it to the player.
static Routine Look(std::string where) {
    Object& camera = Services::Get<MainCameraService>().CameraTransform();
    std::istringstream numbers(where);
    float x = 0, z = 0, heading = 0, distance = 9, angle = 38;
    numbers >> x >> z >> heading >> distance >> angle;
    Quaternion turn = FromEuler({angle, heading, 0});
    if (!where.empty()) {
        camera.SetPose({Vector3(x, 1.5f, z) - turn * Vector3(0, 0, distance), turn});
    } else {
        camera.SetLocalPosition({});
        camera.SetLocalRotation({});
    }
    co_return;
}

void AddShowKinds() {
    AddKinds<Component, ShowClothes, ShowLight, ShowPerson, ShowServices, ShowWalk>();
    ScriptRunner::AddCommand("light", ChangeLight);
    ScriptRunner::AddCommand("look", Look);
    GameFacts::Add("picture.calls", [] { return static_cast<double>(Drawing::Calls()); });
    GameFacts::Add("picture.triangles", [] { return static_cast<double>(Drawing::Triangles()); });
}

} // namespace Vantor
