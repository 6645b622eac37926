#pragma once

#include "platform/base/Tables.h"
#include "platform/data/Type.h"
#include "platform/ui/Canvas.h"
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
    };

    // Covers a canvas; the widgets of that layer are placed in it.
    struct ScreenLayer {
        int Order;
        bool IsInsideView = false; // its widgets stay inside this view's own rectangle, which leaves room for the HUD
        Ref<Rectangle> Root{};
    };

    UIOverheadElement* Add(const Type& kind, bool (*fits)(const UIOverheadElement&), const WorldPositionProvider& positionProvider);
    void SetPositionProvider(UIOverheadElement& element, const WorldPositionProvider& positionProvider);
    bool ShouldBeShown(Vector3 worldPoint, const OverheadAutoHideData& autoHideData) const;
    void Place(UIOverheadElement& element, Vector3 worldPoint);
    Rectangle& RootOf(ScreenLayer& layer);

    OrderedMap<Ref<UIOverheadElement>, ElementData> _overheadsData;
    std::array<ScreenLayer, 3> _layers{{{1}, {6, true}, {8}}};
    OrderedSet<std::string> _cameraIntroShowingOverheadTags;
    Ref<Object> _player, _playerBody;
    bool _areAutoHideOverheadsVisible = true;
    bool _isCameraIntroFinished = true;
    Holds _hiders;
};

} // namespace Vantor
