#pragma once

#include "platform/base/Event.h"
#include "platform/base/Log.h"
#include "platform/time/Task.h"

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

namespace Vantor::Platform {

struct RequestFailed : Error {
    using Error::Error;
};

struct AccountError : RequestFailed {
    using RequestFailed::RequestFailed;
    bool AlreadyLinked = false;
};

struct CloudError : Error {
    using Error::Error;
};

struct CloudRateLimited : CloudError {
    using CloudError::CloudError;
};

struct CloudInvalid : CloudError {
    using CloudError::CloudError;
};

// The cloud holds another copy than the one that a write was to replace.
struct CloudConflict : CloudError {
    using CloudError::CloudError;
};

struct FunctionError : Error {
    using Error::Error;
};

struct FunctionRateLimited : FunctionError {
    using FunctionError::FunctionError;
};

enum class SignInStatus : uint8_t { Success, InternalError, Cancelled };

// The player's account on the phone's game platform.
class IPlatformAccount : public Owner {
public:
    virtual void SignIn(std::function<void(SignInStatus)> done) = 0;
    virtual void RequestServerCode(bool forceRefresh, std::function<void(std::string)> done) = 0;
};

// The player's account on the game's server.
class IBackendAccount : public Owner {
public:
    Event<> SignedIn; // raised when BeginLogin succeeds
    virtual Task<> Initialize(std::string environment) = 0;
    virtual Task<> SignInAnonymously() = 0;
    virtual Task<> SignInWithCode(std::string code) = 0;
    virtual Task<> SignInWithToken(std::string token) = 0;
    virtual Task<> LinkCode(std::string code) = 0;
    virtual Task<> LinkToken(std::string token) = 0;
    virtual void SignOut(bool keepCredentials) = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual std::string AccessToken() const = 0;
    virtual Task<> BeginLogin() = 0;
};

struct CloudRecords {
    std::map<std::string, std::string> Entries; // JSON texts by their keys
    std::string Revision; // the name that the last write gave to the copy; empty before the first
};

struct CloudWrite {
    std::vector<std::pair<std::string, std::string>> Entries;
    std::string Replaces, Revision; // the names of the old copy and of the new one
};

class ICloudSave : public Owner {
public:
    virtual Task<CloudRecords> Load(std::vector<std::string> keys) = 0;
    virtual Task<> Save(CloudWrite write) = 0; // throws CloudConflict, and stores all or nothing
};

// Calls functions on the game's server, with JSON arguments and results.
class ICloudFunctions : public Owner {
public:
    virtual Task<std::string> Call(std::string module, std::string function, std::string arguments) = 0;
};

} // namespace Vantor::Platform
