/*
 * Walks a described value depth first and hands its members to a callback, each before what lies
 * inside it. WalkField unpacks lists and reports their items instead of the list, then calls
 * WalkFields, which opens records and calls WalkField again.
 */
#include "checks/level/FieldWalk.h"

#include "platform/data/RecordForm.h"

namespace Vantor {

static void WalkField(const WalkedField& field, const Function<void(const WalkedField&)>& see) {
    if (const auto* list = dynamic_cast<const ListForm*>(field.Of.FindForm()))
        return list->Each(field.Value, [&](const void* item) { WalkField({field.Holder, field.Key, list->Item(), item}, see); });
    see(field);
    WalkFields(field.Of, field.Value, see);
}

void WalkFields(const Type& type, const void* value, const Function<void(const WalkedField&)>& see) {
    const Form* form = type.FindForm();
    // The fields come from the kind that the AnyRecord holds now; an empty one falls back on the
    // declared type.
    const auto* step = dynamic_cast<const OneOfForm*>(form) ? static_cast<const AnyRecord*>(value) : nullptr;
    const Type& holder = step && *step ? step->Kind() : type;
    const auto* record = dynamic_cast<const RecordForm*>(holder.FindForm());
    if (!record) return;
    for (const TypeField& field : record->Fields)
        if (field.IsMember())
            form->Enter(value, field.Key, [&](const Type& of, const void* member) { WalkField({holder, field.Key, of, member}, see); });
}

} // namespace Vantor
