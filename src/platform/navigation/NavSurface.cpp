/*
 * Opens its mesh in Ground as soon as it has a mesh and is on, whichever comes last, and closes it
 * when disabled.
 */
#include "platform/navigation/NavSurface.h"

#include "platform/navigation/Ground.h"

namespace Vantor::Platform {

void NavSurface::SetMesh(std::shared_ptr<const BakedMesh> mesh) {
    _mesh = std::move(mesh);
    Join();
}

void NavSurface::Join() {
    if (_mesh && IsOn()) Ground::Get().Open(*this, _mesh);
}

void NavSurface::OnEnabled() { Join(); }

void NavSurface::OnDisabled() { Ground::Get().Close(*this); }

} // namespace Vantor::Platform
