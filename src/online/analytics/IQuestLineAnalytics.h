#pragma once

#include "core/services/Services.h"

#include <string>

namespace Vantor {

// Names the main quest that the player is on.
class IQuestLineAnalytics : public IService {
public:
    virtual int GetCurrentQuestSequentialIndex() const = 0; // the number of quests before it
    virtual std::string GetCurrentQuestID() const = 0;
};

} // namespace Vantor
