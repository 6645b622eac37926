#pragma once

#include "platform/data/Node.h"

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace Vantor::Platform {

class Object;
class Owner;
class Type;

// The context in which values are read: it resolves names and collects mistakes. Each value is read at its final address. A type with its
// own syntax declares this function beside it:
// void ReadValue(Thing& value, const Node& node, Reading& reading);
class Reading {
public:
    virtual ~Reading() = default;

    // Content is strict: unknown keys, repeated keys and nulls are mistakes. Saves are lenient and take what fits.
    virtual bool IsStrict() const { return true; }

    // Reading continues after a mistake, so that the author sees all of them in one run.
    virtual void Mistake(const Node& where, std::string text) = 0;

    // The mistakes so far. In a save, a list leaves out an item that caused one, and a map an entry whose key did.
    virtual int MistakeCount() const { return 0; }

    // The object whose component is being read; null for a record.
    virtual Object* Here() const { return nullptr; }

    // What follows resolves names, which only content can do. Anywhere else each name is a mistake.

    // Resolves a Ref<T> by its path. The function tests for a T: first the object, then its components. The text names what is wanted. Like
    // the two below, it reports a mistake and returns null if nothing is found.
    virtual Owner* FindThing(const Node& path, bool (*)(const Owner& thing), std::string_view) { return Miss(path); }

    // Resolves a const T* to the record of that kind and id.
    virtual const void* FindRecord(const Node& id, const Type&) { return Miss(id); }

    // Resolves a const T* to the object or component in the template of that name.
    virtual const Owner* FindTemplate(const Node& name, bool (*)(const Owner& thing), std::string_view) { return Miss(name); }

    // Turns [Ground, Walls] into a layer mask.
    virtual uint32_t FindLayers(const Node& names) { return Miss(names), 0; }

    // For IdOf<T>: notes that a T with this id must exist once all content is loaded.
    virtual void NeedId(const Node&, const Type&) {}

    // Resolves a std::shared_ptr<T> or <const T> by name: a sprite, mesh, sound ...
    virtual std::shared_ptr<void> FindResource(const Node& name, const Type&) { return Miss(name); }

    // Binds method calls to an Event, in this component and all its copies.
    virtual void Bind(void* /*event*/, const Type&, const Node& calls) { Miss(calls); }

    // Notes a record that has a Check function, which runs once all content is loaded.
    virtual void Finished(const Node&, const Type&, const void* /*record*/) {}

private:
    std::nullptr_t Miss(const Node& where) {
        Mistake(where, "nothing can be named here");
        return nullptr;
    }
};

} // namespace Vantor::Platform
