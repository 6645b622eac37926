#pragma once

// The templates that turn descriptions into Forms. Include this only in sources that register kinds or read and write whole records: it
// instantiates every member's type, which must be complete and is slow to compile.

#include "platform/base/Event.h"
#include "platform/base/Log.h"
#include "platform/base/Tables.h"
#include "platform/data/RecordForm.h"
#include "platform/math/Math.h"

#include <algorithm>
#include <array>
#include <bit>
#include <memory>
#include <optional>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

namespace Vantor::Platform {

namespace Describing {

// Values that hold no references into an object tree, so a plain copy is enough.
template <class T>
concept Lone = CommonValue<T> || std::is_enum_v<T>;

template <class T>
concept ReadsItself = requires(T& value, const Node& node, Reading& reading) { ReadValue(value, node, reading); };
template <class T>
concept HasRules = requires(const T& record, Problems& problems) { Check(record, problems); };
template <class T>
concept HasDescription = requires { &T::Describe; };

// Lists ------------------------------------------------------------------------------------------------------------------------------

template <class L, class T> class ListOf final : public ListForm {
    static constexpr bool IsArray = requires { std::tuple_size<L>::value; };

public:
    ListOf() : ListForm(Described<T>()) {}

    void Fill(void* list, size_t count, const Function<void(size_t, void*)>& fill) const override {
        L& items = *static_cast<L*>(list);
        if constexpr (requires { items.reserve(count); }) { // a vector: reserve first, so that filled items never move
            items.clear();
            items.reserve(count);
            for (size_t i = 0; i < count; ++i) fill(i, &items.emplace_back());
        } else if constexpr (IsArray) {
            for (size_t i = 0; i < items.size(); ++i) {
                items[i] = T();
                if (i < count) fill(i, &items[i]);
            }
        } else {
            items = L();
            for (size_t i = 0; i < count; ++i) {
                if constexpr (requires { items.Contains(T()); }) {
                    T item{};
                    fill(i, &item);
                    items.Add(item);
                } else {
                    fill(i, &items.Add());
                }
            }
        }
    }

    void Each(const void* list, const SeeValue& see) const override {
        for (const T& item : *static_cast<const L*>(list)) see(&item);
    }

    void Copy(void* to, const void* from, const Type::InCopy& inCopy) const override {
        if constexpr (Lone<T>) {
            *static_cast<L*>(to) = *static_cast<const L*>(from);
        } else {
            if (IsAbsent(from)) return SetAbsent(to);
            const L& old = *static_cast<const L*>(from);
            auto next = old.begin();
            Fill(to, old.size(), [&](size_t, void* item) { Item().GetForm().Copy(item, &*next++, inCopy); });
        }
    }

protected:
    size_t Most() const override {
        if constexpr (IsArray)
            return std::tuple_size_v<L>;
        else
            return SIZE_MAX;
    }

    bool KeepsPositions() const override {
        return IsArray || requires { T::KeepsItsPosition; };
    }

    bool IsAbsent(const void* list) const override {
        if constexpr (requires(const L items) { items.IsAbsent(); })
            return static_cast<const L*>(list)->IsAbsent();
        else
            return false;
    }

    void SetAbsent(void* list) const override {
        if constexpr (requires(const L items) { items.IsAbsent(); })
            *static_cast<L*>(list) = L(nullptr);
        else
            Fill(list, 0, {});
    }
};

template <class K, class V> class MapOf final : public MapForm {
    using M = OrderedMap<K, V>;

public:
    MapOf() : MapForm(Described<K>(), Described<V>()) {}

    void Copy(void* to, const void* from, const Type::InCopy& inCopy) const override {
        if constexpr (Lone<V>) {
            *static_cast<M*>(to) = *static_cast<const M*>(from);
        } else {
            if (IsAbsent(from)) return SetAbsent(to);
            Clear(to);
            for (const auto& entry : *static_cast<const M*>(from))
                _item.GetForm().Copy(&(*static_cast<M*>(to))[entry.Key], &entry.Value, inCopy);
        }
    }

protected:
    void Clear(void* map) const override { *static_cast<M*>(map) = M(); }

    void Add(void* map, const TryValue& fillKey, const UseValue& fillItem) const override {
        K key{};
        if (!fillKey(&key)) return;
        M& entries = *static_cast<M*>(map);
        if (V* before = entries.Find(key)) *before = V();
        fillItem(&entries[key]);
    }

    void Each(const void* map, const Function<void(const void*, const void*)>& see) const override {
        for (const auto& entry : *static_cast<const M*>(map)) see(&entry.Key, &entry.Value);
    }

    bool IsAbsent(const void* map) const override { return static_cast<const M*>(map)->IsAbsent(); }

    void SetAbsent(void* map) const override { *static_cast<M*>(map) = M(nullptr); }
};

template <class T> class OptionalOf final : public OptionalForm {
    using O = std::optional<T>;

public:
    OptionalOf() : OptionalForm(Described<T>()) {}

protected:
    void* Make(void* optional) const override {
        O& value = *static_cast<O*>(optional);
        return value ? &*value : &value.emplace();
    }

    void Reset(void* optional) const override { static_cast<O*>(optional)->reset(); }

    const void* Get(const void* optional) const override {
        const O& value = *static_cast<const O*>(optional);
        return value ? &*value : nullptr;
    }
};

// References ----------------------------------------------------------------------------------------------------------------------------

template <class T> bool IsA(const Owner& thing) { return dynamic_cast<const T*>(&thing) != nullptr; }

template <class T> class RefTo final : public ThingForm {
public:
    RefTo() : ThingForm(TypeOf<T>(), IsA<T>) {}

    Owner* Get(const void* reference) const override {
        T* thing = static_cast<const Ref<T>*>(reference)->Get();
        if constexpr (std::derived_from<T, Owner>)
            return thing;
        else
            return dynamic_cast<Owner*>(thing);
    }

    void Set(void* reference, Owner* thing) const override {
        if constexpr (requires { static_cast<T*>(thing); })
            *static_cast<Ref<T>*>(reference) = static_cast<T*>(thing);
        else
            *static_cast<Ref<T>*>(reference) = dynamic_cast<T*>(thing);
    }
};

template <class T> class PointerTo final : public Form { // const T*: a record or template
public:
    void Read(void* value, const Node& node, Reading& reading) const override {
        const T*& pointer = *static_cast<const T**>(value);
        if constexpr (std::is_polymorphic_v<T>)
            pointer = dynamic_cast<const T*>(reading.FindTemplate(node, IsA<T>, TypeOf<T>().Name()));
        else
            pointer = static_cast<const T*>(reading.FindRecord(node, TypeOf<T>()));
    }

    void Copy(void* to, const void* from, const Type::InCopy&) const override {
        *static_cast<const T**>(to) = *static_cast<const T* const*>(from);
    }

    std::string FindMissing(const void* value, std::string_view name) const override {
        return *static_cast<const T* const*>(value) ? std::string() : std::string(name);
    }
};

template <class T> class ResourceOf final : public Form { // a picture, mesh, sound ...
    using Pointer = std::shared_ptr<T>;

public:
    void Read(void* value, const Node& node, Reading& reading) const override {
        *static_cast<Pointer*>(value) = std::static_pointer_cast<T>(reading.FindResource(node, TypeOf<std::remove_const_t<T>>()));
    }

    void Copy(void* to, const void* from, const Type::InCopy&) const override {
        *static_cast<Pointer*>(to) = *static_cast<const Pointer*>(from);
    }

    std::string FindMissing(const void* value, std::string_view name) const override {
        return *static_cast<const Pointer*>(value) ? std::string() : std::string(name);
    }
};

template <class E> class EventOf final : public EventForm {
public:
    void Read(void* value, const Node& node, Reading& reading) const override { reading.Bind(value, TypeOf<E>(), node); }

    void Listen(void* event, Owner& owner, Function<void()> handler) const override {
        static_cast<E*>(event)->Subscribe(owner, std::move(handler));
    }
};

// The form of a class that has its own ReadValue instead of a description.
template <class T> class OwnWay final : public Form {
public:
    void Read(void* value, const Node& node, Reading& reading) const override { ReadValue(*static_cast<T*>(value), node, reading); }

    void Copy(void* to, const void* from, const Type::InCopy&) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }
};

// Which form a type has -----------------------------------------------------------------------------------------------------------------

template <class T> struct FormOf {};

template <class T> struct FormOf<std::vector<T>> {
    static_assert(!std::same_as<T, bool>, "a vector of bool has no bools: take another list");
    using Is = ListOf<std::vector<T>, T>;
};

template <class T, size_t N> struct FormOf<std::array<T, N>> {
    using Is = ListOf<std::array<T, N>, T>;
};

template <class T> struct FormOf<SavedList<T>> {
    using Is = ListOf<SavedList<T>, T>;
};

template <class T> struct FormOf<OrderedSet<T>> {
    using Is = ListOf<OrderedSet<T>, T>;
};

template <class K, class V> struct FormOf<OrderedMap<K, V>> {
    using Is = MapOf<K, V>;
};

template <class T>
    requires std::derived_from<T, std::optional<typename T::value_type>>
struct FormOf<T> {
    using Is = OptionalOf<typename T::value_type>;
};

template <class T> struct FormOf<Ref<T>> {
    using Is = RefTo<T>;
};

template <class T> struct FormOf<const T*> {
    using Is = PointerTo<T>;
};

template <class T> struct FormOf<std::shared_ptr<T>> {
    using Is = ResourceOf<T>;
};

template <class... A> struct FormOf<Event<A...>> {
    using Is = EventOf<Event<A...>>;
};

template <class Base> struct FormOf<OneOf<Base>> {
    struct Is final : OneOfForm {
        Is() : OneOfForm(KindsOf<Base>) {}
    };
};

template <class T>
concept HasForm = requires { typename FormOf<T>::Is; };
template <class T>
concept Record = HasDescription<T> || std::derived_from<T, Owner> || (std::is_class_v<T> && std::is_aggregate_v<T>);

// The class whose Describe this is: T's own, or that of the nearest base.
template <class T> std::type_identity<T> DescriberOf(void (*)(Describer<T>&));

template <class T> void DescribeRecord(RecordForm& form) {
    form.Of = &TypeOf<T>();
    if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) {
        if constexpr (std::derived_from<T, Component>) {
            form.AddTo = &AddComponent<T>;
        } else {
            form.New = [] { return static_cast<void*>(new T()); };
            form.Delete = [](void* record) { delete static_cast<T*>(record); };
        }
    }
    if constexpr (HasRules<T>) form.Check = [](const void* record, Problems& problems) { Check(*static_cast<const T*>(record), problems); };
    if constexpr (ReadsItself<T>) {
        form.ReadOwnWay = [](void* value, const Node& node, Reading& reading) { ReadValue(*static_cast<T*>(value), node, reading); };
    }
    Describer<T> describer(form);
    if constexpr (requires { T::Describe(describer); }) {
        T::Describe(describer);
    } else if constexpr (HasDescription<T>) {
        describer.template Base<typename decltype(DescriberOf(&T::Describe))::type>();
    } else if constexpr (std::is_aggregate_v<T>) {
        [&]<class... V>(const Fields::Listed<V...>& fields) {
            const Type* types[] = {&Described<V>()..., nullptr};
            form.AddFields(Fields::NamesAsWritten<T>(), types, fields.Places, &Fields::Example<T>.Thing);
        }(Fields::All<T>);
    }
}

