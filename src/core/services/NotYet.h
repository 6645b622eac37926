#pragma once

#include <algorithm>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Marks a place that waits for a class which is not built yet. It does nothing. Every mark is known from the program's start, whether
// or not it is ever reached, so that a scripted run can fail on a mark whose service exists by now.
#define NotYet(name) (void)::Vantor::Unbuilt::Mark<name>

// The same for a place that would have to give an answer.
#define ThrowNotBuilt(name) (NotYet(name), ::Vantor::Unbuilt::Throw(name))

namespace Vantor::Unbuilt {

bool Note(std::string_view name); // for a name that comes from a list
void NoteBuilt(std::string_view serviceName);
[[noreturn]] void Throw(std::string_view name);

std::span<const std::string> Names();
std::vector<std::string> StaleNames(); // marks that wait for a service which exists

template <size_t Size> struct Literal {
    constexpr Literal(const char (&text)[Size]) { std::copy_n(text, Size, Text); }

    char Text[Size];
};

template <Literal Name> inline const bool Mark = Note(Name.Text);

} // namespace Vantor::Unbuilt
