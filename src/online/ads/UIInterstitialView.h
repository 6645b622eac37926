#pragma once

#include "core/persistence/ResourceType.h"
#include "platform/time/Routine.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

#include <optional>

namespace Vantor {

// Counts down to an interstitial and shows what the player gets for it.
class UIInterstitialView final : public UIElement {
public:
    Routine Show(std::optional<ResourceAmount> reward); // ends when the time is up

    void Hide() { SetActive(false); }

    void OnCreated() override { Hide(); }

    static void Describe(Describer<UIInterstitialView>& type) {
        using View = UIInterstitialView;
        type.Fields<&View::_text, &View::_rewardCount, &View::_fill, &View::_rewardIcon>();
    }

private:
    Ref<Label> _text, _rewardCount;
    Ref<Image> _fill, _rewardIcon;
};

} // namespace Vantor
