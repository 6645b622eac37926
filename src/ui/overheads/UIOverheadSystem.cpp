/*
 * Creates overhead widgets, decides when they show and keeps them over their points in the world.
 * Add comes first: it clones a prefab and enters it in _overheadsData, where the other calls look
 * the widget up. Show keeps a widget up regardless of distance, while ShowWithAutoHide stores
 * conditions that OnLateFrame checks again as the player and camera move. Place turns the world
 * point into a position on the widget's canvas layer and clamps it to the room there. Remove drops
 * the entry and destroys the objects.
 */
#include "ui/overheads/UIOverheadSystem.h"

#include "core/services/CoroutineHost.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/time/Clock.h"
#include "platform/ui/Pointer.h"
#include "ui/root/UISystem.h"

#include <algorithm>
#include <ranges>

namespace Vantor {

// Stands on the root of a layer of overheads. A thumb that comes down to steer may hit an overhead: as soon as it drags, the touch is
// passed on to what lies behind the layer, such as the stick.
class DragPassage final : public Component, public PointerListener {
public:
    uint8_t Handles() const override { return DragBegin; }

    void OnPointer(PointerKind, PointerEvent& event) override {
        std::vector<Object*> hits;
        // Uses the point where the touch came down, as the thumb has already moved by the time a
        // drag begins.
        HitsAt(event.PressedAt, hits);
        // Climbs the parents: reaching this layer's root means the hit belongs to the layer,
        // running out of parents means it lies outside.
        auto isBehind = [this](const Object* hit) {
            while (hit && hit != &GetObject()) hit = hit->Parent();
            return !hit;
        };
        auto behind = std::ranges::find_if(hits, isBehind);
        if (behind != hits.end()) Send(PointerDown, **behind, event);
    }
};

UIOverheadElement* UIOverheadSystem::Add(
    const Type& kind, bool (*fits)(const UIOverheadElement&), const WorldPositionProvider& positionProvider) {
    for (const UIOverheadElement* original : Content::All<UIOverheadElement>()) {
        if (!fits(*original)) continue;
        UIOverheadElement& made = Clone(*original, &GetObject());
        // Init records the resting scale and must come before anything is animated.
        // HideImmediately then takes effect because a new element starts with its shown flag set.
        made.Init();
        made.HideImmediately();
        _overheadsData.Add(made, ElementData{positionProvider, {}});
        return &made;
    }
    LogError(Format("Prefab of type {0} not found in factory!", kind.Name()));
    return nullptr;
}

void UIOverheadSystem::Show(UIOverheadElement& element) {
    ElementData& data = _overheadsData.Get(element);
    // Without conditions OnLateFrame no longer hides the widget for distance or visibility.
    data.AutoHideData.reset();
    element.Show();
    // Places it right away, so that it does not wait for the next OnLateFrame at an old position.
    Place(element, data.PositionProvider.WorldPosition());
}

void UIOverheadSystem::ShowWithAutoHide(UIOverheadElement& element, OverheadAutoHideData autoHideData) {
    ElementData& data = _overheadsData.Get(element);
    data.AutoHideData = std::move(autoHideData);
    Vector3 point = data.PositionProvider.WorldPosition();
    if (!ShouldBeShown(point, *data.AutoHideData)) return; // OnLateFrame shows it when it is due
    element.Show();
    Place(element, point);
}

void UIOverheadSystem::ShowWithAutoHide(UIOverheadElement& element) {
    // Any finite distance is within infinity, so after the intro just the view and the general
    // switch for such widgets still matter.
    ShowWithAutoHide(element, OverheadAutoHideData::CreateWithInfiniteShowPlayerDistance());
}

void UIOverheadSystem::ShowWithAutoHide(UIOverheadElement& element, float distance) {
    ShowWithAutoHide(element, OverheadAutoHideData::CreateWithShowPlayerDistance(distance));
}

void UIOverheadSystem::Hide(UIOverheadElement& element) {
    _overheadsData.Get(element).AutoHideData.reset();
    element.Hide();
}

void UIOverheadSystem::HideAndRemove(UIOverheadElement& element) {
    Services::Get<CoroutineHost>().StartRoutine(HideAndRemoveRoutine(element)); // the host keeps running while this view is inactive
}

Routine UIOverheadSystem::HideAndRemoveRoutine(Ref<UIOverheadElement> element) {
    // Also clears the auto-hide conditions, without which OnLateFrame could show the widget again
    // while it is leaving.
    Hide(*element);
    // The widget may be destroyed during the wait, so the reference is tested here and again
    // before removal.
    co_await Until([element] { return !element || !element->IsShown(); });
    if (element) Remove(*element);
}

Routine UIOverheadSystem::ShowRoutine(Ref<UIOverheadElement> element) {
    Show(*element);
    // Also ends when the widget is hidden or destroyed halfway, since the show animation would
    // then not complete.
    co_await Until([element] { return !element || element->IsShown() || !element->ShouldBeShown(); });
}

void UIOverheadSystem::Remove(UIOverheadElement& element) {
    // The entry goes first, while the element it is looked up by still exists.
    _overheadsData.Remove(element);
    element.BaseRectTransform().GetObject().Destroy(); // it may have been reparented to a layer
    element.GetObject().Destroy();
}

void UIOverheadSystem::SetPositionProvider(UIOverheadElement& element, const WorldPositionProvider& positionProvider) {
    _overheadsData.Get(element).PositionProvider = positionProvider;
}

void UIOverheadSystem::SetShowingCameraIntroOverheadTag(const std::string& overheadTag, bool isShowing) {
    if (isShowing)
        _cameraIntroShowingOverheadTags.Add(overheadTag);
    else
        _cameraIntroShowingOverheadTags.Remove(overheadTag);
}

// The small margin lets widgets slide out at the sides.
bool UIOverheadSystem::IsFullyVisible(Vector3 viewportPoint) {
    // Viewport coordinates run from 0 to 1 across the screen, so x = 1.03 still counts and y =
    // 1.03 does not. The depth test rejects points behind the camera, which can project into the
    // same range.
    return viewportPoint.y > 0 && viewportPoint.y < 1 && viewportPoint.x > -0.05f && viewportPoint.x < 1.05f &&
           viewportPoint.z >= UISystem::GetGameplayCamera().NearClipPlane();
}

bool UIOverheadSystem::ShouldBeShown(Vector3 worldPoint, const OverheadAutoHideData& autoHideData) const {
    if (!_areAutoHideOverheadsVisible || !IsFullyVisible(UISystem::WorldToViewportPoint(worldPoint))) return false;
    // During the intro the tag alone decides and distance is ignored. Afterwards the tag no longer
    // matters, and a widget without a distance stays hidden.
    if (!_isCameraIntroFinished) return _cameraIntroShowingOverheadTags.Contains(autoHideData.CameraIntroOverheadTag);
    return _player && autoHideData.MaxPlayerDistance && Distance(_player->Position(), worldPoint) <= *autoHideData.MaxPlayerDistance;
}

void UIOverheadSystem::OnLateFrame() {
    for (auto& [element, data] : _overheadsData) {
        if (!element) continue;
        if (_hiders.Any()) {
            // The conditions are kept, so auto-hide widgets can return once no hider is left.
            element->Hide();
            continue;
        }
        Vector3 point = data.PositionProvider.WorldPosition();
        if (data.AutoHideData) {
            // Show and Hide return at once if the widget is already heading that way, so calling
            // them per frame does not restart the animation.
            if (ShouldBeShown(point, *data.AutoHideData))
                element->Show();
            else
                element->Hide();
        }
        // A widget that is animating out is no longer moved and fades where it was.
        if (element->ShouldBeShown()) Place(*element, point);
    }
}

// The place at which a child with that rectangle lies inside the outer one, or ends at its lower left corner if it is larger.
static Vector3 Clamp(Rect outer, Rect child, Vector3 place) {
    // Works on one axis: in a room from 0 to 100, a child 20 wide with its edge at 85 is moved
    // back to 80, and one at -5 to 0.
    auto clamp = [](float edge, float size, float outerEdge, float outerSize) {
        if (edge < outerEdge) return outerEdge;
        return std::min(edge, outerEdge + outerSize - size);
    };
    float left = clamp(child.Min.x + place.x, child.Size.x, outer.Min.x, outer.Size.x);
    float bottom = clamp(child.Min.y + place.y, child.Size.y, outer.Min.y, outer.Size.y);
    // Min is the child's edge relative to its own position, so subtracting it turns the edge back
    // into a position: edge 80 with Min -10 gives 90.
    return {left - child.Min.x, bottom - child.Min.y, place.z};
}

static Rect RectWithin(const Object& parent, const Rectangle& inner) {
    // Converts just two opposite corners, which gives the right rectangle as long as the two
    // objects are not rotated against each other.
    auto corners = inner.WorldCorners();
    Vector3 low = parent.PointToLocal(corners[0]), high = parent.PointToLocal(corners[2]);
    return {{low.x, low.y}, {high.x - low.x, high.y - low.y}};
}

// Writes the position only once, because each write visits all of the widget's children.
void UIOverheadSystem::Place(UIOverheadElement& element, Vector3 worldPoint) {
    ScreenLayer* layer = FindBy(_layers, element.Layer(), &ScreenLayer::Order);
    Rectangle& root = layer ? RootOf(*layer) : Rectangle::Of(*this);
    Object& placed = element.BaseRectTransform().GetObject();
    // Moves the widget to its layer on first use. Later calls find the parent already right and
    // skip the change.
    if (layer && placed.Parent() != &root.GetObject()) placed.SetParent(&root.GetObject(), Keep::World);

    Vector3 viewport = UISystem::WorldToViewportPoint(worldPoint);
    // Scales the viewport point to pixels and then to the root's own coordinates: 0.5, 0.5 on a
    // 1920 by 1080 canvas is pixel 960, 540.
    std::optional<Vector2> local = root.FromScreen(Vector2(viewport.x, viewport.y) * Canvas::Of(root.GetObject())->PixelSize());
    // Without a local point the widget keeps its last position.
    if (!local) return;
    // The view's rectangle has to be expressed in the layer root's coordinates, because the
    // position being clamped is in them too.
    Rect room = layer && layer->IsInsideView ? RectWithin(root.GetObject(), Rectangle::Of(*this)) : root.Local();
    placed.SetLocalPosition(Clamp(room, element.BaseRectTransform().Local(), {local->x, local->y, 0}));
}

Rectangle& UIOverheadSystem::RootOf(ScreenLayer& layer) {
    // Made when the first widget needs this layer and then reused. It stretches over the canvas,
    // so its rectangle can serve as the room for clamping.
    if (!layer.Root) {
        Object& root = Object::Create(Format("UIOverheadSystem_Layer_{0}", layer.Order), &UISystem::GetCanvas(layer.Order).GetObject());
        layer.Root = root.Get<Rectangle>();
        layer.Root->Stretch();
        root.Add<DragPassage>();
    }
    return *layer.Root;
}

void UIOverheadSystem::EnsureChildIsWithinParent(const Rectangle& parent, Rectangle& child) {
    // The child must be a direct child of the parent, as its local position is compared with the
    // parent's local rectangle.
    child.GetObject().SetLocalPosition(Clamp(parent.Local(), child.Local(), child.GetObject().LocalPosition()));
}

} // namespace Vantor
