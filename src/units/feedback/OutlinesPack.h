#pragma once

#include "navigation/NavigationType.h"
#include "platform/base/Tables.h"

#include <memory>

namespace Vantor::Platform {
class Material;
}

namespace Vantor {

enum class ProgressionBranch { Crime, Theft, Job };

// Outlines mean "this one". Their color tells why.
struct OutlinesPack {
    using Outline = std::shared_ptr<Platform::Material>;

    struct ObjectOutlines {
        Outline Default;
        OrderedMap<NavigationType, Outline> ByNavigationType;
        OrderedMap<ProgressionBranch, Outline> ByBranch;

        const Outline& Get(NavigationType type) const {
            const Outline* found = ByNavigationType.Find(type);
            return found ? *found : Default;
        }

        const Outline& Get(ProgressionBranch branch) const {
            const Outline* found = ByBranch.Find(branch);
            return found ? *found : Default;
        }
    };

    ObjectOutlines Cars, Characters, Piles;
    Outline BuildingObject, TutorialBuildingObject;
};

} // namespace Vantor
