#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"
#include "world/props/Pile.h"

#include <vector>

namespace Vantor {

// The cargo doors of a van. Hauling and cargo quests open them to load goods.
class CarTrunk final : public Component {
public:
    struct Door {
        Ref<Object> Transform;
        float CloseAngle = 0, OpenAngle = 0; // degrees
    };

    Vantor::Pile* Pile() const { return _pile.Get(); } // null: it takes no cargo

    void Init(); // shuts the doors at once

    void OpenDoors() { SetOpened(true); }

    void CloseDoors() { SetOpened(false); }

    static void Describe(Describer<CarTrunk>& type) { type.Fields<&CarTrunk::_doors>().Optional<&CarTrunk::_pile>(); }

private:
    void SetOpened(bool isOpened);

    std::vector<Door> _doors;
    Ref<Vantor::Pile> _pile;
    bool _isOpened = false;
};

} // namespace Vantor
