#pragma once

#include <string_view>

namespace Vantor {

// How long a service lives: as long as the app, or as long as the level. There are just these two, compared by identity.
class ServiceLifetime {
public:
    static const ServiceLifetime App, Gameplay;

    std::string_view ToString() const { return _name; }

    bool operator==(const ServiceLifetime& other) const { return this == &other; }

private:
    explicit constexpr ServiceLifetime(std::string_view name) : _name(name) {}

    ServiceLifetime(const ServiceLifetime&) = delete;

    std::string_view _name;
};

inline constexpr ServiceLifetime ServiceLifetime::App{"App"};
inline constexpr ServiceLifetime ServiceLifetime::Gameplay{"Gameplay"};

} // namespace Vantor
