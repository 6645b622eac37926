#pragma once

#include "core/services/Services.h"
#include "online/auth/Authentications.h"

namespace Vantor {

class UICloudResolveView;

// Signs the player in from the settings window, once in each run. It keeps no sign-in state: the game reads CloudService::SaveResolved for
// that.
class AuthenticationService final : public Owner, public IService {
public:
    static constexpr std::string_view Environment = "production";

    AuthenticationService(Own<IPlatformAccount> gamesPlatform, Own<IBackendAccount> backend)
        : _gamesPlatform(std::move(gamesPlatform)), _backend(std::move(backend)) {}

    Task<> InitAsync(CancellationToken token); // every sign-in begins with it; after one success it does nothing

    std::string GetPlayerId() const { return {}; }

    Task<TaskResult> PlatformSignInAsync(CancellationToken token);
    Task<TaskResult> AnonymousSignInAsync(CancellationToken token); // not used in this city

    // Signs in, then loads and resolves the cloud save. Throws only Cancelled.
    Task<TaskResult> SettingsSignIn(Ref<UICloudResolveView> view, CancellationToken token);

    Own<IAuthentication> CreatePlatformAuthentication() const { return Make<GamesPlatformAuthentication>(Accounts()); }

    Own<ISettingsLogin> CreateSettingsLogin() const { return Make<GamesPlatformSettingsLogin>(Accounts()); } // not used in this city

private:
    Task<TaskResult> SignInAsync(Own<IAuthentication> authentication, std::string name, CancellationToken token);

    AccountServices Accounts() const { return {*_gamesPlatform, *_backend}; }

    Own<IPlatformAccount> _gamesPlatform;
    Own<IBackendAccount> _backend;
    bool _isInitialized = false;
};

} // namespace Vantor
