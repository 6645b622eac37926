#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/data/Type.h"

namespace Vantor {

// Keeps one module for each type, made on first use.
template <class T> class SharedModules {
public:
    template <std::invocable F> T& GetOrCreateFor(const Type& forType, F onCreate) {
        if (!_dictionary.Contains(&forType)) _dictionary.Add(&forType, onCreate());
        return *_dictionary.Get(&forType);
    }

    template <class TModule, class F> void ExecuteFor(F action) { // not used in this city
        if (auto* found = _dictionary.Find(&TypeOf<TModule>())) action(static_cast<TModule&>(**found));
    }

    template <class TModule> bool TryRegisterFor(std::unique_ptr<TModule> module) { // not used in this city
        if (_dictionary.Contains(&TypeOf<TModule>())) return false;
        _dictionary.Add(&TypeOf<TModule>(), std::move(module));
        return true;
    }

    template <class TModule> bool UnregisterFor() { return _dictionary.Remove(&TypeOf<TModule>()); } // not used in this city

private:
    OrderedMap<const Type*, std::unique_ptr<T>> _dictionary;
};

} // namespace Vantor
