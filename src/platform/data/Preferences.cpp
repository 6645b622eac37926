/*
 * Keeps small settings as a sorted map from key to whole number, real number or text, stored as
 * one JSON record. The file is read at the first access, and later calls work on the map in
 * memory. A change by Set or Delete writes the whole file again, unless UseMemory has cut the link
 * to it.
 */
#include "platform/data/Preferences.h"

#include "platform/base/Log.h"
#include "platform/base/Parse.h"
#include "platform/data/Files.h"
#include "platform/data/JsonText.h"
#include "platform/data/Node.h"

#include <functional>
#include <map>
#include <optional>
#include <variant>

namespace Vantor::Platform {

namespace {

using Value = std::variant<int, float, std::string>;
using Values = std::map<std::string, Value, std::less<>>;

constexpr std::string_view FileName = "preferences.txt";

bool isInMemory = false;
std::optional<Values> values; // empty until the file is read

Values ReadValues() {
    Values read;
    std::filesystem::path file = Files::Persistent() / FileName;
    if (Files::Length(file) == 0) return read;
    std::string text = Files::Read(file);
    NodeTree tree(text, NodeTree::Roots::One);
    if (tree.Things().empty()) return read;
    for (const Node& item : tree.Things()[0].Items) {
        std::string key(item.Key);
        // The type is not stored but follows from the spelling: quotes mean text, 3 is an int, and
        // 3.0 a float. This works because JsonText never writes a finite real number without a
        // point or exponent. A word that is neither number is left out.
        if (item.Is == Node::Form::Text)
            read[key] = std::string(item.Text);
        else if (auto whole = TryParse<int>(item.Text))
            read[key] = *whole;
        else if (auto real = TryParse<float>(item.Text))
            read[key] = *real;
    }
    return read;
}

Values& AllValues() {
    if (!values) {
        // Puts an empty map in place first, so there is one to return even if the reading assigns
        // nothing.
        values.emplace();
        Guarded("Reading the preferences", [] { values = ReadValues(); });
    }
    return *values;
}

void WritePreferences() {
    if (isInMemory) return;
    JsonText text;
    text.Begin('{');
    for (const auto& [key, value] : AllValues()) {
        text.Key(key);
        // The int is widened because Number has no overload for it, and the call would be
        // ambiguous.
        if (const int* whole = std::get_if<int>(&value))
            text.Number(int64_t{*whole});
        else if (const float* real = std::get_if<float>(&value))
            text.Number(*real);
        else
            text.Text(std::get<std::string>(value));
    }
    text.End('}');
    Guarded("Keeping the preferences", [&] { Files::Replace(Files::Persistent() / FileName, text.Take()); });
}

} // namespace

template <class T> T Preferences::Get(std::string_view key, T fallback) {
    auto found = AllValues().find(key);
    // A value of another type counts as absent: asking for a float where an int is stored gives
    // the fallback.
    const T* value = found == AllValues().end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : fallback;
}

template <class T> void Preferences::Set(std::string_view key, T value) {
    Value next = std::move(value);
    auto [place, isNew] = AllValues().try_emplace(std::string(key));
    // A new entry starts as the int 0, so without isNew a first Set to 0 would not reach the file.
    // Equality includes the type, so replacing 1 by 1.0 is a change.
    if (!isNew && place->second == next) return;
    place->second = std::move(next);
    WritePreferences();
}

// The templates are defined only here, so other files can use just the types listed.
template int Preferences::Get(std::string_view, int);
template float Preferences::Get(std::string_view, float);
template std::string Preferences::Get(std::string_view, std::string);
template void Preferences::Set(std::string_view, int);
template void Preferences::Set(std::string_view, float);
template void Preferences::Set(std::string_view, std::string);

bool Preferences::Has(std::string_view key) { return AllValues().contains(key); }

void Preferences::Delete(std::string_view key) {
    auto found = AllValues().find(key);
    if (found == AllValues().end()) return;
    AllValues().erase(found);
    WritePreferences();
}

void Preferences::UseMemory() {
    isInMemory = true;
    // Drops the values held so far. The empty map also counts as already read, so AllValues will
    // not open the file.
    values.emplace();
}

} // namespace Vantor::Platform
