#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// Moves a person, car or camera of a show scene along a closed loop of points.
class ShowWalk final : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

    static void Describe(Describer<ShowWalk>& type) {
        type.Fields<&ShowWalk::_points, &ShowWalk::_speed, &ShowWalk::_start, &ShowWalk::_keepsTurn>();
        type.Optional<&ShowWalk::_wheels>();
    }

private:
    Vector3 PlaceAt(float way) const;

    std::vector<Vector3> _points;
    float _speed = 1.4f; // metres a second
    float _start = 0; // metres along the way
    bool _keepsTurn = false; // for cameras: moves without turning
    std::vector<Ref<Object>> _wheels; // turned by the distance driven

    float _length = 0;
};

} // namespace Vantor
