#pragma once

#include "platform/content/Content.h"

#include <string>
#include <vector>

namespace Vantor::Platform {

// Keeps the calls that content has bound to its object's events. Events are not cloned, so each copy subscribes again from this list.
class EventCalls final : public Component {
public:
    static void Describe(Describer<EventCalls>& type);
    static void Bind(Component& sender, void* event, const Node& calls, Reading& reading); // replaces the event's earlier calls

    void OnPrepared() override;

private:
    struct Bound {
        Ref<Component> Sender;
        std::string Event;
        Call What;
    };

    std::vector<Bound> _all;
};

} // namespace Vantor::Platform
