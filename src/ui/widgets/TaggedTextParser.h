#pragma once

#include "core/Core.h"
#include "platform/ui/Graphic.h"

#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// What the short tags of dialogs stand for: "[b]now[/b]" becomes the markup of labels.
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

    // A section closes at the first closing tag of its name; what lies inside stays as it is. A section whose style nobody knows is left
    // out.
    static std::vector<TaggedString> ParseTaggedStrings(std::string_view input, const TextStyleConfig& config);
    static std::string ParseAndCombineText(std::string_view targetString); // in the game's styles

    // Types the text letter by letter. Progressive: fast at first, slowing down to the interval.
    static Routine AnimateParsedText(
        Ref<Label> textComponent, std::string input, float intervalBetweenLetters, bool progressive, TimeKind clock = TimeKind::Real);
};

} // namespace Vantor
