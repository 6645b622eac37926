#pragma once

#include "core/Core.h"
#include "platform/time/Routine.h"
#include "world/streaming/BusinessId.h"

#include <string>
#include <vector>

namespace Vantor {

class MapPresenter;
class UIMapButtonView;
class UIMinimap;

// Hands the map to the player once a second district is in sight: by its button and the minimap. From then on it presents on the map what
// has just changed in the city, always in a quiet moment. MapService owns it.
class MapGuide final : public Owner {
public:
    explicit MapGuide(MapPresenter& map);

    void Run(); // once play has begun
    void Update(); // late in every frame

    void Offer(); // shows the button; from now on a tap on the minimap opens the map, too

    bool IsOffered() const { return _isOffered; }

    // For the story, right after it has won a district: shows that before the story goes on. If the player can't look now, it comes later.
    Routine PresentVictory(std::string district);

private:
    // What the map has to tell.
    struct News {
        std::vector<std::string> Districts; // captured ones
        std::vector<BusinessId> Businesses;
    };

    static News ReadNews();

    Routine GuideRoutine();
    Routine PresentCapture(std::string district);
    Routine PresentRoutine();
    Routine IntroduceRoutine();
    static Routine UntilQuiet();

    Ref<MapPresenter> _map;
    Ref<UIMapButtonView> _button;
    Ref<UIMinimap> _minimap;
    News _seen; // presented already, or older than this start of the game
    bool _isOffered = false;
};

} // namespace Vantor
