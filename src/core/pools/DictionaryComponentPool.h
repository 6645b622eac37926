#pragma once

#include "core/Core.h"
#include "platform/base/Pool.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"

namespace Vantor {

// A component whose object a DictionaryComponentPool hands out.
template <class T> struct IPooled {
    virtual ~IPooled() = default;
    virtual void SetPool(ObjectPool<T>& pool) = 0;
    virtual void Release() = 0; // returns it to that pool; its user calls this when done
    virtual void OnCreate() = 0;
    virtual void OnRelease() = 0;
    virtual void OnGet() = 0;
};

// Keeps one pool for each template, created on first use.
template <std::derived_from<Component> T> class DictionaryComponentPool {
public:
    DictionaryComponentPool(int defaultCapacity, int maxSize) : _defaultCapacity(defaultCapacity), _maxSize(maxSize) {}

    T& Get(const T& source, Vector3 position, Quaternion rotation) {
        ObjectPool<T>& pool = GetPool(source);
        T& item = pool.Get();
        item.SetPool(pool);
        item.GetObject().SetPose({position, rotation});
        item.OnGet();
        return item;
    }

private:
    ObjectPool<T>& GetPool(const T& source) {
        if (ObjectPool<T>* pool = _pools.Find(source)) return *pool;
        typename ObjectPool<T>::Calls calls;
        calls.Create = [&source] {
            T& item = Clone(source);
            item.OnCreate();
            return &item;
        };
        calls.Release = [](T& item) { item.OnRelease(); };
        calls.Destroy = [](T& item) { item.GetObject().Destroy(); };
        return _pools.Add(source, std::move(calls), _defaultCapacity, _maxSize, true);
    }

    OrderedMap<Ref<const T>, ObjectPool<T>> _pools;
    int _defaultCapacity, _maxSize;
};

} // namespace Vantor
