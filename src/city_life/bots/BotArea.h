#pragma once

#include "core/Core.h"
#include "platform/base/Random.h"
#include "platform/scene/Object.h"

#include <array>
#include <vector>

namespace Vantor {

enum class BotAreaKind {
    Interest, // bots stand here, and run from one to another
    Exit, // running bots leave here
    Visibility, // bots exist only in these, and are shown only while the player is in one
};

// A place for rival players: the unit square of its object, at any height.
class BotArea final : public Component {
public:
    BotAreaKind Kind() const { return _kind; }

    Vector3 YieldRandomPoint(RandomSource& random) const;

    Vector3 EvaluatePoint(Vector3 t) const { return GetObject().PointToWorld(t - Vector3(0.5f)); }

    bool Contains(Vector3 worldPoint) const;

    static void Describe(Describer<BotArea>& type) { type.Fields<&BotArea::_kind>(); }

private:
    BotAreaKind _kind = BotAreaKind::Interest;
};

// Collects the bot areas that are active when it is constructed.
class BotAreaStorage {
public:
    BotAreaStorage();

    const std::vector<Ref<BotArea>>& GetAreas(BotAreaKind kind) const { return _areasByKind[size_t(kind)]; }

    bool IsInAnyArea(Vector3 worldPoint, BotAreaKind areaKind) const;

private:
    std::array<std::vector<Ref<BotArea>>, 3> _areasByKind;
};

} // namespace Vantor
