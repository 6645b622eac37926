#pragma once

#include "platform/base/Tables.h"
#include "units/feedback/NavigationType.h"

#include <memory>

namespace Vantor::Platform {
class Material;
}

namespace Vantor {

enum class ProgressionBranch { Crime, Theft, Job };

// The outline materials that mark a target. The color shows why it is marked.
struct OutlinesPack {
    using Outline = std::shared_ptr<Platform::Material>;

    struct ObjectOutlines {
        Outline Default;
        OrderedMap<NavigationType, Outline> ByNavigationType;
        OrderedMap<ProgressionBranch, Outline> ByBranch;

        Outline Get(NavigationType type) const { return ByNavigationType.ValueOr(type, Default); }

        Outline Get(ProgressionBranch branch) const { return ByBranch.ValueOr(branch, Default); }
    };

    ObjectOutlines Cars, Characters;
    ObjectOutlines Piles; // not used in this city
    Outline BuildingObject, TutorialBuildingObject;
};

} // namespace Vantor
