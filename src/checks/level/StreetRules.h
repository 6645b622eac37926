#pragma once

namespace Vantor {

class CheckedLevel;

// What must hold for the lanes, lights and walks of one level's parts. The main part comes first.
void CheckStreets(const CheckedLevel& level);

} // namespace Vantor
