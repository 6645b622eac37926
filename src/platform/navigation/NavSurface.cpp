#include "platform/navigation/NavSurface.h"

#include "platform/navigation/Ground.h"

namespace Vantor::Platform {

void NavSurface::SetMesh(std::shared_ptr<const BakedMesh> mesh) {
    _mesh = std::move(mesh);
    Join();
}

void NavSurface::Join() {
    if (_mesh && _isOn) Ground::Get().Open(*this, _mesh);
}

void NavSurface::OnEnabled() {
    _isOn = true;
    Join();
}

void NavSurface::OnDisabled() {
    _isOn = false;
    Ground::Get().Close(*this);
}

void NavSurface::OnGone() { OnDisabled(); }

} // namespace Vantor::Platform
