#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/view/Renderers.h"

#include <vector>

namespace Vantor {

// A cheap stand-in for objects of another part, shown from afar while that part is inactive. Not used in this city.
class OtherSceneFakeObject final : public Component {
public:
    std::vector<Ref<Renderer>> Renderers;

    static void Describe(Describer<OtherSceneFakeObject>& type) { type.Fields<&OtherSceneFakeObject::Renderers>(); }
};

} // namespace Vantor
