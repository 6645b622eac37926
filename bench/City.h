#pragma once

#include "core/utility/Layers.h"
#include "platform/base/Reset.h"
#include "platform/content/Content.h"
#include "platform/data/Files.h"
#include "platform/frame/Frame.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"
#include "playtest/Kinds.h"
#include "world/levels/LoadingViewService.h"

#include <unistd.h>

namespace Vantor {

inline bool IsCitySeen() {
    return Services::HasAny(ServiceLifetime::Gameplay) && !Services::Get<LoadingViewService>().IsBlackScreenActive();
}

// From the program's start to the moment when the black screen has lifted from the city.
class City {
public:
    explicit City(const std::string& save = "walker") {
        static const bool isSetUp = (AddAllKinds(), true);
        (void)isSetUp;
        Clock::UseFixedDelta();
        SetUpLayers();
        std::filesystem::create_directories(_saves);
        std::filesystem::copy_file("content/saves/" + save + ".json", _saves / "save.dat");
        Files::SetFolders(_saves, "content");
        Content::Load("content");
        SceneOperation boot = Scenes::Load({.Path = "Boot.txt", .EndsOthers = true});
        while (!IsCitySeen()) App::RunFrame();
    }

    ~City() {
        App::Quit(); // ends the level in order: a running fight still needs its services
        ResetPlatform();
        std::filesystem::remove_all(_saves);
    }

private:
    const std::filesystem::path _saves = std::filesystem::temp_directory_path() / ("vantor_bench." + std::to_string(getpid()));
};

} // namespace Vantor
