/*
 * Maps the fields of RemoteConfig to the server's keys and back, using the same three key
 * constants in both directions.
 */
#include "online/analytics/RemoteConfig.h"

namespace Vantor {

static constexpr const char *ConstructsKey = "ConstructsConfigIndex", *FarmKey = "FarmHealthDropIndex", *TestKey = "ab_test";

RemoteConfigFactory::Values RemoteConfigFactory::CreateDefaults() {
    RemoteConfig config;
    return {{ConstructsKey, config.ConstructsConfigIndex}, {FarmKey, config.FarmHealthDropIndex}, {TestKey, config.AbTestVersion}};
}

RemoteConfig RemoteConfigFactory::CreateRemoteConfig(const Values& values) {
    auto read = [&](const char* key, int fallback) {
        auto found = values.find(key);
        // A missing key keeps its default, so without "ab_test" the version is 1.
        return found == values.end() ? fallback : int(found->second);
    };
    RemoteConfig defaults;
    // The values are matched to the fields by position, so their order must follow the declaration
    // of RemoteConfig.
    return {read(ConstructsKey, defaults.ConstructsConfigIndex), read(FarmKey, defaults.FarmHealthDropIndex),
        read(TestKey, defaults.AbTestVersion)};
}

} // namespace Vantor
