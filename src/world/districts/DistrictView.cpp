/*
 * Collects the walls below a district and their colliders in Init, and works on those stored lists
 * afterwards.
 */
#include "world/districts/DistrictView.h"

namespace Vantor {

void DistrictView::Init(bool isLocked) {
    GetObject().FindAllDown(_wallViews, Inactive::Include);
    for (const Ref<WallView>& wall : _wallViews) {
        wall->Init(isLocked);
        wall->GetObject().FindAllDown(_wallColliders, Inactive::Include);
    }
}

// Has no effect before Init, since the list of walls is still empty then.
void DistrictView::CompleteUnlock() {
    for (const Ref<WallView>& wall : _wallViews) wall->Deactivate();
}

std::vector<AreaChecker*> DistrictView::Areas() const {
    std::vector<AreaChecker*> areas;
    // Looks at direct children only, so an area nested deeper is left out.
    for (Object* child : GetObject().Children())
        if (auto* area = child->Find<AreaChecker>()) areas.push_back(area);
    return areas;
}

} // namespace Vantor
