#pragma once

#include "platform/data/Type.h"
#include "platform/navigation/Baking.h"
#include "platform/scene/Object.h"

#include <cstdint>
#include <memory>

namespace Vantor::Platform {

// Provides a level's navigation mesh. Each level has one, which covers all its parts, loaded or not.
class NavSurface : public Component {
public:
    void SetMesh(std::shared_ptr<const BakedMesh> mesh);

    static void Describe(Describer<NavSurface>&) {}

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Join();

    std::shared_ptr<const BakedMesh> _mesh;
};

// Tells the bake which area the colliders on this object and its children are. On a renderer without a collider, such as a street laid on
// the terrain, it sets the area of the ground that the renderer covers.
class NavArea : public Component {
public:
    uint8_t Area = 0;

    static void Describe(Describer<NavArea>& type);
};

} // namespace Vantor::Platform
