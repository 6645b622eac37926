#include "playtest/words/Words.h"

namespace Vantor {

void AddCarWords() {}

} // namespace Vantor
