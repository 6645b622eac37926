#pragma once

#include "platform/base/Log.h"
#include "platform/data/Reading.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <compare>
#include <concepts>
#include <filesystem>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

// Collects the mistakes in content files, each with its file, line and field.
class Problems {
public:
    void Add(std::string_view field, std::string text); // inside a Check: reports on the record being checked

    void AddLine(int line, std::string_view text) { AddAt(_file, line, text); } // the same, for a value that knows its line

    std::span<const std::string> Texts() const { return _texts; }

    // For the content loader:
    void AddAt(std::string_view file, int line, std::string_view text);
    void Include(const Problems& others);
    void LookAt(std::string_view file, const Node& record, std::string_view kind); // sets the record that is checked next

private:
    struct Place {
        std::string File;
        int Line;
        auto operator<=>(const Place&) const = default;
    };

    void Insert(const Place& place, std::string text);

    std::vector<std::string> _texts;
    std::vector<Place> _places; // one for each text
    std::string_view _file, _kind;
    const Node* _record = nullptr;
};

// The id of a T: a record, or a component placed in a scene. Loading reports an id that does not exist.
template <class T> struct IdOf {
    std::string Text;

    operator const std::string&() const { return Text; }

    bool operator==(const IdOf&) const = default;
};

template <class T> void ReadValue(IdOf<T>& id, const Node& node, Reading& reading) {
    id.Text.clear();
    if (node.IsNone()) return;
    TypeOf<std::string>().Read(&id.Text, node, reading);
    if (!id.Text.empty()) reading.NeedId(node, TypeOf<T>());
}

// A method call written in content: `Open`, or `{Method: Show, On: ../window, With: [3]}`.
struct Call {
    std::string Method;
    Ref<Object> On; // if content names none, the calling object
    std::vector<std::string> With;

    // Calls the first component of the target that has the method. `self` is the target if content names none. A destroyed target is
    // ignored.
    void Run(Object* self = nullptr) const;
};

void ReadValue(Call& call, const Node& node, Reading& reading);

// A scene that is built outside the world, for the content checker.
struct BuiltScene {
    struct Source {
        const Object* Thing = nullptr; // the object that the file writes: this one, or the template copy that contains it
        int Line = 0;
    };

    std::string File;
    std::vector<Object*> Roots;
    Function<Source(const Object&)> SourceOf;
};

using SceneRule = void (*)(std::span<const BuiltScene> scenes, Problems& problems); // a check across the objects of all scenes

// The records and templates of the content files, loaded once and kept for the whole run.
// T is a record type, Object for a template, or a component for the template that carries it.
struct Content {
    static Problems Load(const std::filesystem::path& folder);
    static Problems Read(std::string_view name, std::string_view text); // one file, in tests
    // Builds every scene, checks it and discards it. The rules only run if there are no other problems, `known` ones included.
    static Problems CheckScenes(SceneRule rule = nullptr, Problems known = {});
    static Problems CheckOnly(); // reports what `Only` would not find, for every call in the program

    template <class T> static const T& Get(std::string_view id);
    template <class T> static const T* Find(std::string_view id);
    template <class T> static const T& Only(); // for a config that exists once; otherwise throws InvalidData
    template <class T> static std::span<const T* const> All(); // in the order of files and lines

private:
    // One for each T of `Only<T>`, in a list that the program's start fills.
    struct Single {
        explicit Single(const Type& (*type)(), size_t (*count)()) : Kind(type), Count(count), Next(First) { First = this; }

        const Type& (*Kind)();
        size_t (*Count)();
        const Single* Next;
        static inline const Single* First = nullptr;
    };

    template <class T> static inline const Single SingleOf{&TypeOf<T>, [] { return All<T>().size(); }};

    static const void* FindRecord(const Type& type, std::string_view id);
    static const Object* FindTemplate(std::string_view name);
    static std::span<const void* const> Records(const Type& type);
    static std::span<const Object* const> Templates();
    static int Version(); // changes whenever content is read
    [[noreturn]] static void ThrowMissing(const Type& type, std::string_view id);
    [[noreturn]] static void ThrowNotOne(const Type& type, size_t count);
};

template <class T> const T* Content::Find(std::string_view id) {
    if constexpr (std::same_as<T, Object>) {
        return FindTemplate(id);
    } else if constexpr (std::derived_from<T, Component>) {
        const Object* found = FindTemplate(id);
        return found ? found->FindDown<T>(Inactive::Include) : nullptr;
    } else {
        return static_cast<const T*>(FindRecord(TypeOf<T>(), id));
    }
}

template <class T> const T& Content::Get(std::string_view id) {
    const T* found = Find<T>(id);
    if (!found) ThrowMissing(TypeOf<T>(), id);
    return *found;
}

template <class T> std::span<const T* const> Content::All() {
    static std::vector<const T*> all;
    static int version = -1;
    if (version == Version()) return all;
    version = Version();
    all.clear();
    if constexpr (std::same_as<T, Object>) {
        all.assign(Templates().begin(), Templates().end());
    } else if constexpr (std::derived_from<T, Component>) {
        for (const Object* found : Templates())
            if (const T* part = found->Find<T>()) all.push_back(part);
    } else {
        for (const void* record : Records(TypeOf<T>())) all.push_back(static_cast<const T*>(record));
    }
    return all;
}

template <class T> const T& Content::Only() {
    static_cast<void>(&SingleOf<T>); // lists it
    std::span<const T* const> all = All<T>();
    if (all.size() != 1) ThrowNotOne(TypeOf<T>(), all.size());
    return *all.front();
}

} // namespace Vantor::Platform
