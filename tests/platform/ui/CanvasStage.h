#pragma once

#include "platform/base/Reset.h"
#include "platform/device/Window.h"
#include "platform/frame/Frame.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Kinds.h"
#include "platform/view/Kinds.h"

#include <string>

namespace Vantor::Platform {

inline void AddUiKindsOnce() {
    // A static initialiser runs once per process, however many stages are made; the comma keeps
    // the view kinds ahead of the widget kinds.
    static bool isDone = (AddViewKinds(), AddWidgetKinds(), true);
    (void)isDone;
}

// A UI camera, and canvases before it.
struct CanvasStage {
    explicit CanvasStage(int width = 1920, int height = 1080) {
        AddUiKindsOnce();
        Window::Use(NoWindow(width, height));
        Eye = Object::Create("eye", {{500, -900, 20}, {}}).Add<Camera>();
    }

    Object& AddCanvas(int order = 0, Object* parent = nullptr) {
        Object& object = Object::Create("canvas" + std::to_string(order), parent);
        auto& canvas = object.Add<Canvas>();
        object.Add<PointerRaycaster>();
        canvas.SetCamera(Eye);
        canvas.SetOrder(order);
        return object;
    }

    Ref<Camera> Eye;
};

// The parent must be a canvas or lie below one, since the Rectangle is fetched here and not added.
template <class T> T& AddWidget(Object& parent, std::string name, Vector2 anchored = {}, Vector2 size = Vector2(100)) {
    Object& object = Object::Create(std::move(name), &parent);
    auto& place = object.Get<Rectangle>(); // every object below a canvas has one
    place.SetSize(size);
    place.SetAnchoredPosition(anchored);
    // The object already has its Rectangle, so asking for that type returns it instead of adding a
    // second one.
    if constexpr (std::same_as<T, Rectangle>)
        return place;
    else
        return object.Add<T>();
}

} // namespace Vantor::Platform
