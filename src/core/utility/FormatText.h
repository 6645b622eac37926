#pragma once

#include "core/Core.h"
#include "platform/data/Reading.h"
#include "platform/data/Type.h"

#include <string>
#include <string_view>

namespace Vantor {

// What is wrong with a text whose code fills {0} up to {places - 1}; empty if nothing is. The first `needed` places must be in the text.
std::string FindFormatMistake(std::string_view text, int places, int needed = 0);

// A text in content that is passed to Format with so many arguments. Reading fails if it has other places than those.
template <int Places> struct FormatText {
    std::string Text;

    operator std::string_view() const { return Text; }
};

template <int Places> void ReadValue(FormatText<Places>& format, const Node& node, Reading& reading) {
    TypeOf<std::string>().Read(&format.Text, node, reading);
    if (std::string mistake = FindFormatMistake(format.Text, Places, Places); !mistake.empty()) reading.Mistake(node, mistake);
}

} // namespace Vantor
