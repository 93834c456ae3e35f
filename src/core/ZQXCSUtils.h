#pragma once
#include "engine/core/Callback.h"

#include <memory>
#include <optional>
#include <string>

class ClassInfo;

// Values of the application's manifest, and a few helpers for texts and records.
class ZQXCSUtils {
public:
    static std::string GetManifestKeyString(std::string_view key);
    static int GetManifestKeyInt(std::string_view key);
    static float GetManifestKeyFloat(std::string_view key);
    static bool GetManifestKeyBool(std::string_view key);
    static bool IsMusicPlaying();
    static std::string GetShortVersionString() { return ""; }
    static std::string GetBuildVersion() { return ""; }
    static std::string GetBuildDate() { return ""; }
    static std::string GetBundleID() { return ""; }
    static std::string GetLanguageCode() { return "en"; }

    static std::string UTF8ToString(std::string_view bytes);
    static std::string StringToUTF8(std::string_view text) { return std::string(text); }
    static std::string Md5Sum(std::string_view text); // lower-case hexadecimal
    // The first word and what follows it; nothing when there is no word.
    static std::optional<std::string> GetFirstWord(
        const std::optional<std::string>& text, std::string_view delimiters, std::optional<std::string>& rest);
    // One caller at a time.
    template <class P>
    static void LockAndCallFunction(const Callback<P>& function, P parameter)
    {
        Locker lock;
        if (function) function(std::move(parameter));
    }
    // A new record of the class with this name; none when there is no such class.
    static std::shared_ptr<void> CreateObjectByTypeName(std::string_view typeName);
    static std::shared_ptr<void> CreateObjectByType(const ClassInfo* type);

private:
    struct Locker {
        Locker();
        ~Locker();
    };
};
