#pragma once

#include "core/Core.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Rectangle.h"
#include "world/districts/CityAssets.h"

namespace Vantor {

// The icon of one city in a list of cities, with its lock, tick and outline. Not used in this city.
class UICityIcon final : public Component {
public:
    void Setup(const CityData* cityData, bool isUnlocked, bool hasCompleted); // null data hides the icon
    void AnimateUnlock(float time);
    void AnimateCompleted(float time);
    void AnimateZoomOut(float time);
    void AnimateOutline(bool activate);

    Rectangle& Root() const { return Rectangle::Of(*this); }

    static void Describe(Describer<UICityIcon>& type) {
        type.Fields<&UICityIcon::_cityImage, &UICityIcon::_tick, &UICityIcon::_lockImage, &UICityIcon::_backImage,
            &UICityIcon::_outlineImage, &UICityIcon::_lockedColor, &UICityIcon::_lockedColorOutline, &UICityIcon::_activeColorOutline>();
    }

private:
    Ref<Image> _cityImage, _tick, _lockImage, _backImage, _outlineImage;
    Color _lockedColor, _lockedColorOutline, _activeColorOutline;
};

} // namespace Vantor
