/*
 * Parses JSON, and a looser form with unquoted words, comments, trailing commas and kinds, into a
 * tree of nodes. The reader goes through the text once by recursive descent: ReadValue handles a
 * word or text itself and passes brackets to ReadItems, which calls it again for each item.
 * Finished items move from a shared stack into the tree's memory, while words and texts without
 * escapes stay views into the source. The first mistake ends the parsing, as each method hands its
 * false up to Read, which keeps the values completed before it.
 */
#include "platform/data/Node.h"

#include "platform/base/Text.h"

#include <array>
#include <cstring>
#include <memory>
#include <ranges>
#include <utility>
#include <vector>

namespace Vantor::Platform {

namespace {

constexpr std::array<bool, 256> MakeWordSigns() {
    std::array<bool, 256> signs{};
    for (int c = '0'; c <= '9'; ++c) signs[c] = true;
    for (int c = 'a'; c <= 'z'; ++c) signs[c] = signs[c - 'a' + 'A'] = true;
    // The slash belongs to words, as in a path, so ReadWord has to look for a double slash itself
    // to stop at a comment.
    for (char c : std::string_view("_-+./#")) signs[static_cast<unsigned char>(c)] = true;
    return signs;
}

constexpr std::array<bool, 256> WordSigns = MakeWordSigns();

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

} // namespace

// A single-pass parser. The items of all open brackets share one stack; a closing bracket moves its items into the tree.
class NodeReader {
public:
    NodeReader(NodeTree& tree, std::string_view text) : _tree(tree), _at(text.data()), _end(text.data() + text.size()) {
        if (text.starts_with("\xEF\xBB\xBF")) _at += 3; // a byte order mark
    }

    void Read(NodeTree::Roots roots) {
        // With One, an empty text is a mistake, since a value is expected; with Many it simply
        // gives no things.
        if (roots == NodeTree::Roots::One) {
            ReadThing();
        } else {
            while (Next() != '\0' && ReadThing()) {}
        }
        // A finished value leaves just itself on the stack, so the whole things lie at the bottom
        // and anything above them comes from a bracket that failed.
        _open.resize(_wholeThings); // drops what a mistake left unfinished
        _tree._things = TakeFrom(0);
    }

private:
    bool ReadThing() {
        Node thing;
        if (!ReadValue(thing, 0)) return false;
        _open.push_back(thing);
        ++_wholeThings;
        return true;
    }

    // Returns false so that a caller can report and give up in one statement. The line is the one
    // reached so far, which may be well below the start of the value.
    bool Fail(std::string text) {
        _tree._mistake = {_line, std::move(text)};
        return false;
    }

    // Skips blanks and comments, and returns the next character; 0 at the end.
    char Next() {
        for (; _at != _end; ++_at) {
            if (*_at == '\n') {
                ++_line;
            } else if (*_at == '/' && _end - _at > 1 && _at[1] == '/') {
                auto* end = static_cast<const char*>(std::memchr(_at, '\n', _end - _at));
                // Stops one short of the line break, so that the loop's own step lands on it and
                // the line is still counted.
                _at = (end ? end : _end) - 1;
            } else if (*_at != ' ' && *_at != '\t' && *_at != '\r') {
                return *_at;
            }
        }
        return '\0';
    }

    bool AtWord() const { return _at != _end && WordSigns[static_cast<unsigned char>(*_at)]; }

    std::string_view ReadWord() {
        const char* start = _at;
        while (AtWord() && !(*_at == '/' && _end - _at > 1 && _at[1] == '/')) ++_at;
        return {start, _at};
    }

    bool ReadValue(Node& node, int depth) {
        char next = Next();
        // Taken after Next has skipped blanks and comments, so it is the line of the value and not
        // of the key or comma before it.
        node.Line = _line;
        if (next == '{' || next == '[') return ReadItems(node, depth);
        if (next == '"') {
            node.Is = Node::Form::Text;
            return ReadText(node.Text);
        }
        if (!AtWord()) {
            return next == '\0' ? Fail("the text ends too early: a bracket is not closed")
                                : Fail(Format("a value is missing before '{0}'", Sign(next)));
        }
        node.Text = ReadWord();
        return ReadBehindWord(node, depth);
    }

    // If a value follows a word on the same line, the word was its kind: `PhoneCall [...]`, `StartBattleAreaActivity ba_yard`.
    bool ReadBehindWord(Node& node, int depth) {
        while (_at != _end && (*_at == ' ' || *_at == '\t')) ++_at;
        if (_at == _end || (*_at == '/' && _end - _at > 1 && _at[1] == '/')) return true;
        // A comma, closing bracket or line break ends the value. As line breaks are not skipped
        // here, two words on separate lines of a content file are two things, not a kind and its
        // value.
        if (*_at != '{' && *_at != '[' && *_at != '"' && !AtWord()) return true;
        // The word read first turns out to be the kind, so Text is emptied for the value that
        // follows, and stays empty if that is a list or record.
        node.Kind = std::exchange(node.Text, {});
        if (*_at == '{' || *_at == '[') return ReadItems(node, depth);
        if (*_at == '"') {
            node.Is = Node::Form::Text;
            return ReadText(node.Text);
        }
        node.Text = ReadWord();
        return true;
    }