template <class T> std::unique_ptr<Form> MakeForm() {
    if constexpr (HasForm<T>) {
        return std::unique_ptr<Form>(new typename FormOf<T>::Is());
    } else if constexpr (std::is_enum_v<T>) {
        return std::make_unique<EnumForm>(sizeof(T), std::is_signed_v<std::underlying_type_t<T>>, Enums::List<T>());
    } else {
        static_assert(ReadsItself<T>, "texts and copies do not know this type: describe it, or write a ReadValue beside it");
        return std::unique_ptr<Form>(new OwnWay<T>());
    }
}

// Getters and setters -------------------------------------------------------------------------------------------------------------------

template <class V> struct Kept { // the type that stores a parameter or result of type V
    using Type = V;
};

template <> struct Kept<std::string_view> {
    using Type = std::string;
};
template <class V> using KeptAs = typename Kept<std::remove_cvref_t<V>>::Type;

template <class F> struct MethodOf;

template <class R, class C, class... A> struct MethodOf<R (C::*)(A...)> {
    using Class = C;
    using Result = R;
    using Arguments = std::tuple<KeptAs<A>...>;
    using Given = std::tuple<std::conditional_t<std::same_as<A, const std::string&>, A, std::remove_cvref_t<A>>...>; // during a call
};

template <class R, class C, class... A> struct MethodOf<R (C::*)(A...) const> : MethodOf<R (C::*)(A...)> {};

