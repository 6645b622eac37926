#include "ui/overheads/UIOverheadSystem.h"

#include "core/services/CoroutineHost.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/data/Content.h"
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
        HitsAt(event.PressedAt, hits);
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
        made.Init();
        made.HideImmediately();
        _overheadsData.Add(made, ElementData{positionProvider, {}});
        return &made;
    }
    LogError(Format("Prefab of type {0} not found in factory!", kind.Name()));
    return nullptr;
}

// A card that opens lies over the small widgets around it, which would cover its title.
static void ShowInFront(UIOverheadElement& element) {
    if (!element.ShouldBeShown() && element.KeepsClearOfPlayer()) element.BaseRectTransform().GetObject().SetSiblingIndex(-1);
    element.Show();
}

void UIOverheadSystem::Show(UIOverheadElement& element) {
    ElementData& data = _overheadsData.Get(element);
    data.AutoHideData.reset();
    ShowInFront(element);
    Place(element, data, data.PositionProvider.WorldPosition());
}

void UIOverheadSystem::ShowWithAutoHide(UIOverheadElement& element, OverheadAutoHideData autoHideData) {
    ElementData& data = _overheadsData.Get(element);
    data.AutoHideData = std::move(autoHideData);
    Vector3 point = data.PositionProvider.WorldPosition();
    if (!ShouldBeShown(point, *data.AutoHideData)) return; // OnLateFrame shows it when it is due
    ShowInFront(element);
    Place(element, data, point);
}

void UIOverheadSystem::ShowWithAutoHide(UIOverheadElement& element) {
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
    Hide(*element);
    co_await Until([element] { return !element || !element->IsShown(); });
    if (element) Remove(*element);
}

Routine UIOverheadSystem::ShowRoutine(Ref<UIOverheadElement> element) {
    Show(*element);
    co_await Until([element] { return !element || element->IsShown() || !element->ShouldBeShown(); });
}

void UIOverheadSystem::Remove(UIOverheadElement& element) {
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
    return viewportPoint.y > 0 && viewportPoint.y < 1 && viewportPoint.x > -0.05f && viewportPoint.x < 1.05f &&
           viewportPoint.z >= UISystem::GetGameplayCamera().NearClipPlane();
}

bool UIOverheadSystem::ShouldBeShown(Vector3 worldPoint, const OverheadAutoHideData& autoHideData) const {
    if (!_areAutoHideOverheadsVisible || !IsFullyVisible(UISystem::WorldToViewportPoint(worldPoint))) return false;
    if (!_isCameraIntroFinished) return _cameraIntroShowingOverheadTags.Contains(autoHideData.CameraIntroOverheadTag);
    return _player && autoHideData.MaxPlayerDistance && Distance(_player->Position(), worldPoint) <= *autoHideData.MaxPlayerDistance;
}

void UIOverheadSystem::UpdateFade() {
    constexpr float Duration = 0.2f; // seconds
    float before = std::exchange(_alpha, MoveTowards(_alpha, _fadeOuts.Any() ? 0.0f : 1.0f, Clock::RealDelta() / Duration));
    if (_alpha == 1 && before == 1) return;
    auto fade = [this](Object& root) {
        AlphaGroup& group = root.Find<AlphaGroup>() ? root.Get<AlphaGroup>() : root.Add<AlphaGroup>();
        group.SetAlpha(_alpha);
        group.SetBlocksPointer(_alpha > 0);
    };
    fade(GetObject());
    for (const ScreenLayer& layer : _layers)
        if (layer.Root) fade(layer.Root->GetObject());
}

void UIOverheadSystem::OnLateFrame() {
    UpdateFade();
    for (auto& [element, data] : _overheadsData) {
        if (!element) continue;
        if (_hiders.Any()) {
            element->Hide();
            continue;
        }
        Vector3 point = data.PositionProvider.WorldPosition();
        if (data.AutoHideData) {
            if (ShouldBeShown(point, *data.AutoHideData))
                ShowInFront(*element);
            else
                element->Hide();
        }
        if (element->ShouldBeShown()) Place(*element, data, point);
    }
}

