#include "playtest/words/Words.h"

namespace Vantor {

void AddGuidanceWords() {}

} // namespace Vantor
