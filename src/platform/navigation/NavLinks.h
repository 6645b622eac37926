#pragma once

#include <DetourNavMesh.h>

namespace Vantor::Platform {

// The library links an edge on a tile's border to at most four polygons beyond it, and keeps little room for links. Beside a tile that
// obstacles have cut into small pieces, people would walk up to an open border and not cross it.

unsigned char* MakeRoomForLinks(unsigned char* tile, int& size); // before the tile is added: replaces its data
void LinkAllNeighbours(dtNavMesh& mesh, dtTileRef added);

} // namespace Vantor::Platform