static Vector3 ClampWithinParent(
    const Rectangle& parent, const Rectangle& child, Vector3 place, float bottomInset = 0, float topInset = 0) {
    Rect outer = parent.Local(), inner = child.Local();
    outer.Min.y += bottomInset;
    outer.Size.y -= bottomInset + topInset;
    auto clamp = [](float edge, float size, float outerEdge, float outerSize) {
        if (edge < outerEdge) return outerEdge;
        return std::min(edge, outerEdge + outerSize - size);
    };
    float left = clamp(inner.Min.x + place.x, inner.Size.x, outer.Min.x, outer.Size.x);
    float bottom = clamp(inner.Min.y + place.y, inner.Size.y, outer.Min.y, outer.Size.y);
    return {left - inner.Min.x, bottom - inner.Min.y, place.z};
}

static std::optional<Vector2> WithinRoot(const Rectangle& root, Vector3 worldPoint) {
    Vector3 viewport = UISystem::WorldToViewportPoint(worldPoint);
    return root.FromScreen(Vector2(viewport.x, viewport.y) * Canvas::Of(root.GetObject())->PixelSize());
}

static constexpr float ToArrow = 4.2f; // metres from the player's feet to above the arrow and its distance

// How far a widget must rise so that its lower edge is above the player who stands behind its point, and above the arrow over the player.
float UIOverheadSystem::LiftOverPlayer(const Rectangle& root, const Rectangle& placed, Vector2 point) const {
    constexpr float Shoulders = 30, Highest = 260; // canvas units
    if (!_player) return 0;
    std::optional<Vector2> head = WithinRoot(root, _player->Position() + WorldUp * ToArrow);
    if (!head || std::abs(head->x - point.x) > placed.Local().Size.x / 2 + Shoulders) return 0;
    float lift = head->y - point.y;
    return lift > Highest ? 0 : std::max(0.0f, lift); // further behind, the player stands above the widget
}

// How far a widget must move so that it covers neither the player with the arrow nor a mark: sideways, or up if it would lose its point.
Vector2 UIOverheadSystem::ClearOfPlayerAndMarks(const Rectangle& root, const Rectangle& placed, Vector3 place) {
    constexpr float Height = 2, Arrow = 56; // metres; canvas units to each side
    Rect widget = placed.Local();
    float left = place.x + widget.Min.x, right = left + widget.Size.x, bottom = place.y + widget.Min.y, top = bottom;
    static std::vector<Vector2> taken; // from left to right, by what stands as high on the screen as the widget hangs; reused
    taken.clear();
    auto add = [&](const Ref<Object>& thing, float reach, float height) {
        if (!thing || !thing->IsActiveInTree()) return;
        std::optional<Vector2> feet = WithinRoot(root, thing->Position()), head = WithinRoot(root, thing->Position() + WorldUp * height);
        if (!feet || !head || head->y < bottom || feet->y > bottom + widget.Size.y) return;
        taken.push_back({feet->x - reach, feet->x + reach});
        if (left < feet->x + reach && right > feet->x - reach) top = std::max(top, head->y);
    };
    std::erase_if(_marks, [](const Ref<Object>& mark) { return !mark; });
    add(_player, Arrow, ToArrow);
    for (const Ref<Object>& mark : _marks) add(mark, Arrow, Height);

    std::ranges::sort(taken, {}, &Vector2::x);
    float toRight = 0, toLeft = 0;
    for (Vector2 span : taken)
        if (left + toRight < span.y && right + toRight > span.x) toRight = span.y - left;
    for (Vector2 span : taken | std::views::reverse)
        if (left + toLeft < span.y && right + toLeft > span.x) toLeft = span.x - right;
    float aside = toRight < -toLeft ? toRight : toLeft;
    return std::abs(aside) <= widget.Size.x / 2 + Arrow ? Vector2(aside, 0) : Vector2(0, top - bottom);
}

// How far a widget must move so that the panel at the left does not cover it.
float UIOverheadSystem::AsideOfPanel(const Rectangle& root, const Rectangle& placed, Vector3 place) const {
    constexpr float Gap = 16; // canvas units
    if (!_panelAtLeft || !_panelAtLeft->IsActiveInTree()) return 0;
    Vector3 corner = root.GetObject().PointToLocal(_panelAtLeft->WorldCorners()[3]); // lower right
    Rect widget = placed.Local();
    bool isBelow = place.y + widget.Min.y + widget.Size.y < corner.y;
    return isBelow ? 0 : std::max(0.0f, corner.x + Gap - place.x - widget.Min.x);
}

