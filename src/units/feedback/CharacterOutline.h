#pragma once

#include "platform/view/Renderers.h"
#include "units/character/Character.h"
#include "units/feedback/OutlinesPack.h"

namespace Vantor {

// The newest outline is seen. None comes back when a newer one is there.
class CharacterOutline final : public CharacterPart {
public:
    void AddOutline(NavigationType navigationType);
    void AddOutline(const std::shared_ptr<Material>& outline);
    void RemoveOutline(const std::shared_ptr<Material>& outline);
    void RemoveAllOutlines();

    static void Describe(Describer<CharacterOutline>&) {}

private:
    MaterialList _outlines;
};

// Shows somebody through walls.
class CharacterSilhouette final : public CharacterPart {
public:
    void EnableSilhouette(const std::shared_ptr<Material>& silhouetteMaterial);
    void DisableSilhouette();

    static void Describe(Describer<CharacterSilhouette>&) {}

private:
    std::shared_ptr<Material> _added;
};

} // namespace Vantor
