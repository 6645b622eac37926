/*
 * Finds the shared mesh for an id, first among the built-in shapes, so a record cannot replace one
 * by taking its name.
 */
#include "platform/view/MeshConfig.h"

#include "platform/content/SharedResource.h"

namespace Vantor::Platform {

std::vector<MeshPiece> AllPiecesOf(const MeshConfig& config) {
    // Walks the From chain to its root, so the chain must not loop.
    std::vector<MeshPiece> pieces = config.From ? AllPiecesOf(**config.From) : std::vector<MeshPiece>();
    pieces.insert(pieces.end(), config.Pieces.begin(), config.Pieces.end());
    return pieces;
}

std::shared_ptr<Mesh> MeshNamed(std::string_view id) {
    if (std::shared_ptr<Mesh> shape = ShapeNamed(id)) return shape;
    return SharedResource(id, +[](const MeshConfig& config) { return JoinPieces(config.Id, AllPiecesOf(config)); });
}

} // namespace Vantor::Platform
