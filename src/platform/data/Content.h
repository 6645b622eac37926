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

// What is wrong in content files, each with file, line and field.
class Problems {
public:
    void Add(std::string_view field, std::string text); // in a Check: of the record that it was called for

    void AddLine(int line, std::string_view text) { AddAt(_file, line, text); } // the same, where a value has kept its line

    std::span<const std::string> Texts() const { return _texts; }

    // For those who read the files:
    void AddAt(std::string_view file, int line, std::string_view text);
    void Include(const Problems& others);
    void LookAt(std::string_view file, const Node& record, std::string_view kind); // the one whose Check comes next

private:
    struct Place {
        std::string File;
        int Line;
        auto operator<=>(const Place&) const = default;
    };

    void Insert(const Place& place, std::string text);

    std::vector<std::string> _texts;
    std::vector<Place> _places; // of the texts
    std::string_view _file, _kind;
    const Node* _record = nullptr;
};

// Names a T in a text: a record, or a thing placed in a scene. Reading fails where there is none.
template <class T> struct IdOf {
    std::string Text;

    operator const std::string&() const { return Text; }

    bool operator==(const IdOf&) const = default;
};

template <class T> void ReadValue(IdOf<T>& id, const Node& node, Reading& reading) {
    id.Text.clear();
    if (node.Is == Node::Form::Record && node.Items.empty()) return; // {}: none
    TypeOf<std::string>().Read(&id.Text, node, reading);
    if (!id.Text.empty()) reading.NeedId(node, TypeOf<T>());
}

// A method that content wants called: `Open`, or `{Method: Show, On: ../window, With: [3]}`.
struct Call {
    std::string Method;
    Ref<Object> On; // content that names none means the object itself
    std::vector<std::string> With;

    // On the first component there that has such a method; `self` stands in where content names no object. Nothing happens once it is gone.
    void Run(Object* self = nullptr) const;
};

void ReadValue(Call& call, const Node& node, Reading& reading);

// A scene as checks see it: built, but outside of the world.
struct BuiltScene {
    struct Source {
        const Object* Thing = nullptr; // that the file itself writes: this one, or the copy that it is part of
        int Line = 0;
    };

    std::string File;
    std::vector<Object*> Roots;
    std::function<Source(const Object&)> SourceOf;
};

using SceneRule = void (*)(std::span<const BuiltScene> scenes, Problems& problems); // for what must hold between the things of scenes

// What stands in the content files: read once, kept for the whole run.
// T: a record; or a component, or Object: the template that carries it.
struct Content {
    static Problems Load(const std::filesystem::path& folder);
    static Problems Read(std::string_view name, std::string_view text); // one file, in tests
    static Problems CheckScenes(SceneRule rule = nullptr); // builds all of them and throws them away

    template <class T> static const T& Get(std::string_view id);
    template <class T> static const T* Find(std::string_view id);
    template <class T> static const T& Only(); // most configs stand once; none or two: InvalidData
    template <class T> static std::span<const T* const> All(); // in the order of files and lines

private:
    static const void* FindRecord(const Type& type, std::string_view id);
    static const Object* FindTemplate(std::string_view name);
    static std::span<const void* const> Records(const Type& type);
    static std::span<const Object* const> Templates();
    static int Version(); // another one whenever something was read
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
    std::span<const T* const> all = All<T>();
    if (all.size() != 1) ThrowNotOne(TypeOf<T>(), all.size());
    return *all.front();
}

} // namespace Vantor::Platform
