#pragma once

#include <string_view>

namespace Vantor {

// The analytics names of the first tutorial's steps. Not used in this city.
struct TutorialConstants {
    static constexpr std::string_view AllSteps[] = {
        "start", "easy_bandits_killed", "mini_boss_killed", "boss_killed", "escape_transport_entered", "escape_completed"};
};

} // namespace Vantor
