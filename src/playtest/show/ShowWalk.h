#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// Goes round along its points for ever: people, cars and cameras of the show scenes.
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
    bool _keepsTurn = false; // cameras: they look where they looked
    std::vector<Ref<Object>> _wheels; // that turn with the way

    float _length = 0;
};

} // namespace Vantor
