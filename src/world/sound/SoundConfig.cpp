/*
 * Walks the fields of the sound configuration and reports each empty list or table, without
 * stopping at the first problem.
 */
#include "world/sound/SoundConfig.h"

#include "platform/base/Text.h"
#include "platform/data/Fields.h"

namespace Vantor {

template <class T> static void CheckEntry(std::string_view table, const T& entry, Problems& problems) {
    ForEachField(entry, [&]<class S>(std::string_view name, const S& sounds) {
        if constexpr (std::same_as<S, SoundList>)
            if (sounds.empty()) problems.Add(table, Format("an entry has no {0}", name));
    });
}

// Calls itself for the two nested groups. Fields without empty(), such as a single SoundData, are
// passed over.
template <class T> static void CheckSounds(const T& sounds, Problems& problems) {
    ForEachField(sounds, [&]<class S>(std::string_view name, const S& sound) {
        if constexpr (std::same_as<S, MusicSounds> || std::same_as<S, ScreenSounds>) {
            CheckSounds(sound, problems);
        } else if constexpr (requires { sound.empty(); }) {
            if (sound.empty()) problems.Add(name, "is silent");
            // Tables such as WeaponSounds are also searched for empty lists inside their entries.
            // A SoundList has no such inner lists.
            if constexpr (!std::same_as<S, SoundList>)
                for (const auto& entry : sound) CheckEntry(name, entry, problems);
        }
    });
}

void Check(const SoundConfig& config, Problems& problems) { CheckSounds(config, problems); }

} // namespace Vantor
