#pragma once

#include <string>
#include <vector>

// The records that the game and the server's wallet module exchange. The field names are the JSON keys.
namespace Vantor::Platform::Dtos {

enum class Status { Success, FailHttpStatusCode, NotEnoughCurrency, ApiException, Exception };

struct CurrencyInfo {
    std::string Id;
    int Amount = 0;
};

struct CurrencyArgs {
    std::string currencyId;
    int amount = 0;
};

struct CurrenciesArgs {
    std::vector<CurrencyInfo> currencyInfos;
};

// An answer that names no status is a failure.
struct PingResponse {
    Dtos::Status Status = Status::Exception;
};

using SpendCurrencyResponse = PingResponse;

struct AddCurrencyResponse {
    Dtos::Status Status = Status::Exception;
    int Amount = 0; // the balance afterwards
};

struct GetCurrenciesResponse {
    Dtos::Status Status = Status::Exception;
    std::vector<CurrencyInfo> Infos = {};
};

} // namespace Vantor::Platform::Dtos
