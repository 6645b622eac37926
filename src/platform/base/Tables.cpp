/*
 * Turns failed table calls into exceptions whose text names the key or index and the table's
 * types, cut from the caller's __PRETTY_FUNCTION__.
 */
#include "platform/base/Tables.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"

namespace Vantor::Platform {

// "V &Vantor::Platform::OrderedMap<int, Car>::Get(const Q &) [K = int, V = Car, ...]": "K = int, V = Car"
static std::string_view TypesIn(std::string_view function) {
    // Without a '[' rfind gives npos, and npos + 1 wraps to 0, so the text is taken from its
    // start.
    size_t start = function.rfind('[') + 1;
    return function.substr(start, function.size() - start - 1);
}

void ThrowNoKey(const char* table, const std::string& key) { throw KeyNotFound(Format("No {0} in the table of {1}", key, TypesIn(table))); }

void ThrowKeyTwice(const char* table, const std::string& key) {
    throw ArgumentError(Format("A second {0} for the table of {1}", key, TypesIn(table)));
}

void ThrowNoIndex(const char* table, size_t index, size_t size) {
    throw OutOfRange(Format("No entry {0} among the {1} of {2}", index, size, TypesIn(table)));
}

} // namespace Vantor::Platform
