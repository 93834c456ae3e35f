#pragma once
#include <string>

// Masks a saved game with one of the phrases of the settings. The preferences remember which.
class GameCrypto {
public:
    static std::string GetMask(); // empty before the first save
    static void EncryptAndSave(const std::string& file, const std::string& contents, bool forceNewKey);
    static std::string Decrypt(const std::string& contents);
};
