#pragma once

#include "platform/base/Reset.h"
#include "platform/content/Content.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace Vantor::Platform {

// Builds a resource from its record on first use, and shares it from then on. Null if there is no such record.
template <class T, class Config> std::shared_ptr<T> SharedResource(std::string_view id, std::shared_ptr<T> (*make)(const Config&)) {
    static Renewed<std::map<std::string, std::shared_ptr<T>, std::less<>>> made;
    if (auto found = made.find(id); found != made.end()) return found->second;
    const Config* config = Content::Find<Config>(id);
    return config ? made[std::string(id)] = make(*config) : nullptr;
}

} // namespace Vantor::Platform
