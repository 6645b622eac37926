#include "playtest/words/Words.h"

namespace Vantor {

void AddFightWords() {}

} // namespace Vantor
