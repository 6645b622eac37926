/*
 * Connects events of components to the method calls written for them in content. ReadValue turns a
 * node into a Call and checks at load time that the target has the method. Bind stores such calls
 * in an EventCalls component on the sender's object, and OnPrepared later attaches them as
 * listeners. When an event fires, Run looks for the component again, so it works with the
 * components that the target has at that moment.
 */
#include "platform/content/EventCalls.h"

#include "platform/base/Text.h"
#include "platform/data/Describe.h"
#include "platform/data/Likely.h"

#include <algorithm>

namespace Vantor::Platform {

namespace {

// The number of values must match as well as the name. If several components fit, the first one is
// called.
Component* FindWithMethod(const Object& object, const Call& call) {
    for (Component* part : object.Components())
        if (TypeOf(*part).HasMethod(call.Method, call.With.size())) return part;
    return nullptr;
}

std::string DescribeMissing(const Object& object, const Call& call) {
    std::vector<std::string_view> names;
    for (Component* part : object.Components()) {
        if (auto* form = dynamic_cast<const RecordForm*>(TypeOf(*part).FindForm()))
            for (const TypeMethod& method : form->Methods) names.push_back(method.Name);
    }
    // The name exists but with another number of values, so a suggestion of similar names would
    // not help.
    if (std::ranges::find(names, call.Method) != names.end())
        return Format("{0} has no method {1} that takes {2} values", object.Name(), call.Method, call.With.size());
    return Format("{0} has no method {1}{2}", object.Name(), call.Method, DidYouMean(call.Method, names));
}

void ReadField(Call& call, const Node& field, Reading& reading) {
    if (field.Key == "Method") {
        TypeOf<std::string>().Read(&call.Method, field, reading);
    } else if (field.Key == "With") {
        Described<std::vector<std::string>>().Read(&call.With, field, reading);
    } else if (field.Key == "On") {
        // If the path fails, FindThing has reported it and On stays empty, which ReadValue tests
        // for.
        call.On = dynamic_cast<Object*>(reading.FindThing(field, Describing::IsA<Object>, "object"));
    } else {
        reading.Mistake(field, Format("Call has no {0}{1}", field.Key, DidYouMean(field.Key, {"Method", "On", "With"})));
    }
}

} // namespace

void ReadValue(Call& call, const Node& node, Reading& reading) {
    // Starts afresh, so that fields left out now do not keep values from an earlier reading.
    call = {};
    if (node.Is == Node::Form::Record) {
        for (const Node& field : node.Items) ReadField(call, field, reading);
        if (node.Find("On") && !call.On) return; // already reported
    } else {
        TypeOf<std::string>().Read(&call.Method, node, reading);
    }
    // Outside an object Here is null. The method is then not checked until Run.
    if (!call.On) call.On = reading.Here();
    if (call.On && !FindWithMethod(*call.On, call)) reading.Mistake(node, DescribeMissing(*call.On, call));
}

void Call::Run(Object* self) const {
    // Identity tells whether a target was ever set. A destroyed target must not fall back to
    // `self`, or the call would reach the wrong object.
    Object* object = On.Identity() ? On.Get() : self;
    if (!object) return;
    Component* part = FindWithMethod(*object, *this);
    if (!part) throw KeyNotFound(DescribeMissing(*object, *this));
    // The cast gives the address of the complete object, which is what its own type expects; a
    // base pointer may differ from it.
    TypeOf(*part).CallMethod(dynamic_cast<void*>(part), Method, With);
}

void EventCalls::Describe(Describer<EventCalls>& type) { type.Fields<&EventCalls::_all>(); }

void EventCalls::Bind(Component& sender, void* event, const Node& calls, Reading& reading) {
    std::string name;
    TypeOf(sender).EachField(dynamic_cast<void*>(&sender), [&](std::string_view key, const Type&, void* value) {
        // The event is known only by its address, so its name is found by comparing the address of
        // each field. OnPrepared uses the name to find the field again.
        if (value == event) name = key;
    });
    Described<EventCalls>();
    auto* bound = sender.GetObject().Find<EventCalls>();
    if (!bound) bound = &sender.GetObject().Add<EventCalls>();
    // A new binding replaces the sender's earlier calls for this event. An empty list therefore
    // just removes them.
    std::erase_if(bound->_all, [&](const Bound& old) { return old.Sender == &sender && old.Event == name; });

    // A single call is treated as a list of one.
    std::span<const Node> all = calls.Is == Node::Form::List ? calls.Items : std::span(&calls, 1);
    for (const Node& call : all) ReadValue(bound->_all.emplace_back(&sender, name).What, call, reading);
}

void EventCalls::OnPrepared() {
    for (const Bound& bound : _all) {
        // Nothing can be attached without both a sender and a target.
        if (!bound.Sender || !bound.What.On) continue;
        Component& sender = *bound.Sender;
        TypeOf(sender).EachField(dynamic_cast<void*>(&sender), [&](std::string_view key, const Type& type, void* event) {
            // The listener refers to the entry itself, not to a copy, so _all must not change
            // while the listener can still be called.
            if (key == bound.Event) type.Listen(event, *bound.What.On, [&bound] { bound.What.Run(); });
        });
    }
}

} // namespace Vantor::Platform
