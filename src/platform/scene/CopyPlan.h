#pragma once

#include "platform/scene/Object.h"

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// A tree laid out for copying: what there is to make, and where a reference inside it leads.
// Templates keep theirs: some are copied a thousand times in one frame.
class CopyPlan {
public:
    explicit CopyPlan(const Object& original);
    Object& Copy() const; // without parent, scene and hooks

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
