#pragma once

namespace Vantor {

void AddAnnouncerKinds(); // the components of announcers/ and overheads/

} // namespace Vantor
