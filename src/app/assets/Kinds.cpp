#include "app/Kinds.h"
#include "app/assets/ClothAssets.h"
#include "app/assets/WorldAssets.h"
#include "platform/data/Describe.h"
#include "platform/view/Material.h"
#include "platform/view/Mesh.h"

namespace Vantor {

void AddAssetKinds() { AddKinds<Content, BusinessAssets, ClothAssets, GangAssets, ResourceAssets, RespectAssets>(); }

} // namespace Vantor
