#pragma once

#include "platform/view/Renderers.h"
#include "units/character/Character.h"
#include "units/feedback/OutlinesPack.h"

namespace Vantor {

// Draws an outline around a character. Only the newest outline shows, and adding an older one again does not bring it back.
class CharacterOutline final : public CharacterPart {
public:
    void AddOutline(NavigationType navigationType);
    void AddOutline(const std::shared_ptr<Material>& outline);
    void RemoveOutline(const std::shared_ptr<Material>& outline); // not used in this city
    void RemoveAllOutlines();

    static void Describe(Describer<CharacterOutline>&) {}

private:
    MaterialList _outlines;
};

// Makes a character visible through walls. Not used in this city.
class CharacterSilhouette final : public CharacterPart {
public:
    void EnableSilhouette(const std::shared_ptr<Material>& silhouetteMaterial);
    void DisableSilhouette();

    static void Describe(Describer<CharacterSilhouette>&) {}

private:
    std::shared_ptr<Material> _added;
};

} // namespace Vantor
