#pragma once

namespace Vantor::Platform {

void AddSoundKinds(); // registers sources, listeners, clips and mixers, and adds their work to the frame

} // namespace Vantor::Platform
