/*
 * Lets scripts work the city map and reports what it shows. The "map" action calls the map service
 * and starts presentations that run on after it returns; one shared handle keeps the latest of
 * them, which is what "map.isPresenting" asks. "pan" and "zoom" drag a finger over the screen
 * instead of calling the map. Several facts read what is drawn, such as shader colors, icon
 * directions and material values, and not the state behind it.
 */
#include "navigation/guidance/MinimapPointsSystem.h"
#include "platform/device/Input.h"
#include "playtest/player/Gestures.h"
#include "playtest/player/Screen.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/Words.h"
#include "quests/map/MapService.h"
#include "quests/map/UIMapButton.h"
#include "ui/root/UISystem.h"
#include "world/districts/DistrictService.h"

#include <algorithm>
#include <cmath>
#include <sstream>

namespace Vantor {

namespace {

RoutineHandle mapPresentation;

// The notification stays on through both tutorial routines and is switched off only when the
// second has ended.
Routine PresentMapButton() {
    auto& button = UISystem::Get<UIMapButtonView>();
    button.EnableNotification();
    co_await button.StartTutorialRoutine();
    co_await button.CompleteTutorialRoutine();
    button.DisableNotification();
}

Routine CaptureOnMap(std::string districtId) {
    auto& districts = Services::Get<DistrictService>();
    // The gang is read before the capture and the share after it, so the presentation gets the
    // owner from before and a share worked out from the new state.
    GangType gang = districts.GetDistrictGangType(districtId);
    districts.SetState(districtId, DistrictLockState::Captured);
    float share = UIMapView::GetCapturedShare(districts.GetGangsByDistricts());
    co_await Services::Get<MapService>().ShowDistrictCaptured(districtId, gang, share);
}

void DriveMap(const std::string& rest) {
    std::string word, id;
    int number = 0;
    // Words that are missing leave the id empty and the number 0, so "open" can stand alone, while
    // "power" takes an id and a number. For "boss" the id is "last" or the number of a head.
    std::istringstream(rest) >> word >> id >> number;
    auto& map = Services::Get<MapService>();
    if (word == "on") return map.Offer();
    if (word == "open")
        map.ShowMap(true);
    else if (word == "close")
        map.HideMap();
    else if (word == "button")
        mapPresentation = map.StartRoutine(PresentMapButton());
    else if (word == "tutorial")
        mapPresentation = map.StartRoutine(map.ShowMapTutorial());
    else if (word == "capture")
        mapPresentation = map.StartRoutine(CaptureOnMap(id));
    else if (word == "business")
        mapPresentation = map.StartRoutine(map.ShowMapBusinessTutorial({id}));
    else if (word == "power")
        map.TrySetCombatPower({id}, number);
    else if (word == "boss")
        id == "last" ? map.UnlockLastBoss() : map.CrossHead(std::stoi(id));
    else
        throw InvalidData("the map knows on, open, close, button, tutorial, capture, business, power and boss");
}

// Inactive objects are searched too, so a part is found even while it is hidden.
template <class T> T& MapPart() { return UISystem::Get<UIMapView>().GetObject().GetDown<T>(Inactive::Include); }

Routine DragMap(std::string rest) {
    auto [x, y] = ReadNumbers<2>(rest);
    Vector2 screen = UISystem::GetCanvas().PixelSize();
    // The shift is given in fractions of the screen, starting from its middle. On a screen of 2000
    // by 1000 pixels, "pan 0.25 0" drags from (1000, 500) to (1500, 500).
    co_await DragFinger(screen / 2, screen / 2 + screen * Vector2(x, y));
}

Routine ZoomMap(std::string rest) {
    std::optional<Vector2> handle = Screen::FindPlace("scaleSlider/track/handle");
    if (!handle) throw InvalidData("the map shows no slider");
    auto corners = Rectangle::Of(MapPart<Slider>()).WorldCorners();
    // The number runs along the slider between two of its corners: 0 is the first, 1 the second
    // and 0.5 halfway between them.
    Vector3 end = Lerp(corners[0], corners[3], ReadNumbers<1>(rest)[0]);
    // Only x is taken from the target; y stays that of the handle, so the finger moves level.
    co_await DragFinger(*handle, {UISystem::GetCanvas().WorldToPixel(end).x, handle->y});
}

// Counts only active objects below the map view, and of those only the ones for which the given
// test holds.
template <class T, class F> double CountOnMap(F counts) {
    std::vector<T*> shown;
    UISystem::Get<UIMapView>().GetObject().FindAllDown(shown, Inactive::Skip);
    return double(std::ranges::count_if(shown, counts));
}

// The map point in the middle of the screen, in metres of the city.
Vector3 MapCenter() {
    const Rectangle& picture = Rectangle::Of(MapPart<UIMapPicture>());
    // Subtracting the minimum moves the zero point to the picture's corner, wherever its pivot
    // lies. Divided by the size, this gives the 0 to 1 range of a viewport: 200 of a width of 800
    // becomes 0.25.
    Vector2 local = *picture.FromScreen(UISystem::GetCanvas().PixelSize() / 2) - picture.Local().Min;
    const Camera& camera = Services::Get<CameraSceneSetup>().MapCamera();
    // The camera's height serves as the depth, which for a camera looking straight down reaches
    // the ground at height 0.
    return camera.ViewportToWorld({local.x / picture.Size().x, local.y / picture.Size().y, camera.GetObject().Position().y});
}

// The gang in whose color the map's material draws the district.
std::string ShownOwner(std::string_view districtId) {
    const auto& view = UISystem::Get<UIMapView>();
    // The colors lie in one flat array with four numbers each, so a district with index 3 starts
    // at number 12. Of a district's indices, the first one stands for all.
    auto numbers = ShaderGlobals::Array(PropertyOf("_DistrictColors")).subspan(4 * size_t(view.GetIndex(districtId).front()));
    Color shown{numbers[0], numbers[1], numbers[2], numbers[3]};
    // The comparison is exact, so a color that matches none of the three gangs, for example one in
    // the middle of a blend, reads as "Locked".
    for (auto [gang, name] : {std::pair(GangType::Razors, "Razors"), {GangType::Moretti, "Moretti"}, {GangType::Player, "Player"}})
        if (shown == view.GetDistrictColor(gang, false)) return name;
    return "Locked";
}

// Where the player's icon points, in degrees clockwise from the top of the map.
double PlayerIconHeading() {
    Vector3 up = UISystem::Get<UIMapView>().GetObject().FindChild("scrollRect/viewport/content/iconsParent/map_player_icon")->Up();
    // With x as the first argument, the angle starts at the top and grows clockwise: up (0, 1)
    // gives 0, (1, 0) gives 90 and (-1, 0) gives -90, not 270.
    return std::atan2(up.x, up.y) * ToDegrees;
}

} // namespace

void AddMapWords() {
    ScriptRunner::AddAction("map", DriveMap);
    ScriptRunner::AddCommand("pan", DragMap);
    ScriptRunner::AddCommand("zoom", ZoomMap);
    // Uses TryGet, so this fact can be read while no map service is registered and is then false.
    GameFacts::Add("map.isOn", [] { return Services::TryGet<MapService>() && Services::Get<MapService>().IsOffered(); });
    GameFacts::Add("map.isOpen", [] { return Services::Get<MapService>().IsShowingMap(); });
    GameFacts::Add("map.isReady", [] { return MinimapPointsSystem::MapMode; });
    GameFacts::Add("map.isPresenting", [] { return mapPresentation.IsRunning(); });
    GameFacts::Add("map.isFading", [] { return Screen::FindPlace("fade_panel").has_value(); });
    GameFacts::Add("map.showsButton", [] { return UISystem::Get<UIMapButtonView>().Alpha() > 0; });
    GameFacts::Add("map.hidesStick", [] { return !Screen::FindPlace("joystick/background"); });
    GameFacts::Add("map.zoom", [] { return double(UISystem::Get<UIMapView>().RawToNormalizedScale(MapPart<Slider>().Value())); });
    GameFacts::Add("map.x", [] { return double(MapCenter().x); });
    GameFacts::Add("map.z", [] { return double(MapCenter().z); });
    GameFacts::Add("map.heading", PlayerIconHeading);
    GameFacts::Add("map.wave", [] { return double(MapPart<UIMapPicture>().OwnMaterial().Float(PropertyOf("_CircleRadius"))); });
    // Lines with fewer than two points are not counted, as they have no stretch to draw.
    GameFacts::Add("map.lines", [] { return CountOnMap<Polyline>([](const Polyline* line) { return line->Points.size() > 1; }); });
    for (auto [fact, name] : {std::pair("map.targets", "map_target_icon"), {"map.businesses", "map_business_icon"}}) {
        // Compares only the beginning of the name, so icons whose names go on after it count as
        // well.
        GameFacts::Add(fact,
            [name] { return CountOnMap<UIMapIcon>([&](const UIMapIcon* icon) { return icon->GetObject().Name().starts_with(name); }); });
    }
    for (std::string id : {"oldtown", "market", "harbor"}) GameFacts::Add("map." + id, [id] { return ShownOwner(id); });
}

} // namespace Vantor
