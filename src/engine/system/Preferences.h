#pragma once
#include <optional>
#include <string>
#include <string_view>

// Small values that outlive the game. Numbers, real numbers and texts are separate kinds: reading a value as another kind
// gives the default. That a key exists at all can mean something too.
class Preferences {
public:
    static int GetInt(std::string_view key, int otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);
    static std::string GetText(std::string_view key, std::string_view otherwise = "");
    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);
    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();

    // Writes what has changed to the disk at the end of this frame. So do a pause, the end of the game, and some
    // seconds without either.
    static void Save();
};

// The same for tokens and other secrets, in a file of their own. What is set is saved at the end of the frame.
class Credentials {
public:
    static std::optional<std::string> Get(std::string_view key);
    static void Set(std::string_view key, std::string_view text);
    static void Delete(std::string_view key);
};
