#pragma once

#include "platform/sound/Sound.h"
#include "platform/time/Routine.h"
#include "units/character/Character.h"

namespace Vantor {

// A citizen who plays the music on this object, unless something is amiss. Nearby, the game's own music makes room for it.
class Busker final : public CharacterPart {
public:
    void OnFrame() override;

    void OnDisabled() override { SetHeard(false); }

    static void Describe(Describer<Busker>& type) { type.Fields<&Busker::_nearby>(); }

private:
    bool IsPlayerNear() const;
    void SetHeard(bool isHeard);

    float _nearby = 9; // m
    bool _isHeard = false;
    Undo _quiet; // while it is heard
};

} // namespace Vantor
