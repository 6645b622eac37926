#pragma once

#include "core/Core.h"
#include "core/utility/NavMeshAreas.h"
#include "platform/content/Content.h"

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Vantor {

namespace Platform {
class Collider;
class MeshRenderer;
class NavMesh;
} // namespace Platform

// The parts of one level as the content checker sees them, and the questions that its rules ask about them.
class CheckedLevel {
public:
    CheckedLevel(std::vector<const BuiltScene*> parts, Problems& problems); // the main part first
    ~CheckedLevel();

    int Index() const;

    std::span<const BuiltScene* const> Parts() const { return _parts; }

    bool IsStoryCity() const; // a city with districts, other than the test level

    template <class T> std::vector<T*> All() const { return AllIn<T>(_parts); }

    template <class T> std::vector<T*> AllInPart(size_t index) const { return AllIn<T>(Parts().subspan(index, 1)); }

    std::vector<Component*> AllWithTemplates() const; // the components of the level and of every template
    const BuiltScene& PartOf(const Object& thing) const;

    bool IsInMainPart(const Component& thing) const { return &PartOf(thing.GetObject()) == _parts.front(); }

    void Need(bool holds, const Component& thing, std::string_view text) const; // reported at the thing's file and line
    void Need(bool holds, std::string_view text) const; // reported at the main part

    const std::vector<Rect>& Districts() const { return _districts; }

    int CountDistrictsAt(Vector3 place) const;

    const std::vector<const Collider*>& Solids() const { return _solids; } // active boxes that block people and cars

    std::vector<const MeshRenderer*> Roads() const; // the renderers of the road areas

    // A solid nearer than `distance` to the point at knee height above the place. Solids below the object `except` are ignored.
    const Collider* FindSolidNear(Vector3 place, float distance, const Object* except = nullptr) const;

    bool HasRoomToGetOut(const Pose& car) const; // a passenger walks 7 m to the car's right

    // These ask the navigation mesh, which is baked at the first question.
    bool IsOn(NavMeshArea area, Vector3 place) const;
    std::vector<Vector3> FindWay(Vector3 from, Vector3 to, uint32_t areas = ~0u) const; // its corners; empty: there is none
    std::vector<Vector3> FindWayFromStart(Vector3 to) const; // from the default respawn point

    bool CanWalkTo(Vector3 place) const { return !FindWayFromStart(place).empty(); }

private:
    template <class T> static std::vector<T*> AllIn(std::span<const BuiltScene* const> parts) {
        std::vector<T*> things;
        for (const BuiltScene* part : parts)
            for (const Object* root : part->Roots) root->FindAllDown(things, Inactive::Include);
        return things;
    }

    NavMesh& Mesh() const;

    std::vector<const BuiltScene*> _parts;
    Problems& _problems;
    std::vector<Rect> _districts;
    std::vector<const Collider*> _solids;
    std::vector<Box> _solidBounds; // of each of them, in the world
    std::optional<Vector3> _start;
    mutable std::unique_ptr<NavMesh> _mesh;
};

std::string SceneNameOf(const BuiltScene& part); // "City_01_02"
bool IsActiveAsWritten(const Object& object); // it and all its parents
std::string ContentIdOf(const Component& component); // empty if it has none
std::string PathOf(const Object& object); // "daily_view/panel/title"
float DistanceToBox(const Collider& box, Vector3 point);

} // namespace Vantor
