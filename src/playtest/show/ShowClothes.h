#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/look/Material.h"
#include "platform/scene/Object.h"

#include <memory>

namespace Vantor {

// Colors an unclothed person by replacing the body's top and legs materials.
class ShowClothes final : public Component {
public:
    void OnStarted() override;

    static void Describe(Describer<ShowClothes>& type) { type.Fields<&ShowClothes::_top, &ShowClothes::_legs>(); }

private:
    std::shared_ptr<Material> _top, _legs;
};

} // namespace Vantor
