#pragma once

#include "platform/ui/Rectangle.h"
#include "platform/view/Camera.h"

#include <memory>
#include <optional>
#include <span>

namespace Vantor::Platform {

struct CanvasDrawing;

// A sheet that images, labels and controls lie on. It stands upright before its camera and fills the picture: 1080 canvas units or 10 world
// units high, as wide as the screen's shape makes it.
class Canvas final : public Component {
public:
    static constexpr float Height = 1080, WorldHeight = 10, PlaneDistance = 100; // canvas units; world units; world units
    static constexpr float Lens = 5.7248104f; // degrees: the field of view that sees just that height at that distance

    Canvas();
    ~Canvas() override;
    static void Describe(Describer<Canvas>& type);

    int Order() const; // a canvas below another one has that one's until it gets its own

    void SetOrder(int order) { _order = order; }

    void SetCamera(Ref<Camera> camera); // gives it the lens, too

    Ref<Camera> DrawnBy() const { return _camera; }

    Vector2 Size() const;
    Vector2 PixelSize() const; // of what it is drawn on
    float PixelsPerUnit() const;
    static Canvas* Of(const Object& object); // nearest at or above

    // For the UI's own parts:
    static std::span<Canvas* const> Active(); // in the order in which they are drawn
    static void FitAll(); // to a screen or camera that has changed
    void Fit();
    Vector3 PixelToWorld(Vector2 pixels) const; // on its plane
    Vector2 WorldToPixel(Vector3 point) const; // from there
    Vector3 Eye() const;
    Matrix4 ToScreen() const; // from the world to the clip space
    void MarkTree(); // something below came, went, was switched or has another place among its siblings

    void OnPrepared() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnGone() override;

private:
    friend class Painter;
    const Canvas& Top() const; // the one that stands before the camera

    std::optional<int> _order;
    Ref<Camera> _camera;

    Vector2 _fittedPixels;
    Pose _fittedEye;
    bool _treeChanged = true;
    std::unique_ptr<CanvasDrawing> _drawing;
};

// A canvas without one takes no touch.
class PointerRaycaster final : public Component {
public:
    static void Describe(Describer<PointerRaycaster>& type);
};

// Fades, switches off or opens to the finger everything at and below its object. All groups above count together.
class AlphaGroup final : public Component {
public:
    static void Describe(Describer<AlphaGroup>& type);

    float Alpha() const { return _alpha; }

    void SetAlpha(float alpha);

    bool IsInteractable() const { return _isInteractable; }

    void SetInteractable(bool interactable) { _isInteractable = interactable; }

    bool BlocksPointer() const { return _blocksPointer; } // false: the finger reaches what lies behind

    void SetBlocksPointer(bool blocks) { _blocksPointer = blocks; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    float _alpha = 1;
    bool _isInteractable = true, _blocksPointer = true;
};

} // namespace Vantor::Platform
