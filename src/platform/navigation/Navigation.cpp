/*
 * Passes queries on to the mesh that Ground holds at that moment, asking for it anew on each call.
 * Without a mesh, a query gives its own plain answer, such as Invalid or false.
 */
#include "platform/navigation/Navigation.h"

#include "platform/navigation/Ground.h"

namespace Vantor::Platform {

void Navigation::NameAreas(std::vector<std::string_view> names) { Ground::Get().AreaNames = std::move(names); }

std::optional<Vector3> Navigation::Nearest(Vector3 point, float reach, const NavFilter& filter) {
    NavMesh* mesh = Ground::Get().Mesh();
    std::optional<NavPlace> found = mesh ? mesh->Nearest(point, reach, FilterOf(filter.Areas)) : std::nullopt;
    return found ? std::optional(found->Point) : std::nullopt;
}

// Clears the corners before anything can fail, so a reused vector holds no old path when there is
// no mesh.
PathStatus Navigation::FindPath(Vector3 from, Vector3 to, const NavFilter& filter, std::vector<Vector3>& corners, size_t most) {
    corners.clear();
    NavMesh* mesh = Ground::Get().Mesh();
    return mesh ? mesh->FindPath(from, to, filter, corners, most) : PathStatus::Invalid;
}

bool Navigation::HasPath(Vector3 from, Vector3 to, const NavFilter& filter, float shorterThan) {
    NavMesh* mesh = Ground::Get().Mesh();
    return mesh && mesh->HasPath(from, to, filter, shorterThan);
}

std::optional<NavStop> Navigation::WalkStraight(Vector3 from, Vector3 to, const NavFilter& filter) {
    NavMesh* mesh = Ground::Get().Mesh();
    // Without a mesh the walk ends where it began, at distance 0. An empty result would mean a
    // clear way.
    return mesh ? mesh->WalkStraight(from, to, FilterOf(filter.Areas)) : NavStop{from};
}

std::optional<NavStop> Navigation::ClosestBoundary(Vector3 point, const NavFilter& filter) {
    NavMesh* mesh = Ground::Get().Mesh();
    return mesh ? mesh->ClosestBoundary(point, FilterOf(filter.Areas)) : std::nullopt;
}

float PathLength(std::span<const Vector3> corners) {
    float length = 0;
    // Starts at the second corner, so one corner gives 0. Legs of 3 and 4 give 7.
    for (size_t i = 1; i < corners.size(); ++i) length += Distance(corners[i - 1], corners[i]);
    return length;
}

} // namespace Vantor::Platform
