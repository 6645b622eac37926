/*
 * Makes the interface components known by name, so that content can create them and fill their
 * fields. The Describe functions pair names with members or with a getter and setter.
 * AddWidgetKinds registers the components, then the object keys and the sprite lookup, and last
 * the hook that handles joining objects; it has to run before content that uses these names is
 * read. The key readers turn a content node into calls on the object's Rectangle.
 */
#include "platform/ui/Kinds.h"

#include "platform/content/Content.h"
#include "platform/content/ObjectKeys.h"
#include "platform/data/Describe.h"
#include "platform/data/Reading.h"
#include "platform/device/Input.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Layout.h"
#include "platform/ui/SpriteConfig.h"

#include <algorithm>
#include <utility>

namespace Vantor::Platform {

void Rectangle::Describe(Describer<Rectangle>& type) {
    type.Field("AnchorMin", &Rectangle::_anchorMin)
        .Field("AnchorMax", &Rectangle::_anchorMax)
        .Field("Pivot", &Rectangle::_pivot)
        .Field("AnchoredPosition", &Rectangle::_anchoredPosition)
        .Field("SizeDelta", &Rectangle::_sizeDelta)
        .Field("Place", &Rectangle::_place); // lets a copy tell whether it was placed elsewhere
}

void Canvas::Describe(Describer<Canvas>& type) { type.Field("Order", &Canvas::_order).Field("Camera", &Canvas::_camera, true); }

void PointerRaycaster::Describe(Describer<PointerRaycaster>&) {}

void AlphaGroup::Describe(Describer<AlphaGroup>& type) {
    // Goes through SetAlpha instead of the bare member, so what the setter does on a change also
    // happens here.
    type.Property<&AlphaGroup::Alpha, &AlphaGroup::SetAlpha>() // which animations set
        .Field("Interactable", &AlphaGroup::_isInteractable)
        .Field("BlocksPointer", &AlphaGroup::_blocksPointer);
}

void LayoutElement::Describe(Describer<LayoutElement>& type) { type.Field("Wishes", &LayoutElement::_wishes); }

void LayoutGroup::Describe(Describer<LayoutGroup>& type) { type.Field("Rule", &LayoutGroup::_rule); }

void SizeFitter::Describe(Describer<SizeFitter>& type) { type.Field("Width", &SizeFitter::_width).Field("Height", &SizeFitter::_height); }

// The members are bound directly, without SetColor or SetMaterial. Derived kinds add these names
// to their own with Base<Graphic>.
void Graphic::Describe(Describer<Graphic>& type) {
    type.Field("Color", &Graphic::_color).Field("TakesPointer", &Graphic::_takesPointer).Field("Material", &Graphic::_material, true);
}

void HitArea::Describe(Describer<HitArea>& type) { type.Base<Graphic>(); }

void Image::Describe(Describer<Image>& type) {
    type.Field("Sprite", &Image::_sprite, true).Field("Filled", &Image::_filled).Field("Direction", &Image::_direction).Base<Graphic>();
}

// The image is not among the named fields; code hands it over with SetImage.
void CameraImage::Describe(Describer<CameraImage>& type) { type.Base<Graphic>(); }

void Polyline::Describe(Describer<Polyline>& type) {
    type.Field("Points", &Polyline::Points).Field("Width", &Polyline::Width).Base<Graphic>();
}

void Mask::Describe(Describer<Mask>& type) { type.Field("Kind", &Mask::Kind); }

// The parsed letters and their flag are left out, as Letters() makes them from the fields named
// here.
void Label::Describe(Describer<Label>& type) {
    type.Field("Text", &Label::_text)
        .Field("FontSize", &Label::_fontSize)
        .Field("Font", &Label::_font)
        .Field("Align", &Label::_align)
        .Field("Pictures", &Label::_pictures)
        .Field("VisibleCharacters", &Label::_visibleCharacters)
        .Base<Graphic>();
}

// Button, CheckBox, Slider, TextField and ScrollView take this field over through Base<Control>.
void Control::Describe(Describer<Control>& type) { type.Field("Interactable", &Control::_isInteractable); }

void Button::Describe(Describer<Button>& type) { type.Field("Clicked", &Button::Clicked).Base<Control>(); }

void CheckBox::Describe(Describer<CheckBox>& type) {
    type.Field("On", &CheckBox::_isOn).Field("Mark", &CheckBox::_mark, true).Field("Changed", &CheckBox::Changed).Base<Control>();
}

void Slider::Describe(Describer<Slider>& type) {
    type.Field("Min", &Slider::Min)
        .Field("Max", &Slider::Max)
        .Field("Value", &Slider::_value)
        .Field("WholeNumbers", &Slider::WholeNumbers)
        .Field("Bar", &Slider::_bar, true)
        .Field("Handle", &Slider::_handle, true)
        .Field("Changed", &Slider::Changed)
        .Base<Control>();
}

void TextField::Describe(Describer<TextField>& type) {
    type.Field("Text", &TextField::_text)
        .Field("Placeholder", &TextField::Placeholder)
        .Field("Line", &TextField::_line, true)
        .Field("Changed", &TextField::Changed)
        .Field("Submitted", &TextField::Submitted)
        .Base<Control>();
}

void ScrollView::Describe(Describer<ScrollView>& type) {
    type.Field("Content", &ScrollView::Content)
        .Field("Viewport", &ScrollView::Viewport)
        .Field("Horizontal", &ScrollView::Horizontal)
        .Field("Vertical", &ScrollView::Vertical)
        .Base<Control>();
}

namespace {

// Shares of the width and height, counted from the lower left, so the top is 1.
constexpr std::pair<std::string_view, Vector2> Corners[] = {
    {"bottom_left", {0, 0}},
    {"bottom", {0.5f, 0}},
    {"bottom_right", {1, 0}},
    {"left", {0, 0.5f}},
    {"center", {0.5f, 0.5f}},
    {"right", {1, 0.5f}},
    {"top_left", {0, 1}},
    {"top", {0.5f, 1}},
    {"top_right", {1, 1}},
};

// The result points into the constant table and so stays valid; null means that the value is none
// of these words.
const Vector2* CornerOf(const Node& value) {
    const auto* found = std::ranges::find_if(Corners, [&](const auto& corner) { return value.IsWord(corner.first); });
    return found == std::end(Corners) ? nullptr : &found->second;
}

Vector2 VectorOf(const Node& value, Reading& reading) {
    Vector2 read;
    Described<Vector2>().Read(&read, value, reading);
    return read;
}

// Follows the pointer without a test and so depends on the check that AddKeys registers with the
// key, which accepts only words from the table. Both anchors land on the same point.
void ReadAt(Object& object, const Node& value, Reading&) { object.Get<Rectangle>().SetAnchors(*CornerOf(value), *CornerOf(value)); }

void ReadOffset(Object& object, const Node& value, Reading& reading) {
    object.Get<Rectangle>().SetAnchoredPosition(VectorOf(value, reading));
}

void ReadSize(Object& object, const Node& value, Reading& reading) { object.Get<Rectangle>().SetSizeDelta(VectorOf(value, reading)); }

void ReadFill(Object& object, const Node& value, Reading& reading) { // true, or the margins
    auto& place = object.Get<Rectangle>();
    place.Stretch();
    // Each margin counts on both sides, hence -2: margins of 20 and 10 give a size delta of -40
    // and -20. The word true leaves the rectangle as Stretch made it.
    if (!value.IsWord("true")) place.SetSizeDelta(VectorOf(value, reading) * -2);
}

void AddKeys() {
    std::vector<const Type*> place{&TypeOf<Rectangle>()};
    AddObjectKey({"at", place, ReadAt, [](const Node& value) { return CornerOf(value) != nullptr; }});
    AddObjectKey({"offset", place, ReadOffset});
    AddObjectKey({"size", place, ReadSize});
    AddObjectKey({"fill", place, ReadFill});
    // The const is cast away because a shared_ptr<void> cannot be made from a pointer to const;
    // Image holds its sprite as const again.
    AddResource(
        TypeOf<Sprite>(), [](std::string_view name) -> std::shared_ptr<void> { return std::const_pointer_cast<Sprite>(FindSprite(name)); });
}

// The object must have a parent by the time this runs, as the pointer is followed untested. Under
// a parent with neither Rectangle nor Canvas nothing is added, so objects outside the interface
// stay as they are.
void GiveRectangles(Object& top) {
    const Object& parent = *top.Parent();
    if (parent.Find<Rectangle>() || parent.Find<Canvas>()) Rectangle::AddToAll(top);
}

} // namespace

void AddWidgetKinds() {
    // Graphic and Control are not listed, as they are bases and get described through the kinds
    // derived from them.
    AddKinds<Component, Rectangle, Canvas, PointerRaycaster, AlphaGroup, LayoutElement, LayoutGroup, SizeFitter, HitArea, Image,
        CameraImage, Polyline, Mask, Label, Button, CheckBox, Slider, TextField, ScrollView>();
    AddKinds<Content, SpriteConfig>();
    AddKeys();
    Object::Joined = GiveRectangles;
}

} // namespace Vantor::Platform
