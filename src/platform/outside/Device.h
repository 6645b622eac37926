/*
 * Declares the device services that the game calls: a connection check with ping, and local
 * notifications.
 */
#pragma once

#include "platform/time/Task.h"

#include <chrono>
#include <optional>
#include <string>

namespace Vantor::Platform {

// Tells whether the device is online.
class IReachability : public Owner {
public:
    virtual bool IsUnreachable() const = 0;
    virtual Task<int> Ping(std::string address) = 0; // ms; below 0: no reply
};

struct Notification {
    // Left empty, the center picks a number, and Send returns it.
    std::optional<int> Id;
    std::string Title, Text, Data, Group;
};

// Schedules the device's local notifications.
class INotificationCenter : public Owner {
public:
    virtual void Initialize(std::string channel) = 0;
    virtual void AddChannel(std::string name) = 0;
    virtual Task<bool> AskPermission() = 0;
    virtual std::optional<Notification> OpenedBy() const = 0;
    virtual void CancelAll() = 0;
    virtual void Cancel(int id) = 0;
    // The time is a local one, with no time zone attached, so it follows the wall clock.
    virtual int Send(const Notification& notification, std::string channel, std::chrono::local_seconds at, std::chrono::seconds repeat) = 0;
};

} // namespace Vantor::Platform
