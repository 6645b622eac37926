#pragma once

#include "platform/navigation/NavMesh.h"

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class NavAgent;
class NavSurface;

// The ground of the level in play, the obstacles on it, and who walks there.
class Ground {
public:
    static Ground& Get();

    NavMesh* Mesh() const { return _mesh.get(); } // none: no level with one is in play

    uint32_t Version() const { return _version; } // another one for each mesh

    void Open(const NavSurface& surface, std::shared_ptr<const BakedMesh> mesh);
    void Close(const NavSurface& surface);

    void Add(NavObstacle& obstacle);
    void Remove(NavObstacle& obstacle);
    void Look(NavObstacle& obstacle); // it has moved

    void Add(NavAgent& agent) { _agents.push_back(&agent); }

    void Remove(NavAgent& agent) { std::erase(_agents, &agent); }

    void Renew(); // at the head of a frame
    void Step(); // with the physics

    static inline std::vector<std::string_view> AreaNames; // outlast a reset, as the layers do

private:
    const NavSurface* _surface = nullptr;
    std::unique_ptr<NavMesh> _mesh;
    uint32_t _version = 0;
    bool _isNew = false;
    std::vector<NavObstacle*> _obstacles, _waiting; // all; those to look at
    std::vector<NavAgent*> _agents;
};

} // namespace Vantor::Platform
