/*
 * Changes the balances inside the saved game and tells listeners about it. OnAwake has to run
 * first, because it fetches the pointer through which the balances are reached. Add, Spend and
 * TopUp all end in Change, which writes the new balance before it raises the events. The text
 * functions derive the player's wording and the server's id from the name of the type.
 */
#include "core/persistence/ResourceService.h"

#include "core/persistence/StateServices.h"
#include "core/utility/StringConstants.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/data/Enums.h"

#include <algorithm>
#include <climits>

namespace Vantor {

void ResourceService::OnAwake() { _resourcesState = &SavedGame().ResourcesState; }

int ResourceService::Get(ResourceType type) const { return _resourcesState->GetResource(type); }

static void RejectNegativeAmount(int amount) {
    if (amount < 0) throw OutOfRange(Format("Negative values are not supported (amount: {0})", amount));
}

// A full wallet stays full instead of wrapping around to a debt.
void ResourceService::Add(ResourceType type, int amount) {
    RejectNegativeAmount(amount);
    // At a balance of INT_MAX - 5, adding 20 credits 5, and listeners are told 5. The max keeps
    // the subtraction from overflowing if a balance is below 0.
    Change(type, std::min(amount, INT_MAX - std::max(0, Get(type))));
}

void ResourceService::Spend(ResourceType type, int amount) {
    RejectNegativeAmount(amount);
    if (amount == 0) return;
    if (Get(type) < amount) throw OutOfRange(Format("Trying to spend {0} from {1}", amount, Get(type)));
    Change(type, -amount);
}

void ResourceService::Change(ResourceType type, int delta) {
    // Also reached when a full wallet has cut the credit to 0: no event is raised then.
    if (delta == 0) return;
    _resourcesState->AddResource(type, delta);
    AmountChanged.Raise(type, delta);
    AmountSet.Raise(type, Get(type)); // read again: a listener may have changed it
}

bool ResourceService::TopUp(ResourceType type, int total) {
    // With 4 in the wallet and a total of 10, 6 are added. A balance above the total is left as it
    // is.
    int missing = total - Get(type);
    if (missing > 0) Add(type, missing);
    return missing > 0;
}

std::string NotEnoughText(ResourceType type) { return Format(StringConstants::NotEnoughResource, ToWords(type)); }

std::string ToWords(ResourceType type) {
    std::string words;
    for (char letter : NameOf(type)) {
        // Anything but a to z begins a new word, digits included: MetalTier2 becomes "METAL TIER
        // 2".
        bool isInWord = letter >= 'a' && letter <= 'z';
        if (!isInWord && !words.empty()) words += ' ';
        words += letter;
    }
    return UpperCased(words);
}

std::string ToCloudCodeId(ResourceType type) { return UpperCased(NameOf(type)); }

std::optional<ResourceType> TryToResourceType(std::string_view cloudCodeId) {
    for (auto [type, name] : MembersOf<ResourceType>())
        if (ToCloudCodeId(type) == cloudCodeId) return type;
    return {};
}

} // namespace Vantor
