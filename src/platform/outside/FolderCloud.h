#pragma once

#include "platform/outside/Accounts.h"
#include "platform/outside/Device.h"

#include <filesystem>
#include <memory>

namespace Vantor::Platform {

// A stand-in for the backend that keeps accounts, cloud records and the server's wallet in a folder. Nothing leaves the machine.
// All devices that share the folder belong to one person. While the folder holds a file named "offline", they have no connection.
// One FolderCloud is one device: the services that it makes share who is signed in.
class FolderCloud {
public:
    static void SetFolder(std::filesystem::path folder); // with no folder (the default) the device is online, but every sign-in fails
    static void SetOffline(bool isOffline);

    FolderCloud();

    Own<IPlatformAccount> PlatformAccount() const;
    Own<IBackendAccount> BackendAccount() const;
    Own<ICloudSave> CloudSave() const;
    Own<ICloudFunctions> CloudFunctions() const;
    static Own<IReachability> Reachability();

    struct Session;

private:
    std::shared_ptr<Session> _session;
};

} // namespace Vantor::Platform
