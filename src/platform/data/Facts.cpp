/*
 * Follows a dotted path through described types one word at a time, recursing with the rest:
 * "Slots.0.Id" enters "Slots", then "0", then "Id", whose form turns the value into a fact.
 */
#include "platform/data/Facts.h"

#include "platform/data/Form.h"

namespace Vantor::Platform {

std::optional<Fact> FactIn(const Type& type, const void* thing, std::string_view path) {
    const Form* form = type.FindForm();
    if (!form) return std::nullopt;
    if (path.empty()) return form->ToFact(thing);
    size_t end = std::min(path.find('.'), path.size());
    std::string_view rest = path.substr(std::min(end + 1, path.size()));
    std::optional<Fact> found;
    form->Enter(thing, path.substr(0, end), [&](const Type& inner, const void* value) { found = FactIn(inner, value, rest); });
    return found;
}

} // namespace Vantor::Platform
