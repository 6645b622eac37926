#pragma once

#include "app/life/UIRevivePopup.h"
#include "online/ads/IRewardedVideoService.h"

namespace Vantor {

// Offers a dead player a revival on the spot for watching a video.
class RevivePopupPresenter final : public Owner {
public:
    explicit RevivePopupPresenter(UIRevivePopup& popup) : _popup(popup) {}

    RoutineOf<bool> RunRoutine(bool isKilledByBandit); // true: accepted; offered only after a death by a bandit

private:
    RoutineOf<bool> OfferRoutine();

    Ref<UIRevivePopup> _popup;
};

} // namespace Vantor
