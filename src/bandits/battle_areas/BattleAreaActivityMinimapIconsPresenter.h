#pragma once

#include "bandits/battle_areas/IBattleAreaHandler.h"
#include "bandits/spawning/BanditHandles.h"
#include "core/Core.h"
#include "platform/base/Tables.h"

namespace Vantor {

class MinimapIcon;

// Marks each activity that has bandits with its gang's icon on the minimap, except the one that the player stands in. BanditsNpcService
// drives it; it does nothing until it is enabled.
class BattleAreaActivityMinimapIconsPresenter final : public Owner, public IBattleAreaHandler {
public:
    void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; }

    void SetIconShowing(BattleAreaActivityHandle activityHandle, bool isShowing);
    void SetIconsBouncing(bool isBouncing);

    const OrderedMap<BattleAreaActivityHandle, Ref<MinimapIcon>>& Icons() const { return _minimapIcons; }

    void Enter(BattleArea& area) override;
    void Exit(BattleArea& area) override;

private:
    static MinimapIcon* TryInstantiateMinimapIcon(BattleAreaActivityHandle activityHandle);

    OrderedMap<BattleAreaActivityHandle, Ref<MinimapIcon>> _minimapIcons;
    BattleAreaActivityHandle _enteredActivity{};
    bool _isEnabled = false;
};

} // namespace Vantor
