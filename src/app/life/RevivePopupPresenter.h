#pragma once

#include "app/life/UIRevivePopup.h"
#include "online/ads/IRewardedVideoService.h"

namespace Vantor {

// Offers to a player who was beaten that he gets up where he fell, for a video.
class RevivePopupPresenter final : public Owner {
public:
    explicit RevivePopupPresenter(UIRevivePopup& popup) : _popup(popup) {}

    RoutineOf<bool> RunRoutine(bool isKilledByBandit); // whether he took it; only who was killed by a bandit is asked

private:
    RoutineOf<bool> OfferRoutine();

    Ref<UIRevivePopup> _popup;
};

} // namespace Vantor
