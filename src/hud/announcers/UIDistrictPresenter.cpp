/*
 * Fills in the icon and title, then plays one fade on the alpha group, which Stop can cut short.
 */
#include "hud/announcers/UIDistrictPresenter.h"

#include "hud/minimap/GangAssets.h"
#include "platform/content/Content.h"
#include "platform/tweens/Movement.h"

namespace Vantor {

void UIDistrictPresenter::Init(GangType gangType, std::string_view title) {
    // A gang with no icon sprite gets a null sprite.
    _gangIcon->SetSprite(Content::Only<GangAssets>().GangBindings.Get(gangType).IconSprite.value_or(nullptr));
    _title->SetText(title);
}

Routine UIDistrictPresenter::ShowRoutine() {
    constexpr float fade = 1, rest = 1; // seconds
    SetActive(true);
    _canvasGroup->SetAlpha(0);
    // One second in, one at rest and one out make three in all.
    _sequence = Sequence(*_canvasGroup).Append(FadeTo(*_canvasGroup, 1, fade)).Interval(rest).Append(FadeTo(*_canvasGroup, 0, fade));
    co_await _sequence;
    SetActive(false);
}

void UIDistrictPresenter::Stop() {
    _sequence.Kill();
    _canvasGroup->SetAlpha(0);
}

} // namespace Vantor
