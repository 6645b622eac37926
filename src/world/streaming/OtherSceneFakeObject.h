#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/view/Renderers.h"

#include <vector>

namespace Vantor {

// A cheap picture of what stands in another part, seen from afar while that part sleeps.
class OtherSceneFakeObject final : public Component {
public:
    std::vector<Ref<Renderer>> Renderers;

    static void Describe(Describer<OtherSceneFakeObject>& type) { type.Fields<&OtherSceneFakeObject::Renderers>(); }
};

} // namespace Vantor
