#include "world/sound/SoundConfig.h"

#include "platform/data/Fields.h"

namespace Vantor {

template <class T> static void CheckSounds(const T& sounds, Problems& problems) {
    ForEachField(sounds, [&]<class S>(std::string_view name, const S& sound) {
        if constexpr (std::same_as<S, MusicSounds> || std::same_as<S, ScreenSounds>) {
            CheckSounds(sound, problems);
        } else if constexpr (requires { sound.empty(); }) {
            if (sound.empty()) problems.Add(name, "is silent");
        }
    });
}

void Check(const SoundConfig& config, Problems& problems) { CheckSounds(config, problems); }

} // namespace Vantor
