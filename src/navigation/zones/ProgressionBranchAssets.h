/*
 * Maps each branch to its icons, colours and prefabs, so that callers look up a look by branch
 * instead of naming assets themselves. The records point to prefabs but do not own them.
 */
#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/look/Material.h"
#include "units/feedback/OutlinesPack.h"

#include <memory>

namespace Vantor {

class AttractionFx;
class MinimapIcon;
class SpriteLockView;
class SuckZone;

// The looks of the three branches of side work.
struct ProgressionBranchAssets {
    struct BranchBinding {
        std::shared_ptr<const Sprite> AttractionIcon, DifficultyEnabledIcon, DifficultyDisabledIcon, BackIcon;
        Color NameColor, DoorColor;
        // The type needs its namespace here because the member has the same name and would hide
        // it.
        const Vantor::MinimapIcon* MinimapIcon = nullptr;
        const Vantor::AttractionFx* AttractionFx = nullptr;
        // SuckZoneService dereferences this when it creates a zone for a branch, so it must be set
        // for such a branch.
        const Vantor::SuckZone* SuckZone = nullptr;
        const SpriteLockView* LockView = nullptr;
    };

    std::shared_ptr<const Sprite> ExitIcon;
    const SpriteLockView* WhiteLockView = nullptr;
    OrderedMap<ProgressionBranch, BranchBinding> BranchBindings;

    const BranchBinding& GetBranchBinding(ProgressionBranch branch) const { return BranchBindings.Get(branch); }

    const std::shared_ptr<const Sprite>& GetDifficultyIcon(ProgressionBranch branch, bool isEnabled) const { // not used in this city
        return isEnabled ? GetBranchBinding(branch).DifficultyEnabledIcon : GetBranchBinding(branch).DifficultyDisabledIcon;
    }
};

} // namespace Vantor