// The same for the round buttons at the edges of the screen. A card that fits nowhere between them keeps clear of those at the left.
float UIOverheadSystem::AsideOfButtons(const Rectangle& root, const Rectangle& placed, Vector3 place) const {
    constexpr Vector2 gap{16, 44}; // canvas units; a button's name hangs below it
    Rect card = placed.Local();
    float left = card.Min.x + place.x, right = left + card.Size.x, bottom = card.Min.y + place.y, top = bottom + card.Size.y;
    float least = left, most = right;
    for (const Ref<Button>& button : _hudButtons) {
        if (!button || !button->IsActiveInTree() || !button->TakesTouches()) continue;
        std::array<Vector3, 4> corners = Rectangle::Of(*button).WorldCorners();
        Vector3 low = root.GetObject().PointToLocal(corners[0]), high = root.GetObject().PointToLocal(corners[2]);
        if (high.y < bottom || low.y - gap.y > top) continue;
        if (low.x + high.x < 0)
            least = std::max(least, high.x + gap.x);
        else
            most = std::min(most, low.x - gap.x);
    }
    return least > left ? least - left : most - right;
}

// Writes the position only once, because each write visits all of the widget's children.
void UIOverheadSystem::Place(UIOverheadElement& element, ElementData& data, Vector3 worldPoint) {
    constexpr float Speed = 900, Corner = 16; // canvas units a second; canvas units
    constexpr float Wallet = 108; // canvas units at the upper edge, where it would cover a card's title
    Rectangle& root = RootOf(element);
    Rectangle& placed = element.BaseRectTransform();
    std::optional<Vector2> local = WithinRoot(root, worldPoint);
    if (!local) return;
    bool isCard = element.KeepsClearOfPlayer();
    auto placeAt = [&](float lift) {
        return ClampWithinParent(root, placed, {local->x, local->y + lift, 0}, _bottomInset, isCard ? Wallet : 0);
    };
    float lift = isCard ? LiftOverPlayer(root, placed, *local) : 0;
    Rectangle* tail = element.Tail();
    Vector2 clear = tail || isCard ? ClearOfPlayerAndMarks(root, placed, placeAt(lift)) : Vector2();
    data.Lift = MoveTowards(data.Lift, lift + clear.y, Speed * Clock::RealDelta());
    Vector3 place = placeAt(data.Lift);
    float aside = clear.x;
    aside += AsideOfPanel(root, placed, place + Vector3(aside, 0, 0));
    if (element.KeepsClearOfButtons()) aside += AsideOfButtons(root, placed, place + Vector3(aside, 0, 0));
    data.Aside = MoveTowards(data.Aside, aside, Speed * Clock::RealDelta());
    placed.GetObject().SetLocalPosition({place.x + data.Aside, place.y, place.z});
    if (!tail) return;
    float reach = (placed.Size().x - tail->Size().x) / 2 - Corner;
    float toPoint = std::clamp(local->x - place.x - data.Aside, -reach, reach);
    if (toPoint != tail->AnchoredPosition().x) tail->SetAnchoredPosition({toPoint, tail->AnchoredPosition().y});
}

// A widget is reparented to its layer's root when it is first placed.
Rectangle& UIOverheadSystem::RootOf(const UIOverheadElement& element) {
    ScreenLayer* layer = FindBy(_layers, element.Layer(), &ScreenLayer::Order);
    if (!layer) return Rectangle::Of(*this);
    if (!layer->Root) {
        Object& root = Object::Create(Format("UIOverheadSystem_Layer_{0}", layer->Order), &UISystem::GetCanvas(layer->Order).GetObject());
        layer->Root = root.Get<Rectangle>();
        layer->Root->Stretch();
        root.Add<DragPassage>();
    }
    Object& placed = element.BaseRectTransform().GetObject();
    if (placed.Parent() == &layer->Root->GetObject()) return *layer->Root;
    placed.SetParent(&layer->Root->GetObject(), Keep::World);
    if (!element.KeepsClearOfPlayer()) // the open cards stay in front
        for (const auto& [card, data] : _overheadsData)
            if (card && card->KeepsClearOfPlayer() && card->ShouldBeShown()) card->BaseRectTransform().GetObject().SetSiblingIndex(-1);
    return *layer->Root;
}

void UIOverheadSystem::EnsureChildIsWithinParent(const Rectangle& parent, Rectangle& child) {
    child.GetObject().SetLocalPosition(ClampWithinParent(parent, child, child.GetObject().LocalPosition()));
}

} // namespace Vantor
