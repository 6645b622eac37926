#pragma once

#include "core/Core.h"
#include "platform/base/Random.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"

#include <array>
#include <optional>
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

    int Quarter() const { return _quarter; }

    Vector3 YieldRandomPoint(RandomSource& random) const;

    Vector3 EvaluatePoint(Vector3 t) const { return GetObject().PointToWorld(t - Vector3(0.5f)); }

    bool Contains(Vector3 worldPoint) const;

    static void Describe(Describer<BotArea>& type) { type.Fields<&BotArea::_kind, &BotArea::_quarter>(); }

private:
    BotAreaKind _kind = BotAreaKind::Interest;
    int _quarter = 0; // the blocks between which no street lies
};

// Collects the bot areas that are active when it is constructed, and keeps the bots apart.
class BotAreaStorage {
public:
    BotAreaStorage();

    // Where bots can be now: not in a locked district, and if asked, in the same quarter as that place, so that nobody crosses a street.
    std::vector<Ref<BotArea>> GetOpenAreas(BotAreaKind kind, std::optional<int> quarter = {}) const;

    // A point of the navigation mesh in the area that is clear of the other bots' places. It is taken until the Undo acts.
    Vector3 TakePlace(const BotArea& area, RandomSource& random, Undo& place);

    const std::vector<Ref<BotArea>>& GetAreas(BotAreaKind kind) const { return _areasByKind[size_t(kind)]; }

    bool IsInAnyArea(Vector3 worldPoint, BotAreaKind areaKind) const;

private:
    std::array<std::vector<Ref<BotArea>>, 3> _areasByKind;
    OrderedMap<int, Vector3> _takenPlaces;
    int _lastPlace = 0;
};

} // namespace Vantor
