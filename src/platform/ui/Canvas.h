#pragma once

#include "platform/look/Camera.h"
#include "platform/ui/Rectangle.h"

#include <memory>
#include <optional>
#include <span>

namespace Vantor::Platform {

struct CanvasDrawing;

// The root of a tree of images, labels and controls. It stands before its camera and fills the view: 1080 canvas units or 10 world units
// high, and as wide as the screen's aspect ratio makes it.
class Canvas final : public Component {
public:
    static constexpr float Height = 1080, WorldHeight = 10, PlaneDistance = 100; // canvas units; world units; world units
    static constexpr float Lens = 5.7248104f; // degrees: the field of view that sees just that height at that distance

    Canvas();
    ~Canvas() override;
    static void Describe(Describer<Canvas>& type);

    int Order() const; // a nested canvas uses its parent's order until it gets its own

    void SetOrder(int order) { _order = order; }

    void SetCamera(Ref<Camera> camera); // also sets the camera's field of view to Lens

    Ref<Camera> DrawnBy() const { return _camera; }

    Vector2 Size() const;
    Vector2 PixelSize() const; // of the screen or image that it is drawn on
    float PixelsPerUnit() const;
    static Canvas* Of(const Object& object); // the nearest canvas at or above the object

    // Internal to the UI:
    static std::span<Canvas* const> Active(); // in the order in which they are drawn
    static void FitAll(); // refits all canvases whose screen or camera has changed
    void Fit();
    Vector3 PixelToWorld(Vector2 pixels) const; // a point on the canvas's plane
    Vector2 WorldToPixel(Vector3 point) const;
    Vector3 Eye() const;
    Matrix4 ToScreen() const; // from the world to the clip space
    void MarkTree(); // call it when a descendant is added, removed, switched or reordered

    void OnPrepared() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Painter;
    const Canvas& Top() const; // the outermost canvas

    std::optional<int> _order;
    Ref<Camera> _camera;

    Vector2 _fittedPixels;
    Pose _fittedEye;
    bool _treeChanged = true;
    std::unique_ptr<CanvasDrawing> _drawing;
};

// The base of what is drawn in the world, or between the images of a canvas if it lies on one: renderers and particle effects.
class Visible : public Component {
public:
    bool IsOnCanvas() const { return _isOnCanvas; } // then no other camera draws it

    void OnRegrouped() override;

private:
    bool _isOnCanvas = false;
};

// Lets the canvas on its object receive touches.
class PointerRaycaster final : public Component {
public:
    static void Describe(Describer<PointerRaycaster>& type);
};

// Sets opacity, interactability and touch blocking for its object and all children. Nested groups combine.
class AlphaGroup final : public Component {
public:
    static void Describe(Describer<AlphaGroup>& type);

    float Alpha() const { return _alpha; }

    void SetAlpha(float alpha);

    bool IsInteractable() const { return _isInteractable; }

    void SetInteractable(bool interactable) { _isInteractable = interactable; }

    bool BlocksPointer() const { return _blocksPointer; } // false: touches pass through

    void SetBlocksPointer(bool blocks) { _blocksPointer = blocks; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    float _alpha = 1;
    bool _isInteractable = true, _blocksPointer = true;
};

} // namespace Vantor::Platform
