#pragma once

#include "online/auth/AccountProcesses.h"

namespace Vantor {

// One way of signing in to the backend. Made for one use.
class IAuthentication : public Owner {
public:
    explicit IAuthentication(AccountServices services) : _services(services) {}

    virtual Task<TaskResult> SignInAsync(CancellationToken token) = 0;

protected:
    AccountServices _services;
};

struct AnonymousAuthentication final : IAuthentication {
    using IAuthentication::IAuthentication;

    Task<TaskResult> SignInAsync(CancellationToken token) override { return AnonymousSignInProcess(_services, std::move(token)); }
};

struct GamesPlatformAuthentication final : IAuthentication {
    using IAuthentication::IAuthentication;
    Task<TaskResult> SignInAsync(CancellationToken token) override;
};

struct AccountServiceAuthentication final : IAuthentication {
    using IAuthentication::IAuthentication;
    Task<TaskResult> SignInAsync(CancellationToken token) override;
};

// Links an outside identity to the player who is signed in. If it belongs to another player already, signs in as that player instead.
class ISettingsLogin : public Owner {
public:
    explicit ISettingsLogin(AccountServices services) : _services(services) {}

    virtual Task<TaskResult> LoginAsync(CancellationToken token) = 0;

protected:
    AccountServices _services;
};

struct GamesPlatformSettingsLogin final : ISettingsLogin {
    using ISettingsLogin::ISettingsLogin;
    Task<TaskResult> LoginAsync(CancellationToken token) override;
};

struct AccountServiceSettingsLogin final : ISettingsLogin {
    using ISettingsLogin::ISettingsLogin;
    Task<TaskResult> LoginAsync(CancellationToken token) override;
};

} // namespace Vantor
