/*
 * Registers the records that hold the interface's titles, sprites and colours as kinds of content,
 * next to the Content type itself.
 */
#include "app/Kinds.h"
#include "app/assets/CharacterSkinAssets.h"
#include "app/assets/ClothAssets.h"
#include "app/assets/WorldAssets.h"
#include "platform/data/Describe.h"
#include "platform/view/Material.h"
#include "platform/view/Mesh.h"

namespace Vantor {

void AddAssetKinds() { AddKinds<Content, BusinessAssets, CharacterSkinAssets, ClothAssets, GangAssets, ResourceAssets, RespectAssets>(); }

} // namespace Vantor
