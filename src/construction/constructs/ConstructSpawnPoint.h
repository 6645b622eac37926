#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor::Platform {
class Problems;
}

namespace Vantor {

// Where a construct stands. Its id is also the key of the construct's config, view and saved records.
class ConstructSpawnPoint final : public Component {
public:
    const std::string& Id() const { return _id; }

    friend void Check(const ConstructSpawnPoint& point, Platform::Problems& problems);

    static void Describe(Describer<ConstructSpawnPoint>& type) { type.Fields<&ConstructSpawnPoint::_id>(); }

private:
    std::string _id;
};

} // namespace Vantor
