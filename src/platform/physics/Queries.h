#pragma once

#include "platform/physics/Simulation.h"

#include <optional>

namespace Vantor::Platform {

// The filter of a query.
struct Asked {
    LayerMask Layers = 0;
    Triggers With = Triggers::Hit;
    uint64_t ExceptFamily = 0;

    bool Takes(const Piece& piece) const;
};

struct Found {
    Vector3 Point, Normal;
    float Distance = 0;
    Piece* What = nullptr;
};

// All directions have unit length here.
std::optional<Found> FindOnRay(Simulation& world, Vector3 from, Vector3 direction, float length, const Asked& asked);

// The nearest surface below a sphere whose normal's y is at least leastNormalUp. Surfaces that touch the sphere at the start are skipped.
std::optional<Found> FindGround(
    Simulation& world, Vector3 center, float radius, float length, const Asked& asked, float leastNormalUp = -1);

// Cast a ray against a single solid or piece.
std::optional<Found> CastOnSolid(const Solid& solid, const btTransform& place, Vector3 from, Vector3 direction, float length);
std::optional<Found> CastOnPiece(Piece& piece, Vector3 from, Vector3 direction, float length);

bool Overlap(const Piece& a, const Piece& b);

} // namespace Vantor::Platform
