#include "playtest/words/Words.h"

namespace Vantor {

void AddFarmWords() {}

} // namespace Vantor
