/*
 * Keeps two lists of names, each without duplicates: places that wait for a class, and services
 * noted as built. StaleNames compares them and also asks the registry, so a mark whose service was
 * never noted is found only while that service is registered.
 */
#include "core/services/NotYet.h"

#include "core/services/Services.h"
#include "platform/base/Log.h"

namespace Vantor::Unbuilt {

namespace {

struct Lists {
    std::vector<std::string> Marked, Built;
};

Lists& Known() { // marks are noted before main() begins
    // Built at the first call, so a mark that is initialized in another source file cannot come
    // before the lists exist.
    static Lists lists;
    return lists;
}

} // namespace

bool Note(std::string_view name) {
    if (!Contains(Known().Marked, name)) Known().Marked.emplace_back(name);
    return true;
}

void NoteBuilt(std::string_view serviceName) {
    if (!Contains(Known().Built, serviceName)) Known().Built.emplace_back(serviceName);
}

void Throw(std::string_view name) { throw InvalidOperation(std::string(name) + " is not built yet"); }

std::span<const std::string> Names() { return Known().Marked; }

std::vector<std::string> StaleNames() {
    std::vector<std::string> stale;
    for (const std::string& name : Known().Marked)
        if (Contains(Known().Built, name) || Services::FindByName(name)) stale.push_back(name);
    return stale;
}

} // namespace Vantor::Unbuilt
