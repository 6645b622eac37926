/*
 * Init supplies the content, ShowRoutine activates the object and runs the fade, and Stop ends the
 * fade early through the tween that both share.
 */
#pragma once

#include "core/persistence/GangType.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

#include <string_view>

namespace Vantor {

// Fades a district's name and its gang's icon in and out.
class UIDistrictPresenter final : public UIElement {
public:
    void Init(GangType gangType, std::string_view title);
    Routine ShowRoutine();
    void Stop();

    // Stays inactive until ShowRoutine activates it.
    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<UIDistrictPresenter>& type) {
        type.Fields<&UIDistrictPresenter::_canvasGroup, &UIDistrictPresenter::_gangIcon, &UIDistrictPresenter::_title>();
    }

private:
    Ref<AlphaGroup> _canvasGroup;
    Ref<Image> _gangIcon;
    Ref<Label> _title;
    // ShowRoutine stores the running fade here so that Stop can kill it.
    Tween _sequence;
};

} // namespace Vantor
