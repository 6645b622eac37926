#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

#include <string>
#include <vector>

namespace Vantor::Platform {
struct Sprite;
}

namespace Vantor {

// The pictures and models of the crew's members. An unknown id gives null. Not used in this city.
struct CrewMembersAssets {
    struct CrewMemberAssets {
        std::string Id;
        std::shared_ptr<const Sprite> Icon, BigIcon;
        const Object* Prefab = nullptr;
    };

    std::vector<CrewMemberAssets> CrewMembers;
    std::shared_ptr<const Sprite> DefaultIcon;

    std::shared_ptr<const Sprite> GetIcon(std::string_view memberId) const { return Find(memberId).Icon; }

    std::shared_ptr<const Sprite> GetPreview(std::string_view memberId) const { return Find(memberId).BigIcon; }

    const Object* GetPrefab(std::string_view memberId) const { return Find(memberId).Prefab; }

private:
    CrewMemberAssets Find(std::string_view memberId) const {
        const CrewMemberAssets* member = FindBy(CrewMembers, memberId, &CrewMemberAssets::Id);
        return member ? *member : CrewMemberAssets();
    }
};

} // namespace Vantor
