#pragma once

#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

#include <vector>

namespace Vantor {

// A finger that shows, again and again, where to drag. Not used in this city.
class UIDragTooltip final : public UIElement {
public:
    void SetActive(bool isActive);

    void OnPrepared() override;
    void OnCreated() override;

    static void Describe(Describer<UIDragTooltip>& type) {
        type.Fields<&UIDragTooltip::_canvasGroup, &UIDragTooltip::_finger, &UIDragTooltip::_dragText, &UIDragTooltip::_pathObjects,
            &UIDragTooltip::_fingerAnimationTime, &UIDragTooltip::_textOpacity, &UIDragTooltip::_textAnimationTime>();
    }

private:
    void Reset();

    Ref<AlphaGroup> _canvasGroup;
    Ref<Rectangle> _finger;
    Ref<Label> _dragText;
    std::vector<Ref<Rectangle>> _pathObjects; // the finger goes along them
    float _fingerAnimationTime = 2, _textAnimationTime = 2; // seconds
    float _textOpacity = 0.5f; // at its faintest

    Vector3 _fingerLocalPositionBackup;
    Color _dragTextColorBackup;
};

} // namespace Vantor
