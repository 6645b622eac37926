#pragma once

#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"

#include <memory>
#include <vector>

namespace Vantor {

// A pool of copies of one template, handled by one of its components. The caller of Get activates the copy. Not used in this city.
template <std::derived_from<Component> T> class SceneComponentPool {
public:
    explicit SceneComponentPool(const T& prefab) : _prefab(prefab) {}

    void Prewarm(int amount) { // the copies keep the template's active flag
        for (int i = 0; i < amount; ++i) _objectPool.push_back(Clone(_prefab, Pose()));
    }

    T& Get() {
        while (!_objectPool.empty()) {
            Ref<T> last = _objectPool.back();
            _objectPool.pop_back();
            if (last) return *last;
        }
        return Clone(_prefab, Pose());
    }

    void Return(T& component) {
        component.SetActive(false);
        _objectPool.push_back(component);
    }

private:
    const T& _prefab;
    std::vector<Ref<T>> _objectPool;
};

// Keeps one SceneComponentPool for each template used in the level. Not used in this city.
class SceneObjectPoolService final : public Owner, public IService {
public:
    template <class T> SceneComponentPool<T>& GetOrCreatePool(const T& prefab) {
        std::shared_ptr<void>& pool = _pools[prefab];
        if (!pool) pool = std::make_shared<SceneComponentPool<T>>(prefab);
        return *static_cast<SceneComponentPool<T>*>(pool.get());
    }

private:
    OrderedMap<Ref<const Component>, std::shared_ptr<void>> _pools;
};

} // namespace Vantor
