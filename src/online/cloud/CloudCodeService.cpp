/*
 * Wraps the server's wallet functions. Each operation sends JSON arguments through
 * CallModuleEndpointProcess and gets back a code with a parsed payload. Success needs two things:
 * an answer that can be read, and the status Success inside it. Without a readable answer the
 * payload is null, so it has to be tested before use.
 */
#include "online/cloud/CloudCodeService.h"

#include "core/persistence/ResourceService.h"
#include "core/utility/StringExt.h"
#include "core/utility/TaskUtils.h"
#include "platform/data/Describe.h"
#include "platform/data/Saving.h"

namespace Vantor {

template <class T> struct EndpointResponse {
    // Qualified, because the member of the same name hides the type within the struct.
    Vantor::TaskResult TaskResult;
    std::shared_ptr<T> Payload = nullptr; // only with Success
};

template <class T> static std::shared_ptr<T> ReadPayload(const std::string& answer) {
    if constexpr (std::is_enum_v<T>) { // a bare number
        std::optional<int> number = TryConvert<int>(answer);
        // The number isn't checked against the enum's values. Text that can't be converted gives
        // null, which the caller turns into CloudCodeException.
        return number ? std::make_shared<T>(T(*number)) : nullptr;
    } else {
        return TryReadJson<T>(answer);
    }
}

template <class T> static Task<EndpointResponse<T>> CallModuleEndpointProcess(
    Ref<ICloudFunctions> functions, std::string function, std::string arguments, CancellationToken token) {
    try {
        Task<std::string> call = functions->Call(std::string(CloudCodeService::Module), function, arguments);
        std::string answer = co_await TaskUtils::AwaitWithTimeout(std::move(call), RequestTimeout);
        // A cancellation during the call is noticed here at the latest. The answer is then
        // dropped, though the server may have carried out the request.
        token.ThrowIfCancelled();
        std::shared_ptr<T> payload = ReadPayload<T>(answer);
        co_return EndpointResponse<T>{payload ? TaskResult::Success : TaskResult::CloudCodeException, payload};
    } catch (...) {
        // Called inside the handler, while the exception is still the current one. Payload stays
        // null, so HasStatus is false whatever status is asked for.
        co_return EndpointResponse<T>{ServerFunctionError()};
    }
}

static std::string CreateResourceArgs(ResourceType resourceType, int amount) {
    return WriteJson(Dtos::CurrencyArgs{ToCloudCodeId(resourceType), amount});
}

template <class T> static bool HasStatus(const EndpointResponse<T>& response, Dtos::Status status) {
    return response.Payload && response.Payload->Status == status;
}

Task<TaskResult> CloudCodeService::PingAsync(CancellationToken token) {
    auto response = co_await CallModuleEndpointProcess<Dtos::PingResponse>(*_functions, "Ping", "{}", token);
    co_return HasStatus(response, Dtos::Status::Success) ? TaskResult::Success : TaskResult::CloudCodeException;
}

Task<GetResourcesResult> CloudCodeService::GetResourcesAsync(CancellationToken token) {
    auto response = co_await CallModuleEndpointProcess<Dtos::GetCurrenciesResponse>(*_functions, "GetCurrencies", "{}", token);
    // An error of the call keeps its own code here, while a refusal by the server becomes
    // CloudCodeException below.
    if (response.TaskResult != TaskResult::Success) co_return GetResourcesResult{response.TaskResult};
    if (!HasStatus(response, Dtos::Status::Success)) co_return GetResourcesResult{TaskResult::CloudCodeException};
    GetResourcesResult result{TaskResult::Success};
    for (const Dtos::CurrencyInfo& currency : response.Payload->Infos)
        if (auto type = TryToResourceType(currency.Id)) result.Infos.push_back({*type, currency.Amount});
    co_return result;
}

Task<AddResourceResult> CloudCodeService::AddResourceAsync(ResourceType resourceType, int amount, CancellationToken token) {
    std::string arguments = CreateResourceArgs(resourceType, amount);
    auto response = co_await CallModuleEndpointProcess<Dtos::AddCurrencyResponse>(*_functions, "AddCurrency", arguments, token);
    // A failed call and a refusal both become CloudCodeException here. CurrentAmount is then 0,
    // which is no balance.
    if (!HasStatus(response, Dtos::Status::Success)) co_return AddResourceResult{TaskResult::CloudCodeException};
    co_return AddResourceResult{TaskResult::Success, response.Payload->Amount};
}

Task<TaskResult> CloudCodeService::AddResourcesAsync(std::vector<Dtos::CurrencyInfo> currencyInfos, CancellationToken token) {
    std::string arguments = WriteJson(Dtos::CurrenciesArgs{std::move(currencyInfos)});
    // This endpoint answers with a bare status number instead of an object, so the payload itself
    // is compared and HasStatus doesn't fit.
    auto response = co_await CallModuleEndpointProcess<Dtos::Status>(*_functions, "AddCurrencies", arguments, token);
    co_return response.Payload && *response.Payload == Dtos::Status::Success ? TaskResult::Success : TaskResult::CloudCodeException;
}

Task<TaskResult> CloudCodeService::SpendResourceAsync(ResourceType resourceType, int amount, CancellationToken token) {
    std::string arguments = CreateResourceArgs(resourceType, amount);
    auto response = co_await CallModuleEndpointProcess<Dtos::SpendCurrencyResponse>(*_functions, "SpendCurrency", arguments, token);
    // Tested first, since the next line would turn a lack of currency into CloudCodeException like
    // the other failures.
    if (HasStatus(response, Dtos::Status::NotEnoughCurrency)) co_return TaskResult::NotEnoughCurrency;
    co_return HasStatus(response, Dtos::Status::Success) ? TaskResult::Success : TaskResult::CloudCodeException;
}

} // namespace Vantor
