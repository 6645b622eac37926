#pragma once

#include "platform/base/Tables.h"
#include "platform/data/Type.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Controls.h"
#include "ui/overheads/OverheadAutoHideData.h"
#include "ui/overheads/UIOverheadElement.h"
#include "ui/overheads/WorldPositionProvider.h"
#include "ui/root/UIElement.h"

#include <array>
#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Vantor {

// Creates the overhead widgets, decides which are visible, and keeps them over their points of the world.
class UIOverheadSystem final : public UIElement {
public:
    // Creates a hidden widget from the first template with a T: Add<UIHandOverhead>(chest, WorldUp * 2). Logs an error and returns null if
    // there is no such template.
    template <std::derived_from<UIOverheadElement> T, class... A> T* Add(const A&... worldPosition) {
        return static_cast<T*>(Add(
            TypeOf<T>(), [](const UIOverheadElement& one) { return dynamic_cast<const T*>(&one) != nullptr; },
            WorldPositionProvider(worldPosition...)));
    }

    // These throw KeyNotFound for a widget that was removed.
    void Show(UIOverheadElement& element); // until it is hidden by hand
    void ShowWithAutoHide(UIOverheadElement& element, OverheadAutoHideData autoHideData);
    void ShowWithAutoHide(UIOverheadElement& element); // whenever it is on the screen
    void ShowWithAutoHide(UIOverheadElement& element, float distance); // only while the player is also within that distance
    void Hide(UIOverheadElement& element);
    void HideAndRemove(UIOverheadElement& element);
    Routine HideAndRemoveRoutine(Ref<UIOverheadElement> element);
    Routine ShowRoutine(Ref<UIOverheadElement> element); // ends when it is shown, or hidden again
    void Remove(UIOverheadElement& element);

    void SetPivot(UIOverheadElement& element, const Object& worldPivot) { SetPositionProvider(element, worldPivot); }

    void SetPosition(UIOverheadElement& element, Vector3 position) { SetPositionProvider(element, position); }

    void SetShiftedPivot(UIOverheadElement& element, const Object& worldPivot, Vector3 offset) {
        SetPositionProvider(element, {worldPivot, offset});
    }

    // First sibling, so the others are drawn over it.
    void PushToFront(UIOverheadElement& element) { element.GetObject().SetSiblingIndex(0); }

    // False hides all until the Undo; those shown by hand stay hidden afterwards.
    Undo SetVisibleAllOverheads(bool isVisible) { return _hiders.TakeIf(!isVisible); }

    void SetAutoHideOverheadsVisible(bool isVisible) { _areAutoHideOverheadsVisible = isVisible; } // false hides the auto-hide widgets

    // What widgets keep free at the lower edge of the screen, in canvas units.
    void SetBottomInset(float inset) { _bottomInset = inset; }

    // Widgets move to the right of this panel in the upper left corner, which would cover them.
    void SetPanelAtLeft(const Rectangle& panel) { _panelAtLeft = panel; }

    // Cards, which have buttons themselves, move towards the middle of the screen where one of these would lie over them.
    void KeepCardsClearOf(std::vector<Ref<Button>> hudButtons) { _hudButtons = std::move(hudButtons); }

    // Bubbles and cards step aside for this thing, as for the player, while it is active.
    void KeepInSight(const Object& mark) { _marks.push_back(const_cast<Object&>(mark)); }

    // All widgets fade out while this is held, and keep their state. Announcements take it, so that no text lies across theirs.
    Undo FadeOutAll() { return _fadeOuts.Take(); }

    // The camera reports the progress of the level's intro here.
    void SetCameraIntroFinished(bool isFinished) { _isCameraIntroFinished = isFinished; }

    void SetShowingCameraIntroOverheadTag(const std::string& overheadTag, bool isShowing);

    // Auto-hiding measures distances from `player`. Widget layers measure from `body`, which can lie elsewhere as a ragdoll.
    void Run(Object& player, Object* body = nullptr) {
        _player = player;
        _playerBody = body ? body : &player;
    }

    Vector3 PlayerBodyPosition() const { return _playerBody->Position(); }

    static bool IsFullyVisible(Vector3 viewportPoint);
    static void EnsureChildIsWithinParent(const Rectangle& parent, Rectangle& child); // not used in this city

    void OnLateFrame() override;

private:
    struct ElementData {
        WorldPositionProvider PositionProvider;
        std::optional<OverheadAutoHideData> AutoHideData; // empty if it is shown and hidden by hand
        float Lift = 0, Aside = 0; // canvas units above and to the right of its point
    };

    // Covers a canvas; the widgets of that layer are placed in it.
    struct ScreenLayer {
        int Order;
        Ref<Rectangle> Root{};
    };

    UIOverheadElement* Add(const Type& kind, bool (*fits)(const UIOverheadElement&), const WorldPositionProvider& positionProvider);
    void SetPositionProvider(UIOverheadElement& element, const WorldPositionProvider& positionProvider);
    bool ShouldBeShown(Vector3 worldPoint, const OverheadAutoHideData& autoHideData) const;
    void Place(UIOverheadElement& element, ElementData& data, Vector3 worldPoint);
    float LiftOverPlayer(const Rectangle& root, const Rectangle& placed, Vector2 point) const;
    Vector2 ClearOfPlayerAndMarks(const Rectangle& root, const Rectangle& placed, Vector3 place);
    float AsideOfPanel(const Rectangle& root, const Rectangle& placed, Vector3 place) const;
    float AsideOfButtons(const Rectangle& root, const Rectangle& placed, Vector3 place) const;
    Rectangle& RootOf(const UIOverheadElement& element);
    void UpdateFade();

    OrderedMap<Ref<UIOverheadElement>, ElementData> _overheadsData;
    std::array<ScreenLayer, 3> _layers{{{1}, {6}, {8}}};
    OrderedSet<std::string> _cameraIntroShowingOverheadTags;
    Ref<Object> _player, _playerBody;
    Ref<const Rectangle> _panelAtLeft;
    std::vector<Ref<Button>> _hudButtons;
    std::vector<Ref<Object>> _marks;
    bool _areAutoHideOverheadsVisible = true;
    bool _isCameraIntroFinished = true;
    Holds _fadeOuts, _hiders;
    float _alpha = 1, _bottomInset = 0;
};

} // namespace Vantor
