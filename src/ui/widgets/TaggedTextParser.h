#pragma once

#include "core/Core.h"
#include "platform/ui/Graphic.h"

#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// Maps the short tags of dialogs, as in "[b]now[/b]", to label markup.
struct TextStyleConfig {
    struct TextStyle {
        std::string Tag, TagOpen, TagClose;
    };

    std::string Id;
    std::vector<TextStyle> Styles;
};

struct TaggedTextParser {
    struct TaggedString {
        std::string_view Text, TagOpen, TagClose;

        std::string Full() const;
    };

    // A section ends at the first closing tag of its name; tags inside it are not parsed. A section with an unknown style is dropped.
    static std::vector<TaggedString> ParseTaggedStrings(std::string_view input, const TextStyleConfig& config);
    static std::string ParseAndCombineText(std::string_view targetString); // in the game's styles

    // Types the text letter by letter. Progressive: fast at first, slowing down to the interval.
    static Routine AnimateParsedText(
        Ref<Label> textComponent, std::string input, float intervalBetweenLetters, bool progressive, TimeKind clock = TimeKind::Real);
};

} // namespace Vantor
