/*
 * Parses a label's text on demand, measures it and shapes it into triangles. Setters that change
 * the letters go through Renew, which drops the parsed ones; Letters() reads them again at the
 * next measuring or drawing.
 */
#include "platform/base/Text.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Layout.h"

namespace Vantor::Platform {

void Label::SetText(std::string_view text) {
    if (text == _text) return;
    _text = text;
    Renew();
}

void Label::SetFontSize(float units) {
    if (units == _fontSize) return;
    _fontSize = units;
    Renew();
}

void Label::Renew() {
    _isRead = false;
    MarkChanged();
    MarkLayout(Rectangle::Of(*this));
}

void Label::SetVisibleCharacters(int count) {
    if (count == _visibleCharacters) return;
    _visibleCharacters = count;
    // No layout is marked, since PreferredSize measures all letters, shown or not.
    MarkChanged();
}

const std::vector<Letter>& Label::Letters() const {
    if (!_isRead) ReadText(_text, _fontSize, _font, _pictures, _letters);
    _isRead = true;
    return _letters;
}

static bool IsGlyph(const Letter& letter) { return letter.Code != '\n'; }

size_t Label::ShownEnd() const { // the index after the last visible letter
    const std::vector<Letter>& letters = Letters();
    int left = _visibleCharacters;
    size_t end = 0;
    for (; end < letters.size(); ++end) {
        // Line breaks do not use up the count: with a count of 2, the letters a, break, b, c end
        // at index 3, after the b.
        if (IsGlyph(letters[end]) && left-- <= 0) break;
    }
    return end;
}

std::string Label::Plain() const {
    std::string plain;
    for (const Letter& letter : Letters()) {
        // A letter that stands for a picture adds nothing to the plain text.
        if (letter.Picture < 0) AppendCharacter(plain, letter.Code);
    }
    return plain;
}

Vector2 Label::PreferredSize(float width) const {
    // One buffer for all labels, which saves allocations; two threads must not measure at once.
    static std::vector<TextLine> lines;
    return BreakLines(Letters(), width, _fontSize, lines);
}

void Label::Build(std::vector<UiVertex>& into) const {
    ShapeText(Letters(), Place(), _fontSize, {GetColor(), _align, _font, &_pictures, GetMaterial().get(), ShownEnd()}, into);
}

} // namespace Vantor::Platform
