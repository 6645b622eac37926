#pragma once

#include "platform/look/Camera.h"
#include "platform/look/Material.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Cut.h"
#include "platform/ui/Rectangle.h"
#include "platform/ui/RichText.h"
#include "platform/ui/TextShape.h"

#include <array>
#include <climits>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

// The base of everything that is drawn on a canvas and can be touched. While disabled it is not drawn, but keeps its place.
class Graphic : public Component {
public:
    static void Describe(Describer<Graphic>& type);

    Color GetColor() const { return _color; }

    void SetColor(Color color);

    void SetRgb(Color color) { SetColor(color.WithAlpha(_color.a)); } // keeps the alpha

    float Alpha() const { return _color.a; }

    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }

    bool TakesPointer() const { return _takesPointer; }

    void SetTakesPointer(bool takes) { _takesPointer = takes; }

    Material& OwnMaterial(); // a copy on the first call
    void SetMaterial(std::shared_ptr<Material> material);

    const std::shared_ptr<Material>& GetMaterial() const { return _material; }

    void MarkChanged(); // its triangles are rebuilt before the next drawing
    Function<void(std::vector<UiVertex>&)> OnBuild; // may rewrite the triangles

    // Internal to the UI:
    virtual float WantedWidth() const { return 0; } // in a layout

    virtual float WantedHeight() const { return 0; } // at its present width

    void MarkMoved(); // keeps its triangles, but transforms them again
    static void MarkBelow(const Object& object); // marks all graphics below, after a change of opacity or mask

    // Overrides must call these too.
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    virtual void Build(std::vector<UiVertex>&) const {}

    virtual RenderImage* ShownImage() const { return nullptr; }

    virtual bool IsText() const { return false; } // text materials only set outline and shadow, not the shader

    Rect Place() const; // its rectangle, in its own frame

private:
    friend class Painter;
    Color _color{1, 1, 1, 1};
    bool _takesPointer = true, _ownsMaterial = false;
    std::shared_ptr<Material> _material;

    // The cache of its last drawing.
    std::vector<UiVertex> _triangles;
    bool _isStale = true, _isWaiting = false;
    uint32_t _turn = 0, _first = 0, _capacity = 0; // its range in the canvas's vertices, valid for that assembly
    Ref<Canvas> _canvas;
};

// An invisible area that takes touches.
class HitArea final : public Graphic {
public:
    static void Describe(Describer<HitArea>& type);
};

// A sprite, or a plain rectangle without one.
class Image : public Graphic {
public:
    static void Describe(Describer<Image>& type);

    std::shared_ptr<const Sprite> GetSprite() const { return _sprite; }

    void SetSprite(std::shared_ptr<const Sprite> sprite);

    float Filled() const { return _filled; } // the share that shows, 0 to 1

    void SetFilled(float fraction);

    FillFrom Direction() const { return _direction; }

    void SetDirection(FillFrom from);
    void SetNativeSize(); // resizes it to the sprite's size

    float WantedWidth() const override;
    float WantedHeight() const override;

protected:
    void Build(std::vector<UiVertex>& into) const override;

private:
    std::shared_ptr<const Sprite> _sprite;
    float _filled = 1;
    FillFrom _direction = FillFrom::Left;
};

// Shows a RenderImage. Without one it draws nothing.
class CameraImage final : public Graphic {
public:
    static void Describe(Describer<CameraImage>& type);
    void SetImage(std::shared_ptr<RenderImage> image);

protected:
    void Build(std::vector<UiVertex>& into) const override;

    RenderImage* ShownImage() const override { return _image.get(); }

private:
    std::shared_ptr<RenderImage> _image;
};

// A line through points in its rectangle's frame. Call MarkChanged after changing them.
class Polyline final : public Graphic {
public:
    static void Describe(Describer<Polyline>& type);
    std::vector<Vector2> Points;
    float Width = 8;

protected:
    void Build(std::vector<UiVertex>& into) const override;
};

enum class ClipKind : uint8_t { Rectangle, Stencil }; // Stencil also clips to the round corners of its image's sprite

// Clips its children to its rectangle. Clipped parts take no touches.
class Mask final : public Component {
public:
    static void Describe(Describer<Mask>& type);
    ClipKind Kind = ClipKind::Rectangle;

    void OnEnabled() override { Graphic::MarkBelow(GetObject()); }

    void OnDisabled() override { Graphic::MarkBelow(GetObject()); }
};

// A text with tags (RichText.h), wrapped at the width of its rectangle. By default it takes no touches.
// A material of the family Text gives it an outline and a shadow (look/MaterialConfig.h).
class Label : public Graphic {
public:
    Label() { SetTakesPointer(false); }

    static void Describe(Describer<Label>& type);

    std::string_view Text() const { return _text; }

    void SetText(std::string_view text);

    float FontSize() const { return _fontSize; }

    void SetFontSize(float units);

    int VisibleCharacters() const { return _visibleCharacters; }

    void SetVisibleCharacters(int count); // a count beyond the length shows all
    std::string Plain() const; // without tags
    Vector2 PreferredSize(float width = 0) const; // 0: lines break only where the text says so

    float WantedWidth() const override { return PreferredSize().x; }

    float WantedHeight() const override { return PreferredSize(Place().Size.x).y; }

protected:
    void Build(std::vector<UiVertex>& into) const override;

    bool IsText() const override { return true; }

private:
    const std::vector<Letter>& Letters() const;
    size_t ShownEnd() const;
    void Renew();

    std::string _text;
    float _fontSize = 36;
    int _visibleCharacters = INT_MAX;
    Typeface _font = Typeface::Heavy;
    Vector2 _align{0, 0.5f}; // (0, 1): the upper left corner
    SpriteList _pictures; // what its sprite tags show
    mutable std::vector<Letter> _letters; // parsed on demand
    mutable bool _isRead = false;
};

} // namespace Vantor::Platform
