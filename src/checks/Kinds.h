#pragma once

namespace Vantor {

void AddCheckKinds(); // registers the record that only the content checker reads

} // namespace Vantor
