/*
 * Reads what the game currently displays so that a simulated player can decide where to go and
 * what to tap. Places in the world come from searches through the scene's active objects, and
 * Nearest picks among pins and chests by distance. Widgets come from the active canvases: labels
 * and pictures pass through AllOnScreen and its visibility test, controls come from FindTouchable,
 * and IsNamed matches both by path. Nothing is remembered between calls, so each answer holds only
 * for the moment of asking. A search that finds nothing gives null, nullopt, false or an empty
 * container, which callers have to expect.
 */
#include "playtest/player/Screen.h"

#include "bandits/battle_areas/BattleArea.h"
#include "city_life/bots/BotStatusBar.h"
#include "city_life/passengers/CaptiveTies.h"
#include "inventory/grid/UIItem.h"
#include "navigation/guidance/NavigationArrowPresenter.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/routes/MinimapPathView.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Canvas.h"
#include "platform/view/Renderers.h"
#include "playtest/words/PlayerWords.h"
#include "ui/overheads/UIOverheadElement.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/TouchPlace.h"
#include "units/character/Humanoids.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"
#include "world/props/LootChestView.h"

#include <algorithm>

namespace Vantor::Screen {

// Fading and shrinking both count as hiding. The graphic's own alpha is scaled by its height
// relative to its canvas, then multiplied by the alpha of each group from the object up to the
// root. An opaque label at half scale inside a group of alpha 0.7 gets 0.5 * 0.7 = 0.35 and is not
// visible.
static bool IsVisible(const Graphic& graphic) {
    float alpha = graphic.Alpha() * graphic.GetObject().LossyScale().y / Canvas::Of(graphic.GetObject())->GetObject().LossyScale().y;
    for (const Object* object = &graphic.GetObject(); object; object = object->Parent())
        if (const auto* group = object->Find<AlphaGroup>()) alpha *= group->Alpha();
    return alpha > 0.4f;
}

// Tests only activity and visibility, not position or whether something lies on top. Callers that
// need a tappable widget have to go through FindTouchable or FindTouchPlace instead.
template <class T> static std::vector<T*> AllOnScreen() {
    std::vector<T*> found;
    for (const Canvas* canvas : Canvas::Active()) canvas->GetObject().FindAllDown(found, Inactive::Skip);
    std::erase_if(found, [](const T* graphic) { return !IsVisible(*graphic); });
    return found;
}

static bool HasSprite(const Image* image, std::string_view id) { return image->GetSprite() && image->GetSprite()->Name == id; }

// The end check has to come before the distance is taken, since an empty list has no element to
// measure. The reach is exclusive, and INFINITY is a valid reach that accepts the nearest goal
// however far it is.
static std::optional<Goal> Nearest(const std::vector<Goal>& goals, Vector3 to, float reach) {
    auto distance = [&](const Goal& goal) { return Flat(goal.Place - to).Length(); };
    auto nearest = std::ranges::min_element(goals, {}, distance);
    return nearest != goals.end() && distance(*nearest) < reach ? std::optional(*nearest) : std::nullopt;
}

std::optional<Goal> NearestPointer(Vector3 player, float reach) {
    std::vector<Goal> goals;
    for (const auto* pointer : Scenes::FindAll<NavigationPointerView>(Inactive::Skip))
        if (pointer->IsShown()) goals.push_back({pointer->GetObject().Position(), pointer->GetObject().Name().contains("pointer_bay")});
    return Nearest(goals, player, reach);
}

// The pin that stands there also tells whether it is a parking bay.
std::optional<Goal> ArrowGoal() {
    auto arrows = Scenes::FindAll<NavigationArrow>(Inactive::Skip);
    if (arrows.empty()) return std::nullopt;
    const Object& arrow = arrows.front()->GetObject();
    // The goal's place is worked out from the display: an arrow at x = 10 that faces along x and
    // shows 25 leads to x = 35.
    Vector3 place = arrow.Position() + arrow.Forward() * float(arrows.front()->ShownMetres());
    // A pin less than a metre from the computed point replaces it, which gives the pin's exact
    // place as well as its parking mark. Without one, the goal counts as a place to walk to.
    return NearestPointer(place, 1).value_or(Goal{place});
}

std::vector<Vector3> MapLine(Vector3 goal) {
    constexpr float samePlace = 20; // m: the line leads to the middle of all goals
    std::vector<Vector3> line, road, end;
    for (const auto* path : Scenes::FindAll<MinimapPathView>(Inactive::Skip)) {
        // A route whose road colour is fully transparent is not drawn, so a person could not
        // follow it.
        if (path->GetRoadColor().a == 0) continue;
        path->GetPoints(line, road, end);
        line.insert(line.end(), road.begin(), road.end());
        line.insert(line.end(), end.begin(), end.end());
        // The three stretches are joined in travel order, so the last point is where the route
        // ends. An end 15 m from the goal is accepted, one 20 m away is not. The empty check
        // guards back().
        if (!line.empty() && Flat(line.back() - goal).Length() < samePlace) return line;
    }
    return {};
}

// A chest counts only while its entrance view is active and it sits below an active battle area.
// The goal is the spot where unlocking is checked, not the chest's own position, because that is
// where the player has to stand.
std::optional<Goal> NearestChest(Vector3 player, float reach) {
    std::vector<Goal> goals;
    for (const auto* chest : Scenes::FindAll<LootChestView>(Inactive::Skip))
        if (chest->EntranceView().GetObject().IsActiveInTree() && chest->GetObject().FindUp<BattleArea>(Inactive::Skip))
            goals.push_back({chest->GetUnlockAreaCheckerPlacement().Position});
    return Nearest(goals, player, reach);
}

// Someone already below a car is no longer waiting, and a captive counts only once untied. A
// passenger without any CaptiveTies passes that test as well.
bool WaitsForRide(Vector3 place) {
    constexpr float reach = 2; // m
    return std::ranges::any_of(Scenes::FindAll<Passenger>(Inactive::Skip), [&](const Passenger* person) {
        const auto* ties = person->Get<CaptiveTies>();
        bool isRiding = person->GetObject().FindUp<Car>(Inactive::Skip);
        return Flat(person->Position() - place).Length() < reach && !isRiding && !(ties && ties->IsTied());
    });
}

bool ShowsRivals() {
    return std::ranges::any_of(Scenes::FindAll<BotStatusBar>(Inactive::Skip),
        [](const BotStatusBar* bar) { return bar->GetObject().FindUp<Car>(Inactive::Skip); });
}

std::optional<Vector2> FindRivalOnFoot() {
    constexpr float middle = 0.35f; // share of the screen to each side
    std::optional<Vector3> nearest;
    for (const BotStatusBar* bar : Scenes::FindAll<BotStatusBar>(Inactive::Skip)) {
        const Object* mark = bar->GetObject().FindChild("infoMarkRoot"); // what invites a tap
        if (!mark->IsActiveInTree()) continue;
        Vector3 place = UISystem::WorldToViewportPoint(mark->Position());
        // Viewport coordinates run from 0 to 1, so only marks between 0.15 and 0.85 on both axes
        // are taken, which keeps the tap away from the screen's edges. A depth of zero or less is
        // not in front of the camera.
        if (place.z <= 0 || std::abs(place.x - 0.5f) > middle || std::abs(place.y - 0.5f) > middle) continue;
        if (!nearest || place.z < nearest->z) nearest = place;
    }
    Vector2 screen = UISystem::GetCanvas().PixelSize();
    // Turns shares of the screen into pixels: x = 0.5 on a screen 1080 wide becomes 540.
    return nearest ? std::optional(Vector2(nearest->x * screen.x, nearest->y * screen.y)) : std::nullopt;
}

// Both the race pin and the race widget's text place must be active. The whole pose is returned
// because the driver needs the gate's rotation to know which way leads through it.
std::optional<Pose> RaceFinish() {
    for (const auto* pointer : Scenes::FindAll<NavigationPointerView>(Inactive::Skip))
        if (pointer->GetObject().Name().contains("pointer_race") && FindPlace("race_widget/textPlace"))
            return pointer->GetObject().GetPose();
    return std::nullopt;
}

Control* PointedControl() {
    constexpr float reach = 130; // canvas units from the fingertip
    for (const Image* image : AllOnScreen<Image>()) {
        if (!HasSprite(image, "icon_hand") || image->GetObject().Name() != "hand") continue;
        const Canvas& canvas = *Canvas::Of(image->GetObject());
        auto corners = Rectangle::Of(*image).WorldCorners();
        // The middle of the edge between corners 1 and 2 of the hand's picture serves as the
        // fingertip.
        Vector2 tip = canvas.WorldToPixel((corners[1] + corners[2]) / 2);
        auto distance = [&](const Control* control) { return Distance(*FindTouchPlace(control->GetObject()), tip); };
        std::vector<Control*> controls =
            FindTouchable([](const Control& control) { return dynamic_cast<const Button*>(&control) != nullptr; });
        auto nearest = std::ranges::min_element(controls, {}, distance);
        // The reach is in canvas units while the distance is in pixels, hence the conversion: at 2
        // pixels per unit, 130 becomes 260.
        if (nearest != controls.end() && distance(*nearest) < reach * canvas.PixelsPerUnit()) return *nearest;
        for (Control* control : controls) // a large card, whose middle is far from the fingertip
            if (IsOnTop(control->GetObject(), tip)) return control;
    }
    return nullptr;
}

// Matches an object by its name, which may be preceded by names of its ancestors.
static bool IsNamed(const Object& object, std::string_view path) {
    // The last part must be the object's own name; the rest is matched recursively against
    // ancestors, which need not be direct parents. For "InventorySlots/coat_sea/selectButton", a
    // selectButton needs some coat_sea above it, which in turn needs some InventorySlots above
    // that. Without a slash, npos + 1 wraps to 0 and the whole path is compared.
    size_t slash = path.rfind('/');
    if (object.Name() != path.substr(slash + 1)) return false;
    if (slash == path.npos) return true;
    for (const Object* above = object.Parent(); above; above = above->Parent())
        if (IsNamed(*above, path.substr(0, slash))) return true;
    return false;
}

// Takes the first match among active widgets, even one that is faded out or covered. Corners 0 and
// 2 are opposite, so their average is the centre.
std::optional<Vector2> FindPlace(std::string_view path) {
    std::vector<Rectangle*> widgets;
    for (const Canvas* canvas : Canvas::Active()) canvas->GetObject().FindAllDown(widgets, Inactive::Skip);
    for (const Rectangle* widget : widgets) {
        if (!IsNamed(widget->GetObject(), path)) continue;
        auto corners = widget->WorldCorners();
        return Canvas::Of(widget->GetObject())->WorldToPixel((corners[0] + corners[2]) / 2);
    }
    return std::nullopt;
}

static std::vector<Control*> FindNamed(std::string_view path) {
    return FindTouchable([path](const Control& control) { return IsNamed(control.GetObject(), path); });
}

Control* FindControl(std::string_view path) {
    std::vector<Control*> controls = FindNamed(path);
    return controls.empty() ? nullptr : controls.front();
}

Control* FindLastControl(std::string_view path) {
    std::vector<Control*> controls = FindNamed(path);
    return controls.empty() ? nullptr : controls.back();
}

Control* WayOut() {
    // The order is a priority: with several of these touchable at once, cancelling comes before
    // going back, and that before closing.
    for (const char* name : {"cancelButton", "backButton", "closeButton"})
        if (Control* button = FindControl(name)) return button;
    return nullptr;
}

Control* ControlSaying(std::string_view text) {
    std::vector<Control*> touchable = FindTouchable();
    // The text must match exactly, unlike in Shows. The label's nearest control above is accepted
    // only if it is in the touchable list, which also rules out a label that belongs to no
    // control.
    for (const Label* label : AllOnScreen<Label>())
        if (Control* control = label->GetObject().FindUp<Control>(Inactive::Skip); label->Text() == text && Contains(touchable, control))
            return control;
    return nullptr;
}

std::vector<Control*> OverheadButtons() {
    return FindTouchable([](const Control& button) {
        if (!button.GetObject().FindUp<UIOverheadElement>(Inactive::Skip)) return false;
        std::vector<Image*> images;
        button.GetObject().FindAllDown(images, Inactive::Skip);
        return std::ranges::none_of(images, [](const Image* image) { return HasSprite(image, "icon_ad"); }); // that one starts a video
    });
}

// Compares the whole text and applies no visibility test beyond the object being active.
bool ShowsInWorld(std::string_view text) {
    return std::ranges::any_of(Scenes::FindAll<WorldText>(Inactive::Skip), [&](const WorldText* shown) { return shown->Text == text; });
}

bool Shows(std::string_view text) {
    return std::ranges::any_of(AllOnScreen<Label>(), [&](const Label* label) { return label->Text().contains(text); });
}

std::string Text(std::string_view path) {
    for (const Label* label : AllOnScreen<Label>())
        if (IsNamed(label->GetObject(), path)) return std::string(label->Text());
    return {};
}

// A label counts if it or any ancestor matches the path. Each text is followed by a line break, so
// "A" and "B" give "A\nB\n".
std::string AllTextIn(std::string_view path) {
    std::string texts;
    for (const Label* label : AllOnScreen<Label>())
        for (const Object* above = &label->GetObject(); above; above = above->Parent())
            if (IsNamed(*above, path)) texts.append(label->Text()).append("\n");
    return texts;
}

bool ShowsPicture(std::string_view path) {
    return std::ranges::any_of(AllOnScreen<Image>(), [&](const Image* image) { return IsNamed(image->GetObject(), path); });
}

std::optional<Gun> StrongestGun(std::string_view list) {
    std::optional<Gun> strongest;
    for (const Label* power : AllOnScreen<Label>()) {
        const auto* cell = power->GetObject().FindUp<UIItem>(Inactive::Skip);
        if (!cell || !cell->Weapon() || !IsNamed(power->GetObject(), std::string(list) + "/respectText")) continue;
        // Text that does not start with a number reads as 0.
        int number = std::atoi(std::string(power->Text()).c_str());
        std::optional<Vector2> place = FindTouchPlace(cell->SelectButton().GetObject());
        // A cell without a touch place is passed over, since the caller has to tap the result. The
        // strict comparison keeps the first of equals: of 120, 150 and 150, the second cell wins.
        if (place && (!strongest || number > strongest->Power)) strongest = {number, *place};
    }
    return strongest;
}

} // namespace Vantor::Screen
