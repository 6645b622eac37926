#pragma once

#include "platform/view/Renderers.h"
#include "units/character/Character.h"

#include <memory>
#include <vector>

namespace Vantor {

// Dresses each copy of a citizen's template differently, once, from these lists. An empty mesh means none, or the plain shape.
class CitizenWardrobe final : public CharacterPart {
public:
    void Init(Character& host) override;

    static void Describe(Describer<CitizenWardrobe>& type) {
        using Own = CitizenWardrobe;
        type.Fields<&Own::_tops, &Own::_trousers, &Own::_topShapes, &Own::_hairs, &Own::_beards, &Own::_hats, &Own::_skinColors,
            &Own::_hairColors>();
    }

private:
    MaterialList _tops, _trousers;
    std::vector<std::shared_ptr<Mesh>> _topShapes, _hairs, _beards, _hats;
    std::vector<Color> _skinColors, _hairColors;
};

} // namespace Vantor
