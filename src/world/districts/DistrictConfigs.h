#pragma once

#include "core/Core.h"
#include "core/persistence/GangType.h"
#include "platform/content/Content.h"

#include <string>
#include <vector>

namespace Vantor {

// The title, owner and respect of each district.
struct DistrictConfigs {
    struct IdBinding {
        std::string DistrictId;
        int RespectAmount = 0; // awarded for capturing the district
        std::string Title;
        Vantor::GangType GangType = Vantor::GangType::None; // the owner before the player captures it
        int UnlockChapter = 0;
        std::string BossFight; // the one-time segment in which its boss is beaten; the world map crosses out the boss's head
    };

    std::vector<IdBinding> IdBindings;
    std::string LanceRazorWords; // shown on the world map while the Razors' share grows

    const IdBinding& GetIdBinding(std::string_view districtId) const;
};

void Check(const DistrictConfigs& config, Problems& problems);

} // namespace Vantor
