#pragma once

#include "core/Core.h"
#include "core/utility/Layers.h"
#include "platform/scene/Object.h"

#include <utility>

namespace Vantor {

// Something that must not hide the player from the camera. It is found by the meshes below it, so eaves and awnings count too.
class IHiddenObject : public Component {
public:
    virtual void Show() = 0;
    virtual void Hide() = 0;
};

// What hangs on a house, such as a sign. It vanishes while the house is see-through, unless the player needs it, as a door.
class HouseDetail final : public Component {
public:
    float VisibilityOnGlass() const { return _visibilityOnGlass; }

    static void Describe(Describer<HouseDetail>& type) { type.Fields<&HouseDetail::_visibilityOnGlass>(); }

private:
    float _visibilityOnGlass = 0;
};

enum class Seen { Not, AsGlass, Fully };
constexpr float ClearGlass = 0.06f;
void SetSeen(Object& thing, Seen how, float glass = ClearGlass); // with its children

// A house or a wall turns see-through as a whole. A lamp post, a tree or a flag vanishes: its ghost would only be a smudge. But a prop
// with its own glass stays visible: a phone box stops the player.
class CameraHiddenObject final : public IHiddenObject {
public:
    void Show() override { SetSeen(GetObject(), Seen::Fully); }

    void Hide() override;

    static void Describe(Describer<CameraHiddenObject>& type) { type.Fields<&CameraHiddenObject::_glass>(); }

private:
    float _glass = ClearGlass; // what stays visible; more for what players would run into, such as a fence
};

// A room. Some renderers turn see-through, and the rest become invisible, such as pictures on a wall.
class RoomHiddenObjects final : public IHiddenObject {
public:
    void Show() override { SetHidden(false); }

    void Hide() override { SetHidden(true); }

    static void Describe(Describer<RoomHiddenObjects>& type) {
        type.Fields<&RoomHiddenObjects::_transparentRenderers, &RoomHiddenObjects::_hiddenRenderers>();
    }

private:
    void SetHidden(bool isHidden);

    Ref<Object> _transparentRenderers, _hiddenRenderers; // each includes its children
};

} // namespace Vantor