template <class R, class C, class... A> struct MethodOf<R (C::*)(A...) noexcept> : MethodOf<R (C::*)(A...)> {};

template <class R, class C, class... A> struct MethodOf<R (C::*)(A...) const noexcept> : MethodOf<R (C::*)(A...)> {};

template <auto Get, class T> void Look(const void* thing, const SeeValue& see) {
    using Result = typename MethodOf<decltype(Get)>::Result;
    decltype(auto) value = (static_cast<const T*>(thing)->*Get)();
    if constexpr (std::same_as<KeptAs<Result>, std::remove_cvref_t<Result>>) {
        see(&value);
    } else {
        KeptAs<Result> kept(value);
        see(&kept);
    }
}

template <class V> V ReadArgument(const std::string& text) {
    if constexpr (std::same_as<V, std::string_view> || std::is_reference_v<V>) {
        return text;
    } else {
        V value{};
        ReadAlone(Described<V>(), &value, text);
        return value;
    }
}

template <auto Method, class T> void CallWith(void* thing, std::span<const std::string> with) {
    [&]<class... V>(std::type_identity<std::tuple<V...>>) {
        [[maybe_unused]] const std::string* text = with.data();
        std::tuple<V...> values{ReadArgument<V>(*text++)...}; // in braces, so in order
        std::apply([&](V&... value) { (static_cast<T*>(thing)->*Method)(value...); }, values);
    }(std::type_identity<typename MethodOf<decltype(Method)>::Given>());
}

