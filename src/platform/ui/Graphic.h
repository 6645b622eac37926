#pragma once

#include "platform/ui/Rectangle.h"
#include "platform/view/Camera.h"
#include "platform/view/Material.h"

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

struct UiVertex {
    Vector2 Position;
    Color Tint;
    std::array<Vector2, 4> Uv;
};

class Graphic : public Component {
public:
    Color GetColor() const;
    void SetColor(Color color);
    void SetRgb(Color color);
    float Alpha() const;
    void SetAlpha(float alpha); // SetRgb keeps the alpha
    bool TakesPointer() const;
    void SetTakesPointer(bool takes);
    Material& OwnMaterial();
    void SetMaterial(std::shared_ptr<Material> material);
    void MarkChanged();
    std::function<void(std::vector<UiVertex>&)> OnBuild; // may rewrite the triangles
};

class HitArea : public Graphic {}; // draws nothing, takes the pointer
enum class FillFrom : uint8_t { Left, Right, Bottom, Top, Clockwise, CounterClockwise };

class Image : public Graphic {
public:
    std::shared_ptr<const Sprite> GetSprite() const;
    void SetSprite(std::shared_ptr<const Sprite> sprite);
    float Filled() const;
    void SetFilled(float fraction);
    FillFrom Direction() const;
    void SetDirection(FillFrom from);
    void SetNativeSize();
};

class CameraImage : public Graphic {
public:
    void SetImage(std::shared_ptr<RenderImage> image);
}; // none: draws nothing

class Polyline : public Graphic {
public:
    std::vector<Vector2> Points;
    float Width = 8;
}; // MarkChanged after writing
enum class ClipKind : uint8_t { Rectangle, Stencil };

class Mask : public Component {
public:
    ClipKind Kind = ClipKind::Rectangle;
};

class Label : public Graphic {
public:
    const std::string& Text() const;
    void SetText(std::string_view text);
    float FontSize() const;
    void SetFontSize(float units);
    int VisibleCharacters() const;
    void SetVisibleCharacters(int count);
    int Characters() const;
    std::string Plain() const; // without tags
    Vector2 PreferredSize(float width = 0) const; // 0: lines break only where the text says so
};

} // namespace Vantor::Platform
