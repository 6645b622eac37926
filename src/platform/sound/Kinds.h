#pragma once

namespace Vantor::Platform {

void AddSoundKinds(); // sources, listeners, clips and mixers of content files; sound's place in the frame

} // namespace Vantor::Platform
