#pragma once

#include "units/character/Character.h"

namespace Vantor {

// A spawned NPC: its pooled character and the behaviour that drives it.
template <class TBehaviour> struct NpcContext {
    NpcContext(Vantor::Character& character, Own<TBehaviour> behaviour) : Character(character), Behaviour(std::move(behaviour)) {}

    Ref<Vantor::Character> Character;
    Own<TBehaviour> Behaviour;

    bool IsDeathStarted() const { return _isDeathStarted; }

    void SetDeathStarted() { _isDeathStarted = true; }

private:
    bool _isDeathStarted = false;
};

} // namespace Vantor
