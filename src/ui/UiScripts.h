#pragma once

namespace Vantor {

void AddUiScripts(); // what scripted runs can do on the screen

} // namespace Vantor
