#pragma once

#include "platform/data/Files.h"
#include "platform/data/Type.h"

#include <memory>
#include <string>
#include <string_view>

namespace Vantor::Platform {

std::string WriteRecord(const Type& type, const void* record);
std::shared_ptr<void> TryReadRecord(const Type& type, std::string_view text);
std::shared_ptr<void> SalvageRecord(const Type& type, std::string_view text, int& lost);

// The text of a save. Reading it and writing it again gives the same bytes.
template <class T> std::string WriteJson(const T& record) { return WriteRecord(Described<T>(), &record); }

// Returns null if the text is broken, empty or "null". It never throws.
template <class T> std::shared_ptr<T> TryReadJson(std::string_view text) {
    return std::static_pointer_cast<T>(TryReadRecord(Described<T>(), text));
}

// Reads what can be read, and counts the values that are lost. Returns null only if the text as a whole is broken.
template <class T> std::shared_ptr<T> SalvageJson(std::string_view text, int& lost) {
    return std::static_pointer_cast<T>(SalvageRecord(Described<T>(), text, lost));
}

} // namespace Vantor::Platform
