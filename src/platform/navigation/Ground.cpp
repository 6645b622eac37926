#include "platform/navigation/Ground.h"

#include "platform/base/Reset.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/NavObstacle.h"
#include "platform/time/Clock.h"

#include <algorithm>
#include <malloc.h>

namespace Vantor::Platform {

Ground& Ground::Get() {
    static Ground& ground = [] -> Ground& {
        OnReset([] { Get() = Ground(); });
        return *new Ground; // components may end after this file's own statics
    }();
    return ground;
}

void Ground::Open(const NavSurface& surface, std::shared_ptr<const BakedMesh> mesh) {
    _mesh = std::make_unique<NavMesh>(std::move(mesh));
    _surface = &surface;
    ++_version;
    for (NavObstacle* obstacle : _obstacles) Renew(*obstacle);
    _mesh->Renew(SIZE_MAX);
    _isNew = true;
    malloc_trim(0); // the system gets back the megabytes that baking has freed
}

void Ground::Close(const NavSurface& surface) {
    if (_surface != &surface) return; // the next level has already opened its mesh
    _mesh.reset();
    _surface = nullptr;
    ++_version;
}

void Ground::Add(NavObstacle& obstacle) {
    _obstacles.push_back(&obstacle);
    Renew(obstacle);
}

void Ground::Remove(NavObstacle& obstacle) {
    std::erase(_obstacles, &obstacle);
    std::erase(_waiting, &obstacle);
    obstacle.IsWaiting = false;
    if (_mesh) _mesh->Mend(obstacle);
}

// A parked car creeps when a character pushes against it. It still counts as standing, or no path would lead round it.
void Ground::Look(NavObstacle& obstacle) {
    constexpr float creep = 0.1f; // m
    if (obstacle.Mode != NavObstacle::Cuts::WhenStill || Distance(obstacle.Corner(), obstacle.RestCorner) > creep) Renew(obstacle);
}

void Ground::Renew(NavObstacle& obstacle) {
    obstacle.RestCorner = obstacle.Corner();
    obstacle.Rests = 0;
    if (obstacle.IsWaiting) return;
    obstacle.IsWaiting = true;
    _waiting.push_back(&obstacle);
}

// Applies the last frame's obstacle changes. A level's first are applied at once, behind its loading screen; later ones a few tiles a
// frame.
void Ground::Renew() {
    if (!_mesh) return;
    constexpr float still = 0.5f;
    constexpr size_t tilesInFrame = 2;
    std::erase_if(_waiting, [&](NavObstacle* obstacle) {
        bool waits = obstacle->Mode == NavObstacle::Cuts::WhenStill && obstacle->Rests < still;
        if (waits) {
            if (obstacle->Rests == 0) _mesh->Mend(*obstacle);
            obstacle->Rests += Clock::Delta();
            return false;
        }
        _mesh->Cut(*obstacle, obstacle->Shape());
        obstacle->IsWaiting = false;
        return true;
    });
    _mesh->Renew(_isNew ? SIZE_MAX : tilesInFrame);
    _isNew = false;
}

void Ground::Step() {
    for (size_t i = 0; i < _agents.size(); ++i) _agents[i]->Step();
}

} // namespace Vantor::Platform
