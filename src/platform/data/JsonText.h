#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Vantor::Platform {

// Writes the JSON of a save, with every member and item on its own line, indented by two spaces a level.
class JsonText {
public:
    void Begin(char bracket); // '{' or '['
    void Key(std::string_view key); // starts a member of the open record
    void Item(); // starts the next item of the open list
    void End(char bracket);

    void Plain(std::string_view text) { _text += text; } // null, true, numbers

    void Number(int64_t value);
    void Number(uint64_t value);
    void Number(float value);
    void Number(double value);
    void Text(std::string_view text); // in quotes

    std::string Take() { return std::move(_text); }

private:
    void NextLine();

    std::string _text;
    size_t _depth = 0;
    bool _isFirst = true;
};

} // namespace Vantor::Platform
