/*
 * Makes SavedIdsConfig known as a kind of record that Content holds.
 */
#include "checks/Kinds.h"

#include "checks/level/SavedIdsConfig.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddCheckKinds() { AddKinds<Content, SavedIdsConfig>(); }

} // namespace Vantor
