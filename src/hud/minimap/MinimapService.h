#pragma once

#include "core/services/Services.h"
#include "platform/base/Tables.h"

namespace Vantor {

// Hides the minimap while at least one blocker is registered.
class MinimapService final : public Owner, public IService {
public:
    void RetainBlock(Owner& blocker); // not used in this city
    void ReleaseBlock(Owner& blocker); // not used in this city

private:
    void Refresh() const;

    OrderedSet<Ref<Owner>> _blockers;
};

} // namespace Vantor
