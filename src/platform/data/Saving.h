#pragma once

#include "platform/data/Type.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

namespace Vantor::Platform {

template <class T> std::string WriteJson(const T& record);
template <class T> std::shared_ptr<T> TryReadJson(std::string_view text); // none: broken, empty or null; never throws

struct Files {
    static std::filesystem::path Persistent();
    static std::filesystem::path Shipped();
    static std::string Read(const std::filesystem::path& file);
    static uintmax_t Length(const std::filesystem::path& file); // missing: 0
    static void Replace(const std::filesystem::path& file, std::string_view text);
    static std::filesystem::path LastGood(const std::filesystem::path& file); // what Replace kept
    static void SetAside(const std::filesystem::path& file); // keeps a broken one
};

} // namespace Vantor::Platform
