#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

namespace Vantor {

enum class StatusType { Air, Reload };

// Floats above the player and shows the remaining breath or the progress of a reload.
class StatusBar final : public Component {
public:
    void ChangeProgress(float amount, StatusType statusType); // 0 to 1

    void OnPrepared() override;
    void OnStarted() override;
    void OnLateFrame() override;

    static void Describe(Describer<StatusBar>& type) { type.Fields<&StatusBar::_fill, &StatusBar::_airColor, &StatusBar::_reloadColor>(); }

private:
    Ref<SpriteRenderer> _fill;
    Color _airColor, _reloadColor;

    Ref<Object> _root; // the root bone, which sinks while swimming
    Vector3 _deltaPosition; // of the bar from the root bone
    bool _isShown = false, _shownAir = false, _shownReload = false;
};

} // namespace Vantor
