/*
 * Accepts every notification call without effect: permission is granted at once, and no
 * notification is ever named as the one that opened the game.
 */
#include "platform/outside/StandIns.h"

namespace Vantor::Platform {

namespace {

class UnseenNotificationCenter final : public INotificationCenter {
public:
    void Initialize(std::string) override {}

    void AddChannel(std::string) override {}

    Task<bool> AskPermission() override { co_return true; }

    std::optional<Notification> OpenedBy() const override { return {}; }

    void CancelAll() override {}

    void Cancel(int) override {}

    int Send(const Notification& notification, std::string, std::chrono::local_seconds, std::chrono::seconds) override {
        // The counter advances even if the notification brings its own id: after a first one with
        // id 7, the next without an id gets 2.
        return notification.Id.value_or(++_lastId);
    }

private:
    int _lastId = 0;
};

} // namespace

Own<INotificationCenter> UnseenNotifications() { return Make<UnseenNotificationCenter>(); }

} // namespace Vantor::Platform
