#include "playtest/words/Words.h"

namespace Vantor {

void AddStreetWords() {}

} // namespace Vantor
