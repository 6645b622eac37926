#pragma once

#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <filesystem>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class Problems {
public: // each one with file, line and field
    void Add(std::string_view field, std::string text);
    std::span<const std::string> Texts() const;
};

template <class T> struct IdOf { // names a T in a text; loading fails where there is none
    std::string Text;

    operator const std::string&() const { return Text; }

    bool operator==(const IdOf&) const = default;
};

struct Call {
    std::string Method;
    Ref<Object> On;
    std::vector<std::string> With;
};

struct Content { // read once, kept for the whole run; T: a record, or a component: the template that carries it
    static Problems Load(const std::filesystem::path& folder);
    static Problems Read(std::string_view name, std::string_view text); // the second for tests
    template <class T> static const T& Get(std::string_view id);
    template <class T> static const T* Find(std::string_view id);
    template <class T> static const T& Only(); // most configs stand once; none or two: InvalidData
    template <class T> static std::span<const T* const> All();
};

} // namespace Vantor::Platform
