/*
 * Draws a random look for a character as it is initialised and puts it on the skin, with the hair
 * hidden under a hat.
 */
#include "city_life/citizens/CitizenWardrobe.h"

#include "core/random/RandomExtensions.h"
#include "units/skin/CharacterSkin.h"

namespace Vantor {

void CitizenWardrobe::Init(Character& host) {
    CharacterPart::Init(host);
    // An empty list gives a default value: without hats the mesh is null, no hat shows and the
    // hair stays visible.
    auto pick = []<class T>(const std::vector<T>& choices) { return choices.empty() ? T() : Next(GameRandom(), choices); };
    CharacterSkin& skin = host.Skin();
    std::shared_ptr<Mesh> topShape = pick(_topShapes), beard = pick(_beards), hat = pick(_hats);
    skin.ChangeBodyParts(BodyPartType::Body, topShape, pick(_tops));
    skin.ChangeBodyParts(BodyPartType::Legs, nullptr, pick(_trousers));
    skin.SetHair(pick(_hairs));
    skin.SetHairActive(!hat);
    skin.SetBeard(beard);
    skin.SetBeardActive(beard != nullptr);
    skin.SetHat(hat, pick(_tops));
    skin.SetHatActive(hat != nullptr);
    skin.SetSkinColor(pick(_skinColors));
    skin.SetHairColor(pick(_hairColors));
}

} // namespace Vantor
