#pragma once

#include "platform/data/Content.h"

#include <string>
#include <vector>

namespace Vantor::Platform {

// Whom content has bound to the events of its object's components. Events are not copied with a template: each copy listens anew.
class EventCalls final : public Component {
public:
    static void Describe(Describer<EventCalls>& type);
    static void Bind(Component& sender, void* event, const Node& calls, Reading& reading); // in place of what was bound there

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
