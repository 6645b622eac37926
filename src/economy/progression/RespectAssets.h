#pragma once

#include "core/Core.h"
#include "economy/progression/RespectConfig.h"
#include "platform/content/Content.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {
struct Sprite;
}

namespace Vantor {

// The title and icons of each respect rank.
struct RespectAssets {
    struct RankBinding {
        std::string Title;
        std::string ShortTitle; // not used in this city
        std::shared_ptr<const Sprite> EnabledIconSprite;
        std::shared_ptr<const Sprite> DisabledIconSprite; // not used in this city
        std::shared_ptr<const Sprite> StrokeSprite; // not used in this city
    };

    std::vector<RankBinding> RankBindings; // by rank
};

inline void Check(const RespectAssets& assets, Problems& problems) {
    for (const RespectConfig* config : Content::All<RespectConfig>())
        if (assets.RankBindings.size() <= config->AmountsPerRank.size())
            problems.Add("RankBindings", "needs one more than there are ranks");
}

} // namespace Vantor
