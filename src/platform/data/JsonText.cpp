/*
 * Builds the text of a save by appending to one string. Key and Item both go through NextLine,
 * which puts the comma, line break and indentation in front of an entry, so its value has to be
 * written right after them. Begin and End are called in pairs, since they carry the depth.
 */
#include "platform/data/JsonText.h"

#include "platform/base/Text.h"

#include <charconv>
#include <cmath>
#include <cstdio>

namespace Vantor::Platform {

namespace {

template <class N> void AppendWhole(std::string& text, N value) {
    // The longest value, -9223372036854775808, takes 20 characters.
    char digits[24];
    text.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
}

// The shortest text that reads back the same, and never looks like an integer: 3.0.
template <class F> void AppendReal(std::string& text, F value) {
    std::string number = NumberText(value);
    // JSON has no literal for infinity or NaN, so they are written in quotes.
    if (!std::isfinite(value))
        text += '"' + number + '"';
    else
        text += number.find_first_of(".E") == number.npos ? number + ".0" : number;
}

} // namespace

void JsonText::NextLine() {
    if (!_isFirst) _text += ',';
    _isFirst = false;
    _text += '\n';
    _text.append(_depth * 2, ' ');
}

void JsonText::Begin(char bracket) {
    _text += bracket;
    ++_depth;
    _isFirst = true;
}

void JsonText::End(char bracket) {
    --_depth;
    // A bracket without entries closes on its own line, as {} or [].
    if (!_isFirst) {
        _text += '\n';
        _text.append(_depth * 2, ' ');
    }
    _text += bracket;
    // The closed bracket was itself an entry of the one around it, so the next entry there needs a
    // comma.
    _isFirst = false;
}

void JsonText::Key(std::string_view key) {
    NextLine();
    Text(key);
    _text += ": ";
}

void JsonText::Item() { NextLine(); }

void JsonText::Number(int64_t value) { AppendWhole(_text, value); }

void JsonText::Number(uint64_t value) { AppendWhole(_text, value); }

void JsonText::Number(float value) { AppendReal(_text, value); }

void JsonText::Number(double value) { AppendReal(_text, value); }

void JsonText::Text(std::string_view text) {
    _text += '"';
    size_t written = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        auto sign = static_cast<unsigned char>(text[i]);
        if (sign >= ' ' && sign != '"' && sign != '\\') continue;
        // Appends the run of ordinary characters before this sign in one go, then moves past the
        // sign, whose escape follows.
        _text.append(text, written, i - written);
        written = i + 1;
        switch (sign) {
        case '"': _text += "\\\""; break;
        case '\\': _text += "\\\\"; break;
        case '\b': _text += "\\b"; break;
        case '\f': _text += "\\f"; break;
        case '\n': _text += "\\n"; break;
        case '\r': _text += "\\r"; break;
        case '\t': _text += "\\t"; break;
        default: {
            char code[8];
            std::snprintf(code, sizeof code, "\\u%04x", sign);
            _text += code;
        }
        }
    }
    _text.append(text, written);
    _text += '"';
}

} // namespace Vantor::Platform
