#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "core/services/Services.h"
#include "core/utility/TaskResult.h"
#include "platform/outside/Accounts.h"
#include "platform/outside/WalletModule.h"

namespace Vantor {

struct ResourceInfo {
    Vantor::ResourceType ResourceType;
    int Amount = 0;
};

struct AddResourceResult {
    Vantor::TaskResult TaskResult;
    int CurrentAmount = 0; // the server's balance after the add
};

struct GetResourcesResult {
    Vantor::TaskResult TaskResult;
    std::vector<ResourceInfo> Infos = {};
};

// Calls the wallet that the server keeps for the signed-in player. The game's own wallet is not touched. No feature uses it, so the app
// registers none. Its operations throw only Cancelled.
class CloudCodeService final : public Owner, public IService {
public:
    static constexpr std::string_view Module = "CloudCode";

    explicit CloudCodeService(Own<ICloudFunctions> functions) : _functions(std::move(functions)) {}

    Task<TaskResult> PingAsync(CancellationToken token); // not used in this city
    // Not used in this city.
    Task<GetResourcesResult> GetResourcesAsync(CancellationToken token); // skips currencies that are no resource of the game
    Task<AddResourceResult> AddResourceAsync(ResourceType resourceType, int amount, CancellationToken token); // not used in this city
    Task<TaskResult> AddResourcesAsync(std::vector<Dtos::CurrencyInfo> currencyInfos, CancellationToken token); // not used in this city
    Task<TaskResult> SpendResourceAsync(ResourceType resourceType, int amount, CancellationToken token); // not used in this city

private:
    Own<ICloudFunctions> _functions;
};

} // namespace Vantor
