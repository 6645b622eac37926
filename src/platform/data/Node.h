#pragma once

#include <cstdint>
#include <memory_resource>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace Vantor::Platform {

// One value of a text, with its line: `520`, `"CLEAR THE YARD"`, `[1, 2]`, `{Id: dot}`, each with or without a word in front.
struct Node {
    enum class Form : uint8_t {
        Word, // without quotes: a number, a name, true, null
        Text, // in quotes
        List,
        Record,
    };

    std::string_view Key; // in a record: whose value this is
    std::string_view Kind; // the word in front, as in `SendTutorialStep start`
    std::string_view Text; // of a word or text, escapes resolved
    std::span<const Node> Items; // of a list or record, in the order written
    int Line = 0; // where the value begins
    Form Is = Form::Word;

    bool IsWord(std::string_view word) const { return Is == Form::Word && Text == word && Kind.empty(); }

    const Node* Find(std::string_view key) const; // the last of that key, as in JSON
};

// Reads the texts of this project, content files as well as saves: JSON, and its form that is pleasant to write. It knows signs, not
// meanings. The text must outlive the tree. May be used on any thread.
class NodeTree {
public:
    enum class Roots : uint8_t {
        One, // what follows the first value is not looked at: saves
        Many, // a content file
    };
    static constexpr int MaxDepth = 64; // some texts come from outside

    explicit NodeTree(std::string_view text, Roots roots = Roots::Many);
    NodeTree(const NodeTree&) = delete;

    std::span<const Node> Things() const { return _things; } // what stood before a mistake can still be used

    struct Mistake {
        int Line;
        std::string Text;
    };

    const std::optional<Mistake>& Broken() const { return _mistake; } // the rest of the text is lost

private:
    friend class NodeReader;
    std::pmr::monotonic_buffer_resource _memory;
    std::span<const Node> _things;
    std::optional<Mistake> _mistake;
};

} // namespace Vantor::Platform