constexpr std::string_view Without(std::string_view prefix, std::string_view name) {
    return name.size() > prefix.size() && name.starts_with(prefix) ? name.substr(prefix.size()) : name;
}

} // namespace Describing

template <class T> const Type& Described() {
    const Type& type = TypeOf<T>();
    if constexpr (CommonValue<T>) {
        return type;
    } else if (type.FindForm()) {
        return type;
    } else if constexpr (!Describing::HasForm<T> && Describing::Record<T>) {
        auto made = std::make_unique<RecordForm>();
        RecordForm& form = *made;
        type.SetForm(std::move(made)); // before its members are described: a record may hold a list of its own type
        Describing::DescribeRecord<T>(form);
    } else {
        type.SetForm(Describing::MakeForm<T>());
    }
    return type;
}

template <class T> template <auto... Members> Describer<T>& Describer<T>::Fields() {
    return (Field(KeyOf<Members>(), Members), ..., *this);
}

template <class T> template <auto... Members> Describer<T>& Describer<T>::Optional() {
    return (Field(KeyOf<Members>(), Members, true), ..., *this);
}

template <class T> template <class V, class C> Describer<T>& Describer<T>::Field(std::string_view key, V C::* member, bool mayBeEmpty) {
    V T::* mine = member;
    _form.Fields.push_back({key, &Described<V>(), std::bit_cast<ptrdiff_t>(mine), mayBeEmpty});
    return *this;
}

template <class T> template <auto Get, auto Set> Describer<T>& Describer<T>::Property(std::string_view key) {
    using V = std::tuple_element_t<0, typename Describing::MethodOf<decltype(Set)>::Arguments>;
    TypeField field{key.empty() ? Describing::Without("Set", KeyOf<Set>()) : key, &Described<V>()};
    field.Look = [](const void* thing, const SeeValue& see) {
        V value((static_cast<const T*>(thing)->*Get)());
        see(&value);
    };
    field.Change = [](void* thing, const UseValue& change) {
        V value((static_cast<const T*>(thing)->*Get)());
        change(&value);
        (static_cast<T*>(thing)->*Set)(std::move(value));
    };
    field.Copy = [](void* to, const void* from, const Type::InCopy& inCopy) {
        V value((static_cast<const T*>(from)->*Get)());
        if constexpr (!Describing::Lone<V>) {
            V turned{};
            Described<V>().GetForm().Copy(&turned, &value, inCopy);
            std::swap(value, turned);
        }
        (static_cast<T*>(to)->*Set)(std::move(value));
    };
    _form.Fields.push_back(std::move(field));
    return *this;
}

template <class T> template <class V> Describer<T>& Describer<T>::Setter(std::string_view key, void (*set)(T& thing, V value)) {
    using K = Describing::KeptAs<V>;
    TypeField field{key, &Described<K>()};
    field.Change = [set](void* thing, const UseValue& change) {
        K value{};
        change(&value);
        set(*static_cast<T*>(thing), std::move(value));
    };
    _form.Fields.push_back(std::move(field));
    return *this;
}

template <class T> template <auto Get> Describer<T>& Describer<T>::View(std::string_view key) {
    TypeField field{key.empty() ? Describing::Without("Get", KeyOf<Get>()) : key,
        &Described<Describing::KeptAs<typename Describing::MethodOf<decltype(Get)>::Result>>()};
    field.Look = &Describing::Look<Get, T>;
    _form.Fields.push_back(std::move(field));
    return *this;
}

template <class T> template <class B> Describer<T>& Describer<T>::Base() {
    // Any aligned address will do to measure the base's offset.
    auto* thing = reinterpret_cast<T*>(alignof(std::max_align_t) * 1024);
    auto offset = reinterpret_cast<char*>(static_cast<B*>(thing)) - reinterpret_cast<char*>(thing);
    _form.Include(static_cast<const RecordForm&>(*Described<B>().FindForm()), offset);
    return *this;
}

template <class T> template <auto... Members> Describer<T>& Describer<T>::Methods() {
    (_form.Methods.push_back({KeyOf<Members>(), std::tuple_size_v<typename Describing::MethodOf<decltype(Members)>::Arguments>, 0,
         &Describing::CallWith<Members, T>}),
        ...);
    return *this;
}

template <class T> Describer<T>& Describer<T>::Rank(int rank) {
    _form.Rank = rank;
    return *this;
}

template <class Base, class... T> void AddKinds() {
    for (const Type* kind : {&Described<T>()...})
        if (std::ranges::find(KindsOf<Base>, kind) == KindsOf<Base>.end()) KindsOf<Base>.push_back(kind);
}

} // namespace Vantor::Platform
