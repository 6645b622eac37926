#pragma once

#include "platform/base/Tables.h"
#include "world/buildings/DoorEntrance.h"

namespace Vantor {

// Opens doors as the player approaches and closes them afterwards. It handles the doors of all buildings, and any that are added.
class DoorEntranceOpener final : public Owner {
public:
    explicit DoorEntranceOpener(const Object& character) : _character(character) {}

    void AddEntrance(DoorEntrance& entrance) { _entrances.Add(entrance); }

    void Update(); // in each physics step
    void SetEntranceControlEnabled(DoorEntrance& entrance, bool isEnabled); // a disabled entrance is left as it is

private:
    void Update(DoorEntrance& entrance) const;

    const Object& _character;
    OrderedSet<Ref<DoorEntrance>> _entrances, _controlDisabledEntrances;
};

} // namespace Vantor
