#pragma once

#include "platform/view/Renderers.h"
#include "units/character/Character.h"

namespace Vantor {

// The kinds of character. The component in a template decides which kind it is.

class Bandit : public Character {
public:
    bool IsBig() const { return _isBig; }

    bool HealthAutoHiding() const { return _healthAutoHiding; }

    static void Describe(Describer<Bandit>& type) {
        type.Base<Character>().Fields<&Bandit::_isBig, &Bandit::_healthAutoHiding>();
        type.Optional<&Bandit::_minimapIcon, &Bandit::_minimapIcon2>();
    }

private:
    Ref<SpriteRenderer> _minimapIcon, _minimapIcon2; // not used in this city
    bool _isBig = false;
    bool _healthAutoHiding = false;
};

class Bot final : public Character { // a rival player; not used in this city
public:
    static void Describe(Describer<Bot>& type) { type.Base<Character>(); }
};

class Citizen final : public Character {
public:
    static void Describe(Describer<Citizen>& type) { type.Base<Character>(); }
};

class HeistPoliceman final : public Character {
public:
    static void Describe(Describer<HeistPoliceman>& type) { type.Base<Character>(); }
};

class Passenger final : public Character {
public:
    static void Describe(Describer<Passenger>& type) { type.Base<Character>(); }
};

} // namespace Vantor
