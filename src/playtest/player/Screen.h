#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"
#include "platform/ui/Controls.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What a person can read off the screen.
namespace Vantor::Screen {

struct Goal {
    Vector3 Place;
    bool IsForCar = false; // marked as a parking bay
};

std::optional<Goal> ArrowGoal(); // where the guidance arrow points
std::vector<Vector3> MapLine(Vector3 goal); // the route on the small map, if it leads there
bool WaitsForRide(Vector3 place); // a fare or a freed captive stands there
std::optional<Goal> NearestPointer(Vector3 player, float reach); // a pin in the world
std::optional<Goal> NearestChest(Vector3 player, float reach); // of a fight that is won

bool ShowsRivals(); // name plates over cars
std::optional<Vector2> FindRivalOnFoot(); // the mark over one that can be tapped, in pixels
std::optional<Pose> RaceFinish(); // once the countdown is over
Control* PointedControl(); // the one that a tutorial's hand points at
Control* FindControl(std::string_view path); // one that a finger could tap now: "shop_view/closeButton"
Control* FindLastControl(std::string_view path); // of several with that name: the weakest item of the bag
std::optional<Vector2> FindPlace(std::string_view path); // the middle of any widget that is switched on, in pixels
Control* WayOut(); // the button that closes the open window, or goes back in it
Control* ControlSaying(std::string_view text); // like FindControl, by the text of its label
std::vector<Control*> OverheadButtons(); // on widgets over the world, without those that start a video
bool Shows(std::string_view text); // some visible label contains it
bool ShowsInWorld(std::string_view text); // a sign, or a text that rises over a character
std::string Text(std::string_view path); // of a visible label; empty if there is none
std::string AllTextIn(std::string_view path); // of the visible labels below that widget
bool ShowsPicture(std::string_view path);

struct Gun {
    int Power = 0; // the number on its cell
    Vector2 Place; // pixels
};

std::optional<Gun> StrongestGun(std::string_view list); // of the open bag: "gunSlot1", or "InventorySlots"

} // namespace Vantor::Screen
