/*
 * Strips zero-width spaces from a text, wherever they stand in it.
 */
#include "core/utility/StringExt.h"

namespace Vantor {

std::string CleanZWSP(std::string input) { return Replaced(std::move(input), "\u200B", ""); }

} // namespace Vantor
