#pragma once

#include <cstdint>
#include <memory_resource>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace Vantor::Platform {

// One parsed value with its line: `520`, `"CLEAR THE YARD"`, `[1, 2]` or `{Id: dot}`, each with an optional kind in front.
struct Node {
    enum class Form : uint8_t {
        Word, // without quotes: a number, a name, true, null
        Text, // in quotes
        List,
        Record,
    };

    std::string_view Key; // its key, inside a record
    std::string_view Kind; // the word in front, as in `SendTutorialStep start`
    std::string_view Text; // of a word or text, escapes resolved
    std::span<const Node> Items; // of a list or record, in the order written
    int Line = 0; // where the value begins
    Form Is = Form::Word;

    bool IsWord(std::string_view word) const { return Is == Form::Word && Text == word && Kind.empty(); }

    bool IsNone() const { return Is == Form::Record && Items.empty(); } // {}: an empty reference

    const Node* Find(std::string_view key) const; // the last item with that key, as in JSON
};

// Parses content files and saves: JSON, and a relaxed form of it. It checks only the syntax. The text must outlive the tree. It may be used
// on any thread.
class NodeTree {
public:
    enum class Roots : uint8_t {
        One, // a save: anything after the first value is ignored
        Many, // a content file
    };
    static constexpr int MaxDepth = 64; // limits the recursion on untrusted text

    explicit NodeTree(std::string_view text, Roots roots = Roots::Many);
    NodeTree(const NodeTree&) = delete;

    std::span<const Node> Things() const { return _things; } // the values before a mistake are still usable

    struct Mistake {
        int Line;
        std::string Text;
    };

    const std::optional<Mistake>& Broken() const { return _mistake; } // parsing stopped here

private:
    friend class NodeReader;
    std::pmr::monotonic_buffer_resource _memory;
    std::span<const Node> _things;
    std::optional<Mistake> _mistake;
};

} // namespace Vantor::Platform
