#include "playtest/words/Words.h"

namespace Vantor {

void AddLootWords() {}

} // namespace Vantor
