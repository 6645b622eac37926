#pragma once

#include "platform/data/Node.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace Vantor::Platform {

class Object;
class Owner;
class Type;

// What the values of a text may ask of their surroundings while they are read, and where their mistakes go. Each value is read at the
// address where it stays. A type that is read in its own way has a function beside it, found there:
//     void ReadValue(Thing& value, const Node& node, Reading& reading);
class Reading {
public:
    virtual ~Reading() = default;

    // Content is strict: an unknown key, a key given twice, null: all are mistakes. Saves take what fits.
    virtual bool IsStrict() const = 0;

    // Reading goes on behind a mistake: an author sees all of them in one run.
    virtual void Mistake(const Node& where, std::string text) = 0;

    // The object whose component is being read. None: a record.
    virtual Object* Here() const { return nullptr; }

    // Ref<T>: by the path that stands there. `fits` is true for a T; the object itself is asked first, then its components. None: the
    // mistake has been noted.
    virtual Owner* FindThing(const Node& path, bool (*fits)(const Owner& thing), std::string_view wanted) = 0;

    // const T*: the record of that kind and id. None: noted.
    virtual const void* FindRecord(const Node& id, const Type& kind) = 0;

    // const T*, where T is an object or component: the one that the template of that name carries. None: noted.
    virtual const Owner* FindTemplate(const Node& name, bool (*fits)(const Owner& thing), std::string_view wanted) = 0;

    // The layers [Ground, Walls]: one bit each.
    virtual uint32_t FindLayers(const Node& names) = 0;

    // IdOf<T>: a T of that name has to be there in the end.
    virtual void NeedId(const Node& id, const Type& kind) = 0;

    // std::shared_ptr<T>, also of const T: a picture, mesh, sound ... by its name.
    virtual std::shared_ptr<void> FindResource(const Node& name, const Type& kind) = 0;

    // Event<...>: methods that it shall call, in this component and all its copies.
    virtual void Bind(void* event, const Type& type, const Node& calls) = 0;

    // A record with rules of its own has been read. They are asked once all is there.
    virtual void Finished(const Node& node, const Type& type, const void* record) = 0;
};

} // namespace Vantor::Platform
