#pragma once

#include "core/Core.h"
#include "core/persistence/Rarity.h"
#include "platform/base/Tables.h"
#include "platform/content/Content.h"
#include "platform/data/Enums.h"
#include "platform/math/Math.h"

namespace Vantor {

inline constexpr Color ZeroColor{0, 0, 0, 0}; // returned for a rarity without an entry

// The colors by which all cards, buttons and loot show how rare a thing is: `Content::Only<RarityColors>()`.
struct RarityColors {
    struct Shades {
        Color Normal = ZeroColor, Light = ZeroColor, Dark = ZeroColor;
    };

    OrderedMap<Rarity, Shades> Of;

    static Shades Get(Rarity rarity) { return Content::Only<RarityColors>().Of.ValueOr(rarity); }
};

inline void Check(const RarityColors& colors, Problems& problems) {
    for (auto [rarity, name] : MembersOf<Rarity>())
        if (!colors.Of.Contains(rarity)) problems.Add("Of", "lacks " + std::string(name));
}

} // namespace Vantor
