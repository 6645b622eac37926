#pragma once

namespace Vantor {

class UIDebugGroup;

// Fills a page of the developer menu with the controls for quality, fog, bloom and streaming.
void InitQualityDebugPage(UIDebugGroup& page);

} // namespace Vantor