    bool ReadItems(Node& node, int depth) {
        // The outermost bracket has depth 0, so 64 levels are accepted and the 65th is refused.
        if (depth == NodeTree::MaxDepth) return Fail(Format("more than {0} brackets inside each other", NodeTree::MaxDepth));
        bool isRecord = *_at == '{';
        char close = isRecord ? '}' : ']';
        node.Is = isRecord ? Node::Form::Record : Node::Form::List;
        // Items of the outer brackets lie below this index. In [1, [2, 3]] the inner list starts
        // at 1, takes 2 and 3 off the stack, and is then pushed as the second item of the outer
        // one.
        size_t first = _open.size();
        ++_at;
        while (Next() != close) {
            Node item;
            if (isRecord && !ReadKey(item)) return false;
            if (!ReadValue(item, depth + 1)) return false;
            _open.push_back(item);
            char next = Next();
            // The loop looks for the closing bracket again after a comma, so [1, 2,] has two
            // items.
            if (next == ',') {
                ++_at;
            } else if (next != close) {
                return Fail(next == '\0' ? Format("the '{0}' of line {1} is not closed", isRecord ? "{" : "[", node.Line)
                                         : Format("',' or '{0}' is missing before '{1}'", isRecord ? "}" : "]", Sign(next)));
            }
        }
        ++_at;
        node.Items = TakeFrom(first);
        return true;
    }

    bool ReadKey(Node& item) {
        if (_at != _end && *_at == '"') {
            if (!ReadText(item.Key)) return false;
        } else if (AtWord()) {
            item.Key = ReadWord();
        } else {
            return _at == _end ? Fail("the text ends too early: a bracket is not closed")
                               : Fail(Format("a key is missing before '{0}'", Sign(*_at)));
        }
        if (Next() != ':') return Fail(Format("':' is missing after {0}", item.Key));
        ++_at;
        return true;
    }

    bool ReadText(std::string_view& text) {
        const char* start = ++_at;
        while (_at != _end && *_at != '"' && *_at != '\\' && static_cast<unsigned char>(*_at) >= ' ') ++_at;
        if (_at != _end && *_at == '"') { // no escapes, so no copy is needed
            text = {start, _at++};
            return true;
        }
        // Reached at an escape, a control character or the end. What was passed so far goes into a
        // buffer that is reused from text to text.
        _text.assign(start, _at);
        while (_at != _end && *_at != '"') {
            if (static_cast<unsigned char>(*_at) < ' ') return Fail("a quotation mark is missing");
            if (*_at != '\\') {
                _text += *_at++;
            } else if (!ReadEscape()) {
                return false;
            }
        }
        if (_at == _end) return Fail("a quotation mark is missing");
        ++_at;
        // The buffer will be overwritten by the next text with escapes, so the result is copied
        // into memory that lives as long as the tree.
        auto* kept = static_cast<char*>(_tree._memory.allocate(_text.size() + 1, 1));
        std::memcpy(kept, _text.data(), _text.size());
        text = {kept, _text.size()};
        return true;
    }

    bool ReadEscape() {
        if (_end - _at < 2) return Fail("a quotation mark is missing");
        char sign = _at[1];
        _at += 2;
        switch (sign) {
        case '"':
        case '\\':
        case '/': _text += sign; return true;
        case 'b': _text += '\b'; return true;
        case 'f': _text += '\f'; return true;
        case 'n': _text += '\n'; return true;
        case 'r': _text += '\r'; return true;
        case 't': _text += '\t'; return true;
        case 'u': return ReadCode();
        default: return Fail(Format("there is no escape \\{0}", Sign(sign)));
        }
    }

    bool ReadCode() {
        uint32_t code;
        if (!ReadHex(code)) return false;
        if (code >= 0xD800 && code < 0xDC00 && _end - _at > 1 && _at[0] == '\\' && _at[1] == 'u') { // a surrogate pair
            _at += 2;
            uint32_t low;
            if (!ReadHex(low)) return false;
            if (low >= 0xDC00 && low < 0xE000) {
                code = 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
            } else {
                // The first half has no partner, so it becomes the replacement character, and the
                // second code is then treated on its own.
                AppendCharacter(_text, 0xFFFD);
                code = low;
            }
        }
        // Half a surrogate pair is not a character and has no valid UTF-8 form.
        AppendCharacter(_text, code >= 0xD800 && code < 0xE000 ? 0xFFFD : code);
        return true;
    }

    bool ReadHex(uint32_t& code) {
        code = 0;
        for (int i = 0; i < 4; ++i, ++_at) {
            int digit = _at == _end ? -1 : HexDigit(*_at);
            if (digit < 0) return Fail("\\u needs four hexadecimal digits");
            code = code << 4 | static_cast<uint32_t>(digit);
        }
        return true;
    }

    // Moves the stack's items from `first` upwards into one block of the tree's memory. Nodes own
    // nothing, so they need no destructor when that memory is released as a whole.
    std::span<const Node> TakeFrom(size_t first) {
        size_t count = _open.size() - first;
        if (count == 0) return {};
        auto* kept = static_cast<Node*>(_tree._memory.allocate(count * sizeof(Node), alignof(Node)));
        std::uninitialized_copy_n(_open.begin() + static_cast<ptrdiff_t>(first), count, kept);
        _open.resize(first);
        return {kept, count};
    }

    // Takes a reference because the view points at the caller's character; a copy would be gone on
    // return.
    static std::string_view Sign(const char& sign) { return {&sign, 1}; }

    NodeTree& _tree;
    const char* _at;
    const char* _end;
    int _line = 1;
    std::vector<Node> _open;
    std::string _text;
    size_t _wholeThings = 0;
};

const Node* Node::Find(std::string_view key) const {
    // Searches from the back, so {a: 1, a: 2} gives 2.
    for (const Node& item : std::views::reverse(Items))
        if (item.Key == key) return &item;
    return nullptr;
}

// The size is only that of the first block; the resource fetches more when it runs out. The reader
// can run here because all members of the tree exist by now.
NodeTree::NodeTree(std::string_view text, Roots roots) : _memory(text.size() * 2 + 256) { NodeReader(*this, text).Read(roots); }

} // namespace Vantor::Platform
