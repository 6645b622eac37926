#pragma once

#include "core/Core.h"

namespace Vantor {

// Where a construct stands. Its id is also the key of the construct's config, view and saved records.
class ConstructSpawnPoint final : public Component {
public:
    const std::string& Id() const { return _id; }

    friend void Check(const ConstructSpawnPoint& point, Problems& problems);

    static void Describe(Describer<ConstructSpawnPoint>& type) { type.Fields<&ConstructSpawnPoint::_id>(); }

private:
    std::string _id;
};

} // namespace Vantor
