#pragma once

#include "platform/ui/Rectangle.h"
#include "platform/view/Camera.h"

namespace Vantor::Platform {

class Canvas : public Component {
public:
    static constexpr float Height = 1080, WorldHeight = 10, PlaneDistance = 100; // canvas units; world units; world units
    int Order() const;
    void SetOrder(int order);
    void SetCamera(Ref<Camera> camera);
    Ref<Camera> DrawnBy() const;
    Vector2 Size() const;
    Vector2 PixelSize() const;
    float PixelsPerUnit() const;
    static Canvas* Of(const Object& object); // nearest at or above
};

class PointerRaycaster : public Component {}; // a canvas without one takes no touch

class AlphaGroup : public Component {
public:
    float Alpha() const;
    void SetAlpha(float alpha);
    bool IsInteractable() const;
    void SetInteractable(bool interactable);
    bool BlocksPointer() const;
    void SetBlocksPointer(bool blocks);
};

} // namespace Vantor::Platform
