#pragma once

#include "platform/navigation/NavMesh.h"

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class NavAgent;
class NavSurface;

// The current level's navigation mesh, with its obstacles and agents.
class Ground {
public:
    static Ground& Get();

    NavMesh* Mesh() const { return _mesh.get(); } // null if the level has none

    uint32_t Version() const { return _version; } // changes with each new mesh

    void Open(const NavSurface& surface, std::shared_ptr<const BakedMesh> mesh);
    void Close(const NavSurface& surface);

    void Add(NavObstacle& obstacle);
    void Remove(NavObstacle& obstacle);
    void Look(NavObstacle& obstacle); // call it when the obstacle has moved

    void Add(NavAgent& agent) { _agents.push_back(&agent); }

    void Remove(NavAgent& agent) { std::erase(_agents, &agent); }

    void Renew(); // at the start of a frame
    void Step(); // in each physics step

    static inline std::vector<std::string_view> AreaNames; // survive a platform reset, like the layer names

private:
    void Renew(NavObstacle& obstacle);

    const NavSurface* _surface = nullptr;
    std::unique_ptr<NavMesh> _mesh;
    uint32_t _version = 0;
    bool _isNew = false;
    std::vector<NavObstacle*> _obstacles, _waiting; // all of them; those that have moved
    std::vector<NavAgent*> _agents;
};

} // namespace Vantor::Platform
