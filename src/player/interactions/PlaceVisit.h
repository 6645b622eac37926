#pragma once

namespace Vantor {

// Tells a player who comes to a place from one who only runs across it, so that the place's window stops nobody on the way.
class PlaceVisit {
public:
    // To be called regularly. True from when the player has stopped in the place, or has been there for a moment, until they leave.
    bool Refresh(bool isInside);

private:
    double _enteredAt = 0; // game time
    bool _isInside = false, _isVisiting = false;
};

} // namespace Vantor
