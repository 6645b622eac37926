#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/ui/Graphic.h"

#include <functional>
#include <string>
#include <vector>

namespace Vantor {

class MapCameraController;

// The limits of the map's material.
struct MapMask {
    static constexpr int DistrictCountLimit = 16, ObjectKindCountLimit = 16;
};

// The world map's image: the level's plan as triangles, sharp at every zoom. Each triangle only carries its district slot and its kind of
// object; the map's material turns these into colors.
class UIMapPicture final : public Graphic {
public:
    // slotOf gives a district's slot, or -1 if it has none.
    void DrawLevel(const MapCameraController& camera, const Function<int(const std::string& districtId)>& slotOf);

    static void Describe(Describer<UIMapPicture>& type) {
        type.Base<Graphic>().Fields<&UIMapPicture::_objectKinds, &UIMapPicture::_neutralKinds>();
    }

protected:
    void Build(std::vector<UiVertex>& into) const override;

private:
    OrderedMap<std::string, int> _objectKinds; // by the kind of a piece of the plan; bare ground and unlisted pieces are 0
    std::vector<std::string> _neutralKinds; // never take a district's color

    std::vector<UiVertex> _plan; // in map points
};

} // namespace Vantor
