#pragma once

#include "platform/scene/Object.h"

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// A prepared plan for cloning an object tree: what to create, and where the references inside it point.
// Templates cache their plan, since some are cloned a thousand times in one frame.
class CopyPlan {
public:
    explicit CopyPlan(const Object& original);
    Object& Copy() const; // the copy has no parent or scene, and gets no hooks yet

    static Object& CopyOf(const Object& original);
    static Object& Place(Object& copy, const Pose* pose, Object* parent, SceneState* sceneOfRoots);

private:
    struct Node {
        const Object* Original;
        int Parent;
    };

    struct Part {
        const Component* Original;
        int Node;
    };

    void Add(const Object& object, int parent);

    std::vector<Node> _nodes; // parents first
    std::vector<Part> _parts;
    std::vector<std::pair<const Owner*, int>> _places; // by address: of each node, then of each part
};

} // namespace Vantor::Platform
