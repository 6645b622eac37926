/*
 * Turns text with short tags into label markup and types it out on a label. The parser repeatedly
 * looks for the next tagged section, keeps the plain text before it, and wraps the section's
 * content in the markup of its style. The pieces are views until they are joined into one string.
 * The typing routine joins them first, then reveals the finished text step by step.
 */
#include "ui/widgets/TaggedTextParser.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"

#include <optional>

namespace Vantor {

namespace {

struct Section {
    size_t Begin, End;
    std::string_view Name, Content;
};

// Finds the first section at or after `from`. If several begin at one position, the one with the shortest name wins.
std::optional<Section> FindSection(std::string_view text, size_t from) {
    for (size_t begin = text.find('[', from); begin != text.npos; begin = text.find('[', begin + 1)) {
        // The search starts two places after the bracket, so a name has at least one letter and
        // "[]" opens nothing. For "[b]now[/b]" the name ends at 2 and the closing tag starts at 6,
        // which gives the section 0 to 10 with the content "now". A bracket without a matching
        // closing tag stays plain text.
        for (size_t end = text.find(']', begin + 2); end != text.npos; end = text.find(']', end + 1)) {
            std::string_view name = text.substr(begin + 1, end - begin - 1);
            std::string closing = "[/" + std::string(name) + "]";
            size_t close = text.find(closing, end + 1);
            if (close != text.npos) return Section{begin, close + closing.size(), name, text.substr(end + 1, close - end - 1)};
        }
    }
    return std::nullopt;
}

constexpr float FastestInterval = 0.015f; // seconds a letter

} // namespace

std::string TaggedTextParser::TaggedString::Full() const { return std::string(TagOpen).append(Text).append(TagClose); }

// The pieces point into the input and the config, so both must outlive them.
std::vector<TaggedTextParser::TaggedString> TaggedTextParser::ParseTaggedStrings(std::string_view input, const TextStyleConfig& config) {
    std::vector<TaggedString> pieces;
    size_t start = 0;
    while (std::optional<Section> section = FindSection(input, start)) {
        if (section->Begin > start) pieces.push_back({input.substr(start, section->Begin - start), {}, {}});
        if (const auto* style = FindBy(config.Styles, section->Name, &TextStyleConfig::TextStyle::Tag))
            pieces.push_back({section->Content, style->TagOpen, style->TagClose});
        else
            LogError(Format("No style found for tag: {0}", section->Name));
        start = section->End;
    }
    if (start < input.size()) pieces.push_back({input.substr(start), {}, {}});
    return pieces;
}

std::string TaggedTextParser::ParseAndCombineText(std::string_view targetString) {
    std::string text;
    for (const TaggedString& piece : ParseTaggedStrings(targetString, Content::Only<TextStyleConfig>())) text += piece.Full();
    return text;
}

Routine TaggedTextParser::AnimateParsedText(
    Ref<Label> textComponent, std::string input, float intervalBetweenLetters, bool progressive, TimeKind clock) {
    std::string text = ParseAndCombineText(input);
    textComponent->SetText(text);
    textComponent->SetVisibleCharacters(0);
    int total = int(CountCharacters(text)); // includes the markup, so the routine runs on a little after the last letter
    for (int shown = 0; shown <= total; ++shown) {
        // With 10 characters the first wait has pace 0.1 and the last is clamped from 1.1 to 1.
        float pace = progressive ? Clamp01(float(shown + 1) / float(total)) : 1;
        co_await Seconds(Lerp(FastestInterval, intervalBetweenLetters, pace), clock);
        // The label may have been destroyed during the wait.
        if (!textComponent) co_return;
        textComponent->SetVisibleCharacters(shown);
    }
}

} // namespace Vantor
